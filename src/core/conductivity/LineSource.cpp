#include "LineSource.h"

#include "DataQuality.h"
#include "TestQuantities.h"

#include "core/base/Arithmetic.h"
#include "core/base/Polynomial.h"

#include <algorithm>
#include <limits>

// These constants are rounded as in the reports that testers have issued so far. Exact ones would give other results.
static constexpr double heaterBtuPerWh = 3.414, fourPi = 12.566368, eulerGamma = 0.5772;

// Returns the rows after the first hour of the document's interval and up to its last hour. Returns nothing if these
// hours don't lie within the test, or if there are fewer than two rows between them.
static std::optional<RowInterval> rowsOfChosenHours(const ConductivityDocument &document)
{
    const std::vector<LoggedRow> &rows = document.test.rows;
    // If an analysis has set the interval to the full range, its first hour is that of the first row to use. The code
    // below would leave out this row. Hours that were read from a file are rounded to 15 digits, so they are compared
    // with a tolerance.
    const auto isSame = [](double hour, double other) { return std::abs(hour - other) < 1e-9; };
    if (std::ranges::equal(document.intervalTime, document.hoursOf(document.fullRange()), isSame))
        return document.fullRange();

    const auto [firstHour, lastHour] = document.intervalTime;
    // A test of 47.98 hours is shown as 48.0, so the user may also enter 48.
    const double testHours = rows.back().hours(), shownHours = testQuantity::hours.rounded(testHours, Units::English);
    if (lastHour > std::max(testHours, shownHours))
        return {};
    const auto firstRowAfter = [&rows](double hour) {
        const auto row = std::ranges::find_if(rows, [hour](const LoggedRow &row) { return row.hours() > hour; });
        return size_t(row - rows.begin());
    };
    constexpr size_t secondRow = 1; // the first row has the time 0, whose logarithm can't be used
    const size_t first = std::max(firstRowAfter(firstHour), secondRow), end = firstRowAfter(lastHour);
    const bool hasTwoRows = end >= first + 2;
    return hasTwoRows ? std::optional(RowInterval{first, end - 1}) : std::nullopt;
}

// Returns the shortest time between two rows, in seconds, that is regarded as a gap in the readings. This is three
// times the median time between rows. Returns infinity if all rows have the same time.
static double gapThreshold(const std::vector<LoggedRow> &rows, RowInterval interval)
{
    std::vector<double> steps;
    for (size_t row = interval.first + 1; row <= interval.last; ++row) {
        // Several rows may have the same time, because spreadsheets drop the seconds.
        if (const double step = rows[row].seconds - rows[row - 1].seconds; step > 0)
            steps.push_back(step);
    }
    if (steps.empty())
        return std::numeric_limits<double>::infinity();
    const auto median = steps.begin() + qsizetype(steps.size() / 2);
    std::ranges::nth_element(steps, median);
    return 3 * *median;
}

// Fits a straight line to the temperature rise over ln(hours). The line is fitted to points that are evenly spaced in
// ln(hours), so that the many late rows don't outweigh the few early ones. Each point gets the temperature of the first
// row at or after its time. If readings are missing before this row, the point also gets the row's time.
static void fitLine(const ConductivityDocument &document, TestResults &results)
{
    const std::vector<LoggedRow> &rows = document.test.rows;
    const double gap = gapThreshold(rows, results.intervalRows);
    const size_t steps = results.intervalRows.steps();
    const double first = rows[results.intervalRows.first].logHours(), last = rows[results.intervalRows.last].logHours();
    // The last row can be earlier than the first one, if the logger's clock was set back. Then all points lie at its
    // time.
    const double spacing = std::max(last - first, 0.0) / double(steps);

    std::vector<double> times, rises;
    size_t row = 1; // the first row has the time 0, whose logarithm can't be used
    for (size_t point = 0; point <= steps; ++point) {
        // The last point lies exactly at the last row, whatever the rounding errors are.
        const double time = point < steps ? std::min(first + double(point) * spacing, last) : last;
        while (rows[row].logHours() < time)
            ++row;
        const bool isBehindGap = rows[row].seconds - rows[row - 1].seconds >= gap;
        times.push_back(isBehindGap ? rows[row].logHours() : time);
        rises.push_back(document.rise(row));
    }
    const std::vector<double> line = requirePolynomial(times, rises, 1);
    results.intercept = finiteValue(line[0]);
    results.slope = finiteValue(line[1]);
}

static void calculateAveragesOfInterval(const ConductivityDocument &document, TestResults &results)
{
    double power = 0, flow = 0;
    for (size_t row = results.intervalRows.first; row <= results.intervalRows.last; ++row) {
        power += document.test.rows[row].power;
        flow += document.flowRate(row);
    }
    const double count = double(results.intervalRows.steps() + 1);
    results.averagePower = quotientOrThrow(power, count);
    results.averageFlowRate = quotientOrThrow(flow, count);
    results.averageHeatFlux = quotientOrZero(results.averagePower, document.boreholeLength);
}

// Returns the borehole resistance in h·ft·°F/Btu, or 0 if it can't be calculated. The resistance follows from the
// formula in LineSource.h for the time of one hour, when ln(hours) is 0 and the temperature rise is the intercept.
static double boreholeResistanceOrZero(const ConductivityDocument &document)
{
    const TestResults &results = document.results;
    if (results.thermalConductivity == 0 || document.thermalDiffusivity <= 0 || document.boreholeDiameter <= 0)
        return 0;
    constexpr double inchesPerFoot = 12, hoursPerDay = 24;
    const double radius = document.boreholeDiameter / (2 * inchesPerFoot);
    const double squareFeetPerHour = document.thermalDiffusivity / hoursPerDay;
    const double ofGround
        = (std::log(4 * squareFeetPerHour / (radius * radius)) - eulerGamma) / (fourPi * results.thermalConductivity);
    const double resistance = results.intercept / (results.averageHeatFlux * heaterBtuPerWh) - ofGround;
    return std::isfinite(resistance) ? resistance : 0;
}

// Call this after an analysis. If the document's interval is the full range of the test, an analysis has probably set
// it, even if the project was saved and opened since. Then marks the interval as not typed, so that the next test
// doesn't get it.
static void markIntervalAsNotTypedIfFullRange(ConductivityDocument &document)
{
    const auto shown = [](double hour) { return testQuantity::hours.text(hour, Units::English); };
    if (std::ranges::equal(document.intervalTime, document.hoursOf(document.fullRange()), {}, shown, shown))
        document.intervalSetByAnalysis = document.intervalTime;
}

std::vector<Notice> analyseTest(ConductivityDocument &document)
{
    const std::optional<RowInterval> asked = rowsOfChosenHours(document);
    TestResults results = document.results.emptied();
    results.intervalRows = asked.value_or(document.fullRange());
    results.groundTemp = document.groundTemp;
    fitLine(document, results);
    calculateAveragesOfInterval(document, results);
    // The fitted slope is heat flux / (4 pi * conductivity).
    results.thermalConductivity
        = finiteValue(quotientOrZero(results.averageHeatFlux * heaterBtuPerWh, fourPi * results.slope));
    CheckDataQuality(document, results);

    // Nothing below throws, so after an error the document is unchanged.
    document.results = results;
    document.estimateDiffusivity();
    document.results.boreholeResistance = boreholeResistanceOrZero(document);
    if (!asked)
        document.intervalTime = document.hoursOf(document.fullRange());
    markIntervalAsNotTypedIfFullRange(document); // only typed hours are also used for the next test
    return asked ? std::vector<Notice>() : std::vector<Notice>{{Text::UsingFullRange}};
}
