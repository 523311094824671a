#include "DataQuality.h"

#include "core/base/Arithmetic.h"
#include "core/base/Polynomial.h"

#include <algorithm>
#include <limits>

using Series = std::vector<double>;

// Slopes of the temperature rise over ln(hours).
namespace {
struct Slopes {
    // The slopes from the first row of the interval to its last row, and to the end of its first, second, third and
    // fourth fifth. All are calculated from two rows, so that they can be compared. TestResults::slope is that of the
    // fitted line.
    double overall;
    std::array<double, 4> partial;
    double earlierHalf, laterHalf; // see temperatureSlopesOfHalves
};

// Points to which a line is fitted.
struct Curve {
    Series logHours, rises;

    // Returns not-a-number if there are too few points.
    double slope() const
    {
        const std::optional<Series> line = FitPolynomial(logHours, rises, 1);
        return line ? line->at(1) : std::numeric_limits<double>::quiet_NaN();
    }
};
}

template <class Value> static Series seriesOf(RowInterval rows, Value ofRow)
{
    Series series;
    for (size_t row = rows.first; row <= rows.last; ++row)
        series.push_back(ofRow(row));
    return series;
}

// Returns the deviation divided by the average. If the average is 0, returns 1 (100 %), so that the check fails.
static double relativeDeviation(double deviation, double average)
{
    return average == 0 ? 1 : std::abs(deviation / average);
}

static double standardDeviation(const Series &values, double average)
{
    double squares = 0;
    for (const double value : values)
        squares += (value - average) * (value - average);
    return std::sqrt(squares / double(values.size() - 1));
}

static double largestDeviation(const Series &values, double average)
{
    const auto [lowest, highest] = std::ranges::minmax(values);
    return std::max(average - lowest, highest - average);
}

// Returns whether the temperature keeps rising. Small setbacks are allowed: a rise may be lower than the highest one so
// far by the fraction `toleratedSetback`. One row in a hundred may be even lower.
static bool keepsRising(const Series &rises, double toleratedSetback)
{
    double peak = rises.front();
    size_t setbacks = 0;
    for (const double rise : rises) {
        if (peak - rise > peak * toleratedSetback)
            ++setbacks;
        peak = std::max(peak, rise);
    }
    return double(setbacks) <= double(rises.size() - 1) * 0.01;
}

// Returns the row in which the heater was switched on, or the last row of the interval if there is none before.
static size_t rowOfHeaterStart(const std::vector<LoggedRow> &rows, const TestResults &results)
{
    size_t row = 0;
    while (row < results.intervalRows.last && rows[row].power <= results.averagePower / 2)
        ++row;
    return row;
}

// Returns the mean power of the last hours up to the end of a row. The row counts by its length, and three hours count
// with the mean before it. So older rows matter less and less.
static double recentPowerAfter(double powerOfRow, double hoursOfRow, double recentPowerBefore)
{
    constexpr double hoursBefore = 3;
    return recentPowerBefore + (powerOfRow - recentPowerBefore) * hoursOfRow / (hoursBefore + hoursOfRow);
}

// Returns the slopes of the temperature rise over ln(hours of heating) in the first and in the second half of the test.
// A smaller slope in the second half is a sign of flowing groundwater, which carries heat away. Each rise is divided by
// the power of the last hours, because the temperature follows a change of power within hours.
static std::array<double, 2> temperatureSlopesOfHalves(const ConductivityDocument &document, const TestResults &results)
{
    const std::vector<LoggedRow> &rows = document.test.rows;
    const auto [first, last] = results.intervalRows;
    const size_t start = rowOfHeaterStart(rows, results);
    const auto hoursHeated = [&](size_t row) { return rows[row].hours() - rows[start].hours(); };

    // Within the analysed interval alone, small changes of power or weather would look like groundwater. So the first
    // half begins earlier: if the interval begins after 12 hours, it begins after 6.
    constexpr double validFrom = 3; // in the hours before, the line-source formula isn't valid yet
    const double begin = std::max(hoursHeated(first) / 2, validFrom), end = hoursHeated(last);
    const double middle = std::sqrt(begin * end); // half-way between the logarithms of both

    double recentPower = results.averagePower; // stands for the power before `begin`
    Curve earlier, later;
    for (size_t row = start + 1; row <= last; ++row) {
        const double hours = hoursHeated(row);
        if (hours < begin)
            continue;
        recentPower = recentPowerAfter(rows[row].power, hours - hoursHeated(row - 1), recentPower);
        Curve &half = hours > middle ? later : earlier;
        half.logHours.push_back(std::log(hours));
        half.rises.push_back(document.rise(row) / recentPower);
    }
    return {earlier.slope(), later.slope()};
}

static Slopes slopesOf(const ConductivityDocument &document, const TestResults &results)
{
    const RowInterval interval = results.intervalRows;
    const std::vector<LoggedRow> &rows = document.test.rows;
    const auto upToFifth = [&](int fifth) {
        const size_t row = interval.first + size_t(std::lround(double(interval.steps()) * fifth / 5));
        return quotientOrZero(document.rise(row) - document.rise(interval.first),
                              rows[row].logHours() - rows[interval.first].logHours());
    };
    const auto [earlierHalf, laterHalf] = temperatureSlopesOfHalves(document, results);
    return {upToFifth(5), {upToFifth(1), upToFifth(2), upToFifth(3), upToFifth(4)}, earlierHalf, laterHalf};
}

static bool SlopeStabilityTest(const Slopes &slopes, double limit)
{
    return slopes.overall != 0 && std::ranges::all_of(slopes.partial, [&](double slope) {
        return relativeDeviation(slopes.overall - slope, slopes.overall) <= limit;
    });
}

// Returns false if the slope shows signs of flowing groundwater. Groundwater carries heat away, so the temperature
// rises less and less. `limit` is the allowed change of the slope. Between the halves of the test, twice as much is
// allowed.
static bool SlopeChangeTest(const Slopes &slopes, double limit)
{
    const auto &[first, second, third, fourth] = slopes.partial;
    const double mean = (first + second + third + fourth) / 4;
    const bool alwaysFalls = slopes.overall > first && first > second && second > third && third > fourth;
    const bool isSteady = mean >= 0 && std::abs(slopes.overall - mean) <= slopes.overall * limit;
    // False if a half has too few rows, because its slope isn't a number then.
    const bool fallsInLaterHalf = slopes.earlierHalf > slopes.laterHalf * (1 + 2 * limit);
    return isSteady && !alwaysFalls && !fallsInLaterHalf;
}

void CheckDataQuality(const ConductivityDocument &document, TestResults &results)
{
    const RowInterval rows = results.intervalRows;
    const Series powers = seriesOf(rows, [&](size_t row) { return document.test.rows[row].power; });
    const Series flows = seriesOf(rows, [&](size_t row) { return document.flowRate(row); });
    const Series rises = seriesOf(rows, [&](size_t row) { return document.rise(row); });
    const Slopes slopes = slopesOf(document, results);
    const double power = results.averagePower, flow = results.averageFlowRate;

    const auto limit = [&](const QualityCheck &check) { return check.threshold(document) / 100; };
    const auto grade = [&](const QualityCheck &check, bool passed) { results.qualityPassed[check.verdict] = passed; };
    const auto gradeShare = [&](const QualityCheck &check, double share) { grade(check, share <= limit(check)); };
    gradeShare(quality::powerDeviation, relativeDeviation(standardDeviation(powers, power), power));
    gradeShare(quality::powerVariation, relativeDeviation(largestDeviation(powers, power), power));
    gradeShare(quality::flowRate, relativeDeviation(standardDeviation(flows, flow), flow));
    grade(quality::temperature, keepsRising(rises, limit(quality::temperature)));
    grade(quality::slopeStability, SlopeStabilityTest(slopes, limit(quality::slopeStability)));
    grade(quality::groundwater, SlopeChangeTest(slopes, limit(quality::groundwater)));
}
