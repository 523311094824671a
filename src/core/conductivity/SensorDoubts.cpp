#include "SensorDoubts.h"

#include "core/base/Arithmetic.h"

using modResource::GetResString;

static constexpr double hour = 3600;

namespace {

// Two sensors, one at the inlet of the loop and one at its outlet. The numbers are their indexes in Sensors.
struct SensorPair {
    size_t inlet, outlet;

    bool isLogged(const Sensors &sensors) const { return sensors[inlet] && sensors[outlet]; }
};

using SensorPairs = std::array<SensorPair, mostTemperatureSensors / 2>;
using PairFlags = std::array<bool, std::tuple_size_v<SensorPairs>>;

}

// Returns by how many degrees the first sensor is warmer than the second, on average. Returns not-a-number if no row
// has readings of both.
static double meanDifference(const std::vector<SensorRow> &rows, size_t first, size_t second)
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

// Returns whether the readings of a pair are unlikely. Inlet and outlet should differ a little. If they are equal, one
// column is probably a copy of the other. If they differ by more than 10 %, a sensor is probably dead. But a strong
// heater can cause this difference, too. So pass true for `mayDiffer` if the other pair has nearly the same readings, or
// if it is itself faulty and can't cast doubt on this pair.
static bool isSuspectPair(const std::vector<SensorRow> &rows, SensorPair pair, bool mayDiffer)
{
    double inlet = 0, outlet = 0;
    for (const SensorRow &row : rows) {
        if (pair.isLogged(row.sensors)) {
            inlet += *row.sensors[pair.inlet];
            outlet += *row.sensors[pair.outlet];
        }
    }
    const double deviation = outlet > 0 ? std::abs(1 - inlet / outlet) : 0;
    return deviation == 0 || (deviation > 0.1 && !mayDiffer);
}

// Returns whether one sensor of a pair shows less than half the temperature rise of the other while the fluid is
// heated. Such a sensor is dead, or it hangs in the air. The rise is measured from one hour after the start of the
// heater. In a long test it is also measured from a later time, because a sensor may have died during the test.
static bool hasDeadSensor(const SensorReadings &read, SensorPair pair)
{
    if (read.rows.end() - read.heaterStart() < 2)
        return false;
    // The last row is left out, because the heater may be off there.
    const double start = read.heaterStart()->seconds, end = (read.rows.end() - 2)->seconds;
    // Returns the mean readings of inlet and outlet in the hour after this time. Single readings scatter too much.
    const auto meanOfHour = [&](double from) {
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

// Finds out which sensors form a pair if the test has four sensors. Most loggers write inlet and outlet of one pair,
// then those of the other. Some loggers write both inlets, then both outlets. The readings of neighbouring columns are
// nearly equal then.
static SensorPairs findPairs(const SensorReadings &read)
{
    constexpr SensorPairs pairByPair{{{0, 1}, {2, 3}}}, inletsFirst{{{0, 2}, {1, 3}}};
    constexpr double muchCloser = 4;
    // Returns the smaller of the mean differences within the two pairs. The larger one may come from a faulty sensor.
    const auto smallestGap = [&](const SensorPairs &pairs) {
        const auto gap = [&](SensorPair pair) { return std::abs(meanDifference(read.rows, pair.inlet, pair.outlet)); };
        return std::fmin(gap(pairs[0]), gap(pairs[1]));
    };
    const double neighbours = smallestGap(pairByPair);
    const bool areClose = neighbours > 0 && muchCloser * neighbours < smallestGap(inletsFirst);
    const auto &[likely, other] = areClose ? std::pair(inletsFirst, pairByPair) : std::pair(pairByPair, inletsFirst);
    // If both sensors of one pair hang in the air, their readings are nearly equal, too. Then they are mistaken for two
    // inlets or two outlets. So each of the `likely` pairs has one sensor in the air, and both pairs seem faulty.
    const bool bothFaulty = hasDeadSensor(read, likely[0]) && hasDeadSensor(read, likely[1]);
    return bothFaulty ? other : likely;
}

// Returns for how many seconds a pair has no readings while the other pair has them.
static double secondsWithoutReadings(const std::vector<SensorRow> &rows, SensorPair pair, SensorPair other)
{
    double seconds = 0;
    for (size_t row = 1; row < rows.size(); ++row) {
        if (!pair.isLogged(rows[row].sensors) && other.isLogged(rows[row].sensors))
            seconds += rows[row].seconds - rows[row - 1].seconds;
    }
    return seconds;
}

// Returns the index of a pair that has no readings for more than an hour in all. This pair isn't used at all, because
// the mean of both pairs would jump at each gap. If both pairs have such gaps, returns the one with the longer gaps.
static std::optional<size_t> pairWithGaps(const std::vector<SensorRow> &rows, const SensorPairs &pairs)
{
    const double first = secondsWithoutReadings(rows, pairs[0], pairs[1]),
                 second = secondsWithoutReadings(rows, pairs[1], pairs[0]);
    return std::max(first, second) > hour ? std::optional<size_t>(second > first) : std::nullopt;
}

// Returns the mean temperature of one row, from all pairs of sensors except those marked in `leftOut`. Returns
// not-a-number if none of these pairs has readings.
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

// Calculates the mean temperature of each row, and removes rows without readings. If a single missing reading were read
// as 0°, the conductivity could be wrong by a third without any warning.
//
// Returns the line number of the first removed row that the analysis would have needed, or 0 if there is none. Of the
// rows before the start of the heater, the analysis needs only the last one, which shows the temperature of the ground.
static size_t averageRowsAndFindFirstLost(SensorReadings &read, const SensorPairs &pairs, PairFlags leftOut)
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
    // If both pairs of sensors are sound, their temperatures differ by at most this much, in °F. Both pairs measure the
    // same loop.
    constexpr double mostApart = 2;
    const bool twoPairs = columns.temperatures.size() == mostTemperatureSensors;
    const SensorPairs pairs = findPairs(read);
    const std::optional<size_t> withGaps = twoPairs ? pairWithGaps(read.rows, pairs) : std::nullopt;
    const double inlets = meanDifference(read.rows, pairs[0].inlet, pairs[1].inlet),
                 outlets = meanDifference(read.rows, pairs[0].outlet, pairs[1].outlet);
    const bool agree = std::abs(inlets) <= mostApart && std::abs(outlets) <= mostApart;
    const auto isFaulty = [&](size_t pair) { return withGaps == pair || hasDeadSensor(read, pairs[pair]); };
    const PairFlags faulty{isFaulty(0), twoPairs && isFaulty(1)};
    const auto isSuspect = [&](size_t pair) {
        const size_t other = 1 - pair;
        return faulty[pair] || (twoPairs && isSuspectPair(read.rows, pairs[pair], agree || faulty[other]));
    };
    const bool firstSuspect = isSuspect(0), secondSuspect = twoPairs && isSuspect(1);
    const bool both = firstSuspect && secondSuspect;
    const size_t firstDropped =
        averageRowsAndFindFirstLost(read, pairs, {twoPairs && firstSuspect && !both, secondSuspect && !both});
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
                  leftOut + additionalLines({Text::ReviewCsvFile, Text::ModifyDataBeforeUse})};
}
