#include "SensorDoubts.h"

#include "core/base/Arithmetic.h"

using modResource::GetResString;

static constexpr double hour = 3600;

using PairFlags = std::array<bool, std::tuple_size_v<Sensors>>;

// How far the first pair's sensor lies above the second's on average; no number if they never have a reading together.
static double gapBetweenPairs(const std::vector<SensorRow> &rows, double SensorPair::*sensor)
{
    double sum = 0, count = 0;
    for (const SensorRow &row : rows) {
        const auto &[first, second] = row.sensors;
        if (first.logged && second.logged) {
            sum += first.*sensor - second.*sensor;
            ++count;
        }
    }
    return sum / count;
}

// Inlet and outlet differ a little. If they differ by a tenth, or not at all, a sensor is dead or was copied. But where
// the other pair bears it out, a tenth is the heater's work.
static bool isSuspectPair(const std::vector<SensorRow> &rows, size_t pair, bool borneOut)
{
    double inlet = 0, outlet = 0;
    for (const SensorRow &row : rows) {
        if (row.sensors[pair].logged) {
            inlet += row.sensors[pair].inlet;
            outlet += row.sensors[pair].outlet;
        }
    }
    const double deviation = outlet > 0 ? std::abs(1 - inlet / outlet) : 0;
    return deviation == 0 || (deviation > 0.1 && !borneOut);
}

// Both sensors of a pair follow the heated fluid. A dead one, or one in the air, stays behind; one that died on the way
// does so from then on.
static bool hasDeadSensor(const SensorReadings &read, size_t pair)
{
    if (read.rows.end() - read.heaterStart() < 2)
        return false;
    const double start = read.heaterStart()->seconds, end = (read.rows.end() - 2)->seconds; // in the last it may be off
    const auto meanOfHour = [&](double from) { // single readings scatter
        SensorPair sum;
        double count = 0;
        for (const SensorRow &row : read.rows) {
            const SensorPair &sensors = row.sensors[pair];
            if (sensors.logged && row.seconds >= from && row.seconds <= from + hour) {
                sum.inlet += sensors.inlet;
                sum.outlet += sensors.outlet;
                ++count;
            }
        }
        return SensorPair{quotientOrZero(sum.inlet, count), quotientOrZero(sum.outlet, count)};
    };
    const SensorPair last = meanOfHour(end - hour);
    const auto staysBehind = [&](double since) {
        const SensorPair before = meanOfHour(since);
        const auto [less, more] = std::minmax({last.inlet - before.inlet, last.outlet - before.outlet});
        return more > 0 && less < more / 2;
    };
    constexpr double longHeating = 12 * hour;
    return staysBehind(start + hour) || (end - start > longHeating && staysBehind(start + (end - start) / 4));
}

// How long a pair has no readings while the other one has them.
static double secondsWithout(const std::vector<SensorRow> &rows, size_t pair)
{
    double seconds = 0;
    for (size_t row = 1; row < rows.size(); ++row) {
        if (!rows[row].sensors[pair].logged && rows[row].sensors[1 - pair].logged)
            seconds += rows[row].seconds - rows[row - 1].seconds;
    }
    return seconds;
}

// The mean would jump where a pair falls silent. So one that does for long doesn't count at all, or of two the worse.
static std::optional<size_t> pairWithGaps(const std::vector<SensorRow> &rows)
{
    const double first = secondsWithout(rows, 0), second = secondsWithout(rows, 1);
    return std::max(first, second) > hour ? std::optional<size_t>(second > first) : std::nullopt;
}

static double meanTemperature(const Sensors &sensors, PairFlags leftOut) // no number without a reading
{
    double sum = 0, count = 0;
    for (size_t pair = 0; pair < sensors.size(); ++pair) {
        if (sensors[pair].logged && !leftOut[pair]) {
            sum += sensors[pair].inlet + sensors[pair].outlet;
            count += 2;
        }
    }
    return sum / count;
}

// A row without a mean goes. One gap taken for 0° can move the conductivity by a third and pass all checks.
// Returns the line of the first such row, or 0. Only the last row before the heater tells the ground's temperature, so
// those before it aren't missed.
static size_t takeMeans(SensorReadings &read, PairFlags leftOut)
{
    const auto start = read.heaterStart();
    const size_t firstNeeded = start == read.rows.begin() ? 0 : std::prev(start)->line;
    size_t firstDropped = 0;
    for (SensorRow &row : read.rows) {
        row.temperature = meanTemperature(row.sensors, leftOut);
        if (std::isnan(row.temperature) && firstDropped == 0 && row.line >= firstNeeded)
            firstDropped = row.line;
    }
    std::erase_if(read.rows, [](const SensorRow &row) { return std::isnan(row.temperature); });
    return firstDropped;
}

std::optional<Notice> averageSensors(SensorReadings &read, const LoggerColumns &columns)
{
    constexpr double mostApart = 2; // °F; both pairs measure the same loop, unless one hangs in the air
    const bool twoPairs = columns.temperatures.size() == mostTemperatureSensors;
    const std::optional<size_t> withGaps = twoPairs ? pairWithGaps(read.rows) : std::nullopt;
    const double inlets = gapBetweenPairs(read.rows, &SensorPair::inlet),
                 outlets = gapBetweenPairs(read.rows, &SensorPair::outlet);
    const bool agree = std::max(std::abs(inlets), std::abs(outlets)) <= mostApart;
    const auto isSuspect = [&](size_t pair) {
        return withGaps == pair || hasDeadSensor(read, pair) || (twoPairs && isSuspectPair(read.rows, pair, agree));
    };
    const bool firstSuspect = isSuspect(0), secondSuspect = twoPairs && isSuspect(1);
    const bool both = firstSuspect && secondSuspect;
    const size_t firstDropped = takeMeans(read, {twoPairs && firstSuspect && !both, secondSuspect && !both});
    const bool disagree = !firstSuspect && !secondSuspect && std::abs(inlets + outlets) / 2 > mostApart;
    if (!firstSuspect && !secondSuspect && !disagree && !firstDropped)
        return {};
    QString leftOut;
    if (withGaps && !both) {
        const int column = columns.temperatures[2 * *withGaps].column;
        leftOut += '\n' + placeInHeader(column) + GetResString(Text::SensorPairLeftOut);
    }
    if (firstDropped)
        leftOut += '\n' + GetResString(Text::RowsLeftOut).arg(firstDropped);
    return Notice{both ? Text::BothTemperatureSetsCorrupt : Text::TemperatureDataPossiblyCorrupt,
                  leftOut + furtherLines({Text::ReviewCsvFile, Text::ModifyDataBeforeUse})};
}
