#include "SensorDoubts.h"

#include "core/base/Arithmetic.h"

using modResource::GetResString;

static constexpr double hour = 3600;

namespace {

// The places of two sensors in a row, one at the loop's inlet and one at its outlet.
struct SensorPair {
    size_t inlet, outlet;

    bool isLogged(const Sensors &sensors) const { return sensors[inlet] && sensors[outlet]; }
};

using SensorPairs = std::array<SensorPair, mostTemperatureSensors / 2>;
using PairFlags = std::array<bool, std::tuple_size_v<SensorPairs>>;

}

// Returns how far the first sensor lies above the second on average, or no number if they never have a reading
// together.
static double gapBetween(const std::vector<SensorRow> &rows, size_t first, size_t second)
{
    double sum = 0, count = 0;
    for (const SensorRow &row : rows) {
        if (row.sensors[first] && row.sensors[second]) {
            sum += *row.sensors[first] - *row.sensors[second];
            ++count;
        }
    }
    return sum / count;
}

// Inlet and outlet differ a little. If they differ by a tenth, or not at all, a sensor is dead or was copied. But where
// the other pair bears it out, a tenth is the heater's work.
static bool isSuspectPair(const std::vector<SensorRow> &rows, SensorPair pair, bool borneOut)
{
    double inlet = 0, outlet = 0;
    for (const SensorRow &row : rows) {
        if (pair.isLogged(row.sensors)) {
            inlet += *row.sensors[pair.inlet];
            outlet += *row.sensors[pair.outlet];
        }
    }
    const double deviation = outlet > 0 ? std::abs(1 - inlet / outlet) : 0;
    return deviation == 0 || (deviation > 0.1 && !borneOut);
}

// Both sensors of a pair follow the heated fluid. A dead one, or one in the air, stays behind; one that died on the way
// does so from then on.
static bool hasDeadSensor(const SensorReadings &read, SensorPair pair)
{
    if (read.rows.end() - read.heaterStart() < 2)
        return false;
    const double start = read.heaterStart()->seconds, end = (read.rows.end() - 2)->seconds; // in the last it may be off
    const auto meanOfHour = [&](double from) { // single readings scatter
        double inlet = 0, outlet = 0, count = 0;
        for (const SensorRow &row : read.rows) {
            if (pair.isLogged(row.sensors) && row.seconds >= from && row.seconds <= from + hour) {
                inlet += *row.sensors[pair.inlet];
                outlet += *row.sensors[pair.outlet];
                ++count;
            }
        }
        return std::pair(quotientOrZero(inlet, count), quotientOrZero(outlet, count));
    };
    const auto [lastInlet, lastOutlet] = meanOfHour(end - hour);
    const auto staysBehind = [&, lastInlet, lastOutlet](double since) {
        const auto [inlet, outlet] = meanOfHour(since);
        const auto [less, more] = std::minmax({lastInlet - inlet, lastOutlet - outlet});
        return more > 0 && less < more / 2;
    };
    constexpr double longHeating = 12 * hour;
    return staysBehind(start + hour) || (end - start > longHeating && staysBehind(start + (end - start) / 4));
}

// Returns the two pairs of a test with four sensors. Most loggers write inlet and outlet of one pair, then of the
// other. Some write both inlets, then both outlets: there the readings of neighbours lie much closer together.
static SensorPairs findPairs(const SensorReadings &read)
{
    constexpr SensorPairs pairByPair{{{0, 1}, {2, 3}}}, inletsFirst{{{0, 2}, {1, 3}}};
    constexpr double muchCloser = 4;
    const auto smallestGap = [&](const SensorPairs &pairs) { // the other gap may be that of a faulty sensor
        const auto gap = [&](SensorPair pair) { return std::abs(gapBetween(read.rows, pair.inlet, pair.outlet)); };
        return std::fmin(gap(pairs[0]), gap(pairs[1]));
    };
    const double neighbours = smallestGap(pairByPair);
    const bool areClose = neighbours > 0 && muchCloser * neighbours < smallestGap(inletsFirst);
    const auto &[likely, other] = areClose ? std::pair(inletsFirst, pairByPair) : std::pair(pairByPair, inletsFirst);
    // If a whole pair hangs in the air, its two sensors are close, too, and the wrong pairs are both faulty.
    const bool bothFaulty = hasDeadSensor(read, likely[0]) && hasDeadSensor(read, likely[1]);
    return bothFaulty ? other : likely;
}

// Returns how long a pair has no readings while the other pair has them.
static double secondsWithout(const std::vector<SensorRow> &rows, SensorPair pair, SensorPair other)
{
    double seconds = 0;
    for (size_t row = 1; row < rows.size(); ++row) {
        if (!pair.isLogged(rows[row].sensors) && other.isLogged(rows[row].sensors))
            seconds += rows[row].seconds - rows[row - 1].seconds;
    }
    return seconds;
}

// The mean would jump where a pair falls silent. So one that does for long doesn't count at all, or of two the worse.
static std::optional<size_t> pairWithGaps(const std::vector<SensorRow> &rows, const SensorPairs &pairs)
{
    const double first = secondsWithout(rows, pairs[0], pairs[1]), second = secondsWithout(rows, pairs[1], pairs[0]);
    return std::max(first, second) > hour ? std::optional<size_t>(second > first) : std::nullopt;
}

// Returns no number if no pair has readings.
static double meanTemperature(const Sensors &sensors, const SensorPairs &pairs, PairFlags leftOut)
{
    double sum = 0, count = 0;
    for (size_t i = 0; i < pairs.size(); ++i) {
        if (pairs[i].isLogged(sensors) && !leftOut[i]) {
            sum += *sensors[pairs[i].inlet] + *sensors[pairs[i].outlet];
            count += 2;
        }
    }
    return sum / count;
}

// A row without a mean goes. One gap taken for 0° can move the conductivity by a third and pass all checks.
// Returns the line of the first such row, or 0. Only the last row before the heater tells the ground's temperature, so
// those before it aren't missed.
static size_t takeMeans(SensorReadings &read, const SensorPairs &pairs, PairFlags leftOut)
{
    const auto start = read.heaterStart();
    const size_t firstNeeded = start == read.rows.begin() ? 0 : std::prev(start)->line;
    size_t firstDropped = 0;
    for (SensorRow &row : read.rows) {
        row.temperature = meanTemperature(row.sensors, pairs, leftOut);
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
    const SensorPairs pairs = findPairs(read);
    const std::optional<size_t> withGaps = twoPairs ? pairWithGaps(read.rows, pairs) : std::nullopt;
    const double inlets = gapBetween(read.rows, pairs[0].inlet, pairs[1].inlet),
                 outlets = gapBetween(read.rows, pairs[0].outlet, pairs[1].outlet);
    const bool agree = std::abs(inlets) <= mostApart && std::abs(outlets) <= mostApart;
    const auto isSuspect = [&](size_t pair) {
        return withGaps == pair || hasDeadSensor(read, pairs[pair]) ||
            (twoPairs && isSuspectPair(read.rows, pairs[pair], agree));
    };
    const bool firstSuspect = isSuspect(0), secondSuspect = twoPairs && isSuspect(1);
    const bool both = firstSuspect && secondSuspect;
    const size_t firstDropped = takeMeans(read, pairs, {twoPairs && firstSuspect && !both, secondSuspect && !both});
    const bool disagree = !firstSuspect && !secondSuspect && std::abs(inlets + outlets) / 2 > mostApart;
    if (!firstSuspect && !secondSuspect && !disagree && !firstDropped)
        return {};
    QString leftOut;
    if (withGaps && !both) {
        const int column = columns.temperatures[pairs[*withGaps].inlet].column;
        leftOut += '\n' + placeInHeader(column) + GetResString(Text::SensorPairLeftOut);
    }
    if (firstDropped)
        leftOut += '\n' + GetResString(Text::RowsLeftOut).arg(firstDropped);
    return Notice{both ? Text::BothTemperatureSetsCorrupt : Text::TemperatureDataPossiblyCorrupt,
                  leftOut + furtherLines({Text::ReviewCsvFile, Text::ModifyDataBeforeUse})};
}
