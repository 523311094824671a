#include "DataQuality.h"

#include "core/base/Arithmetic.h"
#include "core/base/Polynomial.h"

#include <algorithm>
#include <limits>

using Series = std::vector<double>;

// The slope of the rise over ln(hours) in the whole interval, and from its start to the end of four of its fifths.
namespace {
struct Slopes {
    double overall;
    std::array<double, 4> partial;
    std::array<double, 2> halves; // of the lines through each half in ln(hours); no number where it has too few rows
};
}

template <class Value> static Series seriesOf(RowInterval rows, Value ofRow)
{
    Series series;
    for (size_t row = rows.first; row <= rows.last; ++row)
        series.push_back(ofRow(row));
    return series;
}

// Nothing is steady around an average of 0.
static double shareOf(double deviation, double average)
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

// One row in a hundred may lie further below the highest rise before it than the limit allows.
static bool keepsRising(const Series &rises, double limit)
{
    double peak = rises.front();
    size_t setbacks = 0;
    for (const double rise : rises) {
        setbacks += peak - rise > peak * limit;
        peak = std::max(peak, rise);
    }
    return double(setbacks) <= double(rises.size() - 1) * 0.01;
}

static double logHours(const ConductivityDocument &document, size_t row)
{
    return std::log(document.test.rows[row].hours());
}

static std::array<double, 2> slopesOfHalves(const ConductivityDocument &document, RowInterval interval)
{
    const double middle = (logHours(document, interval.first) + logHours(document, interval.last)) / 2;
    std::array<Series, 2> times, rises;
    for (size_t row = interval.first; row <= interval.last; ++row) {
        const double time = logHours(document, row);
        times[time > middle].push_back(time);
        rises[time > middle].push_back(document.rise(row));
    }
    const auto slope = [&](size_t half) {
        const std::optional<Series> line = FitPolynomial(times[half], rises[half], 1);
        return line ? line->at(1) : std::numeric_limits<double>::quiet_NaN();
    };
    return {slope(0), slope(1)};
}

static Slopes slopesOf(const ConductivityDocument &document, RowInterval interval)
{
    const auto upToFifth = [&](int fifth) {
        const size_t row = interval.first + size_t(std::lround(double(interval.steps()) * fifth / 5));
        return quotientOrZero(document.rise(row) - document.rise(interval.first),
                              logHours(document, row) - logHours(document, interval.first));
    };
    return {upToFifth(5), {upToFifth(1), upToFifth(2), upToFifth(3), upToFifth(4)}, slopesOfHalves(document, interval)};
}

static bool SlopeStabilityTest(const Slopes &slopes, double limit)
{
    return slopes.overall != 0 && std::ranges::all_of(slopes.partial, [&](double slope) {
        return shareOf(slopes.overall - slope, slopes.overall) <= limit;
    });
}

// Flowing groundwater carries the heat away and bends the line.
static bool SlopeChangeTest(const Slopes &slopes, double limit)
{
    const auto &[first, second, third, fourth] = slopes.partial;
    const bool alwaysFalls = slopes.overall > first && first > second && second > third && third > fourth;
    const double mean = (first + second + third + fourth) / 4;
    const auto &[earlier, later] = slopes.halves;
    return !alwaysFalls && mean >= 0 && std::abs(slopes.overall - mean) <= slopes.overall * limit &&
        !(later < earlier * (1 - limit));
}

void CheckDataQuality(const ConductivityDocument &document, TestResults &results)
{
    const RowInterval rows = results.intervalRows;
    const Series powers = seriesOf(rows, [&](size_t row) { return document.test.rows[row].power; });
    const Series flows = seriesOf(rows, [&](size_t row) { return document.flowRate(row); });
    const Series rises = seriesOf(rows, [&](size_t row) { return document.rise(row); });
    const Slopes slopes = slopesOf(document, rows);
    const double power = results.averagePower, flow = results.averageFlowRate;

    const auto limit = [&](const QualityCheck &check) { return check.threshold(document) / 100; };
    const auto grade = [&](const QualityCheck &check, bool passed) { results.qualityPassed[check.verdict] = passed; };
    const auto gradeShare = [&](const QualityCheck &check, double share) { grade(check, share <= limit(check)); };
    gradeShare(quality::powerDeviation, shareOf(standardDeviation(powers, power), power));
    gradeShare(quality::powerVariation, shareOf(largestDeviation(powers, power), power));
    gradeShare(quality::flowRate, shareOf(standardDeviation(flows, flow), flow));
    grade(quality::temperature, keepsRising(rises, limit(quality::temperature)));
    grade(quality::slopeStability, SlopeStabilityTest(slopes, limit(quality::slopeStability)));
    grade(quality::waterFlow, SlopeChangeTest(slopes, limit(quality::waterFlow)));
}
