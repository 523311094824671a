#include "SensorDoubts.h"

#include "core/base/Arithmetic.h"

#include <algorithm>
#include <cmath>
#include <ranges>

using modResource::GetResString;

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
        inlet += sensors[pair].inlet;
        outlet += sensors[pair].outlet;
    }
    const double deviation = outlet > 0 ? std::abs(1 - inlet / outlet) : 0;
    return deviation == 0 || (deviation > 0.1 && !borneOut);
}

// Both sensors of a pair follow the heated fluid. A dead one, or one in the air, stays behind.
static bool hasDeadSensor(const SensorReadings &read, size_t pair)
{
    constexpr double hour = 3600;
    const auto first = std::ranges::find_if(read.rows, &LoggedRow::isHeated);
    if (first == read.rows.end())
        return false;
    const double start = first->seconds + hour;
    const double end = std::ranges::find_if(read.rows | std::views::reverse, &LoggedRow::isHeated)->seconds;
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
    const SensorPair before = meanOfHour(start), after = meanOfHour(end - hour);
    const auto [less, more] = std::minmax({after.inlet - before.inlet, after.outlet - before.outlet});
    return more > 0 && less < more / 2;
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
    size_t kept = 0, firstDropped = 0;
    for (size_t row = 0; row < read.rows.size(); ++row) {
        if (const std::optional<double> mean = meanTemperature(read.sensors[row], leftOut)) {
            read.rows[kept] = read.rows[row];
            read.rows[kept++].temperature = *mean;
            continue;
        }
        firstDropped = firstDropped ? firstDropped : read.lines[row];
    }
    read.rows.resize(kept);
    return firstDropped;
}

std::optional<Notice> averageSensors(SensorReadings &read, size_t sensorCount)
{
    constexpr double mostApart = 2; // °F; both pairs measure the same loop, unless one hangs in the air
    const bool twoPairs = sensorCount == mostTemperatureSensors;
    const double inlets = gapBetweenPairs(read.sensors, &SensorPair::inlet),
                 outlets = gapBetweenPairs(read.sensors, &SensorPair::outlet);
    const bool agree = std::max(std::abs(inlets), std::abs(outlets)) <= mostApart;
    const auto isSuspect = [&](size_t pair) {
        return hasDeadSensor(read, pair) || (twoPairs && isSuspectPair(read.sensors, pair, agree));
    };
    const bool firstSuspect = isSuspect(0), secondSuspect = twoPairs && isSuspect(1);
    const bool both = firstSuspect && secondSuspect;
    const size_t firstDropped = takeMeans(read, {twoPairs && firstSuspect && !both, secondSuspect && !both});
    const bool disagree = !firstSuspect && !secondSuspect && std::abs(inlets + outlets) / 2 > mostApart;
    if (!firstSuspect && !secondSuspect && !disagree && !firstDropped)
        return {};
    const QString dropped = firstDropped ? '\n' + GetResString(Text::RowsLeftOut).arg(firstDropped) : QString();
    return Notice{both ? Text::BothTemperatureSetsCorrupt : Text::TemperatureDataPossiblyCorrupt,
                  dropped + furtherLines({Text::ReviewCsvFile, Text::ModifyDataBeforeUse})};
}
