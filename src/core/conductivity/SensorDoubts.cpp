#include "SensorDoubts.h"

#include "core/base/Arithmetic.h"

#include <algorithm>
#include <cmath>

using modResource::GetResString;

static constexpr double hour = 3600;

using PairFlags = std::array<bool, std::tuple_size_v<Sensors>>;

// How far the first pair's sensor lies above the second's on average; no number if they never have a reading together.
static double gapBetweenPairs(const std::vector<Sensors> &rows, double SensorPair::*sensor)
{
    double sum = 0, count = 0;
    for (const auto &[first, second] : rows) {
        if (first.logged && second.logged) {
            sum += first.*sensor - second.*sensor;
            ++count;
        }
    }
    return sum / count;
}

// Inlet and outlet differ a little. If they differ by a tenth, or not at all, a sensor is dead or was copied. But where
// the other pair bears it out, a tenth is the heater's work.
static bool isSuspectPair(const std::vector<Sensors> &rows, size_t pair, bool borneOut)
{
    double inlet = 0, outlet = 0;
    for (const Sensors &sensors : rows) {
        if (sensors[pair].logged) {
            inlet += sensors[pair].inlet;
            outlet += sensors[pair].outlet;
        }
    }
    const double deviation = outlet > 0 ? std::abs(1 - inlet / outlet) : 0;
    return deviation == 0 || (deviation > 0.1 && !borneOut);
}

// Both sensors of a pair follow the heated fluid. A dead one, or one in the air, stays behind; one that died on the way
// does so from then on.
static bool hasDeadSensor(const SensorReadings &read, size_t pair)
{
    if (read.heaterStart == read.rows.size())
        return false;
    const double start = read.rows[read.heaterStart].seconds, end = read.rows.back().seconds;
    const auto meanOfHour = [&](double from) { // single readings scatter
        SensorPair sum;
        double count = 0;
        for (size_t row = 0; row < read.rows.size(); ++row) {
            const SensorPair &sensors = read.sensors[row][pair];
            if (sensors.logged && read.rows[row].seconds >= from && read.rows[row].seconds <= from + hour) {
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
static double secondsWithout(const SensorReadings &read, size_t pair)
{
    double seconds = 0;
    for (size_t row = 1; row < read.rows.size(); ++row) {
        if (!read.sensors[row][pair].logged && read.sensors[row][1 - pair].logged)
            seconds += read.rows[row].seconds - read.rows[row - 1].seconds;
    }
    return seconds;
}

// The mean would jump where a pair falls silent. So one that does for long doesn't count at all, or of two the worse.
static std::optional<size_t> pairWithGaps(const SensorReadings &read)
{
    const double first = secondsWithout(read, 0), second = secondsWithout(read, 1);
    return std::max(first, second) > hour ? std::optional<size_t>(second > first) : std::nullopt;
}

static std::optional<double> meanTemperature(const Sensors &sensors, PairFlags leftOut)
{
    double sum = 0, count = 0;
    for (size_t pair = 0; pair < sensors.size(); ++pair) {
        if (sensors[pair].logged && !leftOut[pair]) {
            sum += sensors[pair].inlet + sensors[pair].outlet;
            count += 2;
        }
    }
    return count > 0 ? std::optional(sum / count) : std::nullopt;
}

// A row without a mean goes. One gap taken for 0° can move the conductivity by a third and pass all checks.
// Returns the line of the first such row, or 0.
static size_t takeMeans(SensorReadings &read, PairFlags leftOut)
{
    size_t kept = 0, keptBeforeHeater = 0, firstDropped = read.lineWithoutPower;
    for (size_t row = 0; row < read.rows.size(); ++row) {
        if (const std::optional<double> mean = meanTemperature(read.sensors[row], leftOut)) {
            read.rows[kept] = read.rows[row];
            read.rows[kept++].temperature = *mean;
            keptBeforeHeater += row < read.heaterStart;
        } else if (firstDropped == 0 || read.lines[row] < firstDropped) {
            firstDropped = read.lines[row];
        }
    }
    read.rows.resize(kept);
    read.heaterStart = keptBeforeHeater;
    return firstDropped;
}

std::optional<Notice> averageSensors(SensorReadings &read, const LoggerColumns &columns)
{
    constexpr double mostApart = 2; // °F; both pairs measure the same loop, unless one hangs in the air
    for (size_t row = read.heaterStart; row < read.rows.size(); ++row) {
        for (SensorPair &pair : read.sensors[row])
            pair.logged = pair.logged && !pair.zero; // no heated loop is that cold
    }
    const bool twoPairs = columns.temperatures.size() == mostTemperatureSensors;
    const std::optional<size_t> withGaps = twoPairs ? pairWithGaps(read) : std::nullopt;
    const double inlets = gapBetweenPairs(read.sensors, &SensorPair::inlet),
                 outlets = gapBetweenPairs(read.sensors, &SensorPair::outlet);
    const bool agree = std::max(std::abs(inlets), std::abs(outlets)) <= mostApart;
    const auto isSuspect = [&](size_t pair) {
        return withGaps == pair || hasDeadSensor(read, pair) || (twoPairs && isSuspectPair(read.sensors, pair, agree));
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
