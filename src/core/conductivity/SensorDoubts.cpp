#include "SensorDoubts.h"

#include "core/base/Arithmetic.h"

#include <set>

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

// The orders in which loggers write the columns of four sensors. Two sensors are the first pair of `pairByPair`.
static constexpr SensorPairs pairByPair{{{0, 1}, {2, 3}}}, inletsFirst{{{0, 2}, {1, 3}}};

// Two sound pairs differ by at most this much, in °F. Both measure the same loop.
static constexpr double mostApart = 2;

namespace {

// What is known about the pairs of sensors after a look at all readings.
struct SensorFindings {
    SensorPairs pairs = pairByPair;
    PairFlags suspect{}, leftOut{};
    std::optional<size_t> pairWithGaps; // the index of a pair that misses many readings
    bool disagree = false;              // whether two sound pairs show different temperatures
};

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
// heater can cause this difference, too. So pass true for `mayDifferMuch` if the other pair has nearly the same
// readings, or if it is itself faulty and can't cast doubt on this pair.
static bool isSuspectPair(const std::vector<SensorRow> &rows, SensorPair pair, bool mayDifferMuch)
{
    double inlet = 0, outlet = 0;
    for (const SensorRow &row : rows) {
        if (pair.isLogged(row.sensors)) {
            inlet += *row.sensors[pair.inlet];
            outlet += *row.sensors[pair.outlet];
        }
    }
    const bool areEqual = inlet == outlet; // also true without any readings
    if (areEqual || outlet <= 0)
        return true;
    const bool differMuch = std::abs(1 - inlet / outlet) > 0.1;
    return differMuch && !mayDifferMuch;
}

namespace {
struct PairTemperatures {
    double inlet = 0, outlet = 0; // °F
};
}

// Returns the mean readings of a pair in the hour that begins at this time. Both are 0 if it has no readings then.
static PairTemperatures meanOfHourOrZero(const std::vector<SensorRow> &rows, SensorPair pair, double begin)
{
    double inlet = 0, outlet = 0, count = 0;
    for (const SensorRow &row : rows) {
        if (pair.isLogged(row.sensors) && row.seconds >= begin && row.seconds <= begin + hour) {
            inlet += *row.sensors[pair.inlet];
            outlet += *row.sensors[pair.outlet];
            ++count;
        }
    }
    return {quotientOrZero(inlet, count), quotientOrZero(outlet, count)};
}

// Returns whether one sensor of a pair shows the same temperature in all rows between two times, while the other shows
// several.
static bool repeatsOneValue(const std::vector<SensorRow> &rows, SensorPair pair, double begin, double end)
{
    constexpr size_t several = 4; // two or three can be rounded values of a temperature that hardly changes
    std::set<double> inlet, outlet;
    for (const SensorRow &row : rows) {
        if (pair.isLogged(row.sensors) && row.seconds >= begin && row.seconds <= end) {
            inlet.insert(*row.sensors[pair.inlet]);
            outlet.insert(*row.sensors[pair.outlet]);
        }
    }
    const auto [fewer, more] = std::minmax({inlet.size(), outlet.size()});
    return fewer == 1 && more >= several;
}

// Returns whether one sensor of a pair shows less than half the temperature rise of the other while the fluid is
// heated. Such a sensor is dead, or it hangs in the air. The rise is measured from one hour after the start of the
// heater, when the difference between inlet and outlet has settled.
//
// In a long test, a sensor may also have died on the way. So the rise is measured from a later time, too. A sensor that
// died even later has risen enough, but it repeats its last value in the last quarter of the heating.
static bool hasDeadSensor(const SensorReadings &read, SensorPair pair)
{
    if (read.rows.end() - read.heaterStart() < 2)
        return false;
    // The last row is left out, because the heater may be off there.
    const double start = read.heaterStart()->seconds, end = (read.rows.end() - 2)->seconds;
    // Single readings scatter too much, so the rise is measured between the means of whole hours.
    const PairTemperatures last = meanOfHourOrZero(read.rows, pair, end - hour);
    const auto oneStaysBehindSince = [&](double begin) {
        const PairTemperatures first = meanOfHourOrZero(read.rows, pair, begin);
        const auto [smallerRise, largerRise] = std::minmax({last.inlet - first.inlet, last.outlet - first.outlet});
        return largerRise > 0 && smallerRise < largerRise / 2;
    };
    constexpr double longHeating = 12 * hour;
    const double heated = end - start;
    if (oneStaysBehindSince(start + hour))
        return true;
    if (heated <= longHeating)
        return false;
    return oneStaysBehindSince(start + heated / 4) || repeatsOneValue(read.rows, pair, end - heated / 4, end);
}

// Finds out which of four sensors form a pair. Most loggers write inlet and outlet of one pair, then those of the
// other, for example 80, 74, 80 and 74 °F. Some loggers write both inlets, then both outlets: 80, 80, 74 and 74 °F. The
// readings of neighbouring columns are nearly equal then.
static SensorPairs guessPairs(const SensorReadings &read)
{
    constexpr double muchCloser = 4;
    // Returns the smaller of the mean differences within the two pairs. The larger one may come from a faulty sensor.
    const auto smallestGap = [&](const SensorPairs &pairs) {
        const auto gap = [&](SensorPair pair) { return std::abs(meanDifference(read.rows, pair.inlet, pair.outlet)); };
        return std::fmin(gap(pairs[0]), gap(pairs[1]));
    };
    const double neighbours = smallestGap(pairByPair);
    const bool areClose = neighbours > 0 && muchCloser * neighbours < smallestGap(inletsFirst);
    const SensorPairs &likely = areClose ? inletsFirst : pairByPair, &other = areClose ? pairByPair : inletsFirst;
    // But 60, 60, 80 and 74 °F may also be two pairs, of which the first one hangs in the air. Then each of the
    // `likely` pairs has one sensor in the air, and both pairs seem faulty.
    const bool bothSeemFaulty = hasDeadSensor(read, likely[0]) && hasDeadSensor(read, likely[1]);
    return bothSeemFaulty ? other : likely;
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
static std::optional<size_t> findPairWithLongGaps(const std::vector<SensorRow> &rows, const SensorPairs &pairs)
{
    const double first = secondsWithoutReadings(rows, pairs[0], pairs[1]),
                 second = secondsWithoutReadings(rows, pairs[1], pairs[0]);
    if (std::max(first, second) <= hour)
        return {};
    return second > first ? 1 : 0;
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

// Returns whether each of the two pairs seems faulty. `pairWithGaps` is a pair that misses many readings.
static PairFlags findSuspectPairs(const SensorReadings &read, const SensorPairs &pairs,
                                  std::optional<size_t> pairWithGaps)
{
    const auto isFaulty = [&](size_t pair) { return pairWithGaps == pair || hasDeadSensor(read, pairs[pair]); };
    const PairFlags faulty{isFaulty(0), isFaulty(1)};
    const bool agree = std::abs(meanDifference(read.rows, pairs[0].inlet, pairs[1].inlet)) <= mostApart &&
        std::abs(meanDifference(read.rows, pairs[0].outlet, pairs[1].outlet)) <= mostApart;
    return {faulty[0] || isSuspectPair(read.rows, pairs[0], agree || faulty[1]),
            faulty[1] || isSuspectPair(read.rows, pairs[1], agree || faulty[0])};
}

// Returns whether the mean temperatures of two pairs differ too much. Only the mean of a pair matters for the analysis.
static bool differInMeanTemperature(const std::vector<SensorRow> &rows, SensorPair first, SensorPair second)
{
    const double inlets = meanDifference(rows, first.inlet, second.inlet);
    const double outlets = meanDifference(rows, first.outlet, second.outlet);
    return std::abs(inlets + outlets) / 2 > mostApart;
}

static bool lacksTemperature(const SensorRow &row)
{
    return std::isnan(row.temperature);
}

// Returns the line number of the first row without a temperature that the analysis would have needed, if any. Of the
// rows before the start of the heater, the analysis needs only the last one, which shows the temperature of the ground.
static std::optional<size_t> lineOfFirstLostRow(const SensorReadings &read)
{
    const auto start = read.heaterStart();
    const auto firstNeeded = start == read.rows.begin() ? start : std::prev(start);
    const auto lost = std::find_if(firstNeeded, read.rows.end(), lacksTemperature);
    return lost == read.rows.end() ? std::nullopt : std::optional(lost->line);
}

static SensorFindings examineTwoPairs(const SensorReadings &read)
{
    SensorFindings found{.pairs = guessPairs(read)};
    found.pairWithGaps = findPairWithLongGaps(read.rows, found.pairs);
    found.suspect = findSuspectPairs(read, found.pairs, found.pairWithGaps);
    const auto [first, second] = found.suspect;
    if (first != second)
        found.leftOut = found.suspect; // the other pair is sound
    found.disagree = !first && !second && differInMeanTemperature(read.rows, found.pairs[0], found.pairs[1]);
    return found;
}

// Returns a warning if the sensors or their readings are doubtful. It also says what was left out: a pair of sensors
// that misses many readings, and the rows without a temperature, of which `lostLine` is the first line in the file.
static std::optional<Notice> warningAboutSensors(const SensorFindings &found, std::optional<size_t> lostLine,
                                                 const LoggerColumns &columns)
{
    const auto [isFirstSuspect, isSecondSuspect] = found.suspect;
    // A pair that misses many readings is always suspect, so this needs no check of its own.
    const bool isSound = !isFirstSuspect && !isSecondSuspect && !found.disagree && !lostLine;
    if (isSound)
        return {};
    QString details;
    const bool isPairLeftOutForGaps = found.pairWithGaps && found.leftOut[*found.pairWithGaps];
    if (isPairLeftOutForGaps) {
        const SensorPair pair = found.pairs[*found.pairWithGaps]; // the message names it by its first column
        details += '\n' + placeInHeader(columns.temperatures[pair.inlet].column)
                   + GetResString(Text::SensorPairLeftOut);
    }
    if (lostLine)
        details += '\n' + GetResString(Text::RowsLeftOut).arg(*lostLine);
    const bool areBothSuspect = isFirstSuspect && isSecondSuspect;
    return Notice{areBothSuspect ? Text::BothTemperatureSetsCorrupt : Text::TemperatureDataPossiblyCorrupt,
                  details + additionalLines({Text::ReviewCsvFile, Text::ModifyDataBeforeUse})};
}

std::optional<Notice> averageSoundSensors(SensorReadings &read, const LoggerColumns &columns)
{
    SensorFindings found;
    if (columns.temperatures.size() == mostTemperatureSensors)
        found = examineTwoPairs(read);
    else
        found.suspect[0] = hasDeadSensor(read, found.pairs[0]); // the only pair is used in any case
    for (SensorRow &row : read.rows)
        row.temperature = meanTemperature(row.sensors, found.pairs, found.leftOut);
    const std::optional<size_t> lostLine = lineOfFirstLostRow(read);
    // If a missing reading were read as 0° instead, the conductivity could be wrong by a third without any warning.
    std::erase_if(read.rows, lacksTemperature);
    return warningAboutSensors(found, lostLine, columns);
}
