/*
 * Builds an artificial thermal response test from the line-source formula and checks that the
 * analysis finds the ground it was made from. Most cases start from a new ideal test, spoil one
 * thing, run the analysis and look at the results, the interval or the notices in the document.
 * The analysis writes into the document it is given, so a second run starts from the interval that
 * the first one left. The last part checks the hourly report made from an analysed document.
 */
#include "core/base/Numbers.h"
#include "core/conductivity/AnalysisFile.h"
#include "core/conductivity/DataQuality.h"
#include "core/conductivity/HourlyPoints.h"
#include "core/conductivity/LineSource.h"

#include <cmath>
#include <gtest/gtest.h>
#include <numbers>

// Returns an ideal test of 48 hours, calculated with the line-source formula. The ground has a conductivity of 1.5
// Btu/(h·ft·°F), and the borehole a resistance of 0.2 h·ft·°F/Btu.
static ConductivityDocument idealTest()
{
    // Length, diameter and ground temperature stay at the document's defaults; the formula below
    // reads them from there, so the ideal data follow if the defaults change.
    ConductivityDocument document;
    document.thermalDiffusivity = 1;
    document.test.flowSource = FlowSource::Counts;
    // The heat is in Btu/h per foot of bore, with 3.414 Btu/h to a watt. Dividing the diameter in
    // inches by 24 gives the radius in feet.
    const double heat = 5000 * 3.414 / document.boreholeLength, radius = document.boreholeDiameter / 24;
    for (int minute = 0; minute <= 48 * 60; ++minute) {
        // The time is in days, to match a diffusivity in square feet a day. At minute 0 the
        // logarithm is minus infinity, so the next line doesn't use it there.
        const double ground = std::log(4 * minute / 1440.0 / (radius * radius)) - std::numbers::egamma;
        const double rise = minute ? heat * (0.2 + ground / (4 * std::numbers::pi * 1.5)) : 0;
        // There is one row a minute from 0 to 2880, so the index of a row is its minute. The
        // counts grow by 6 a minute, which is the flow.
        document.test.rows.push_back({60.0 * minute, 5000, document.groundTemp + rise, 0, 6.0 * minute});
    }
    return document;
}

TEST(LineSource, FindsTheGroundThatATestWasMadeFrom)
{
    ConductivityDocument document = idealTest();
    EXPECT_TRUE(analyseTest(document).empty());
    EXPECT_NEAR(document.results.thermalConductivity, 1.5, 1e-3);
    EXPECT_NEAR(document.results.boreholeResistance, 0.2, 1e-3);

    document.groundTemp += 3; // changed after the analysis
    // Measured rise and fit must refer to the same ground temperature. If only one of them
    // followed the change, they would lie 3 degrees apart.
    const std::vector<HourlyPoint> points = hourlyPoints(document);
    ASSERT_EQ(points.size(), 48u);
    // The line runs over the logarithm of time, which has no value at hour 0. The 48 points are
    // the hours 0 to 47.
    EXPECT_FALSE(points[0].fit);
    for (size_t hour = 1; hour < points.size(); ++hour)
        EXPECT_NEAR(points[hour].fit.value(), points[hour].rise, 0.01) << hour;
}

TEST(LineSource, IsNotBentByHoursWithoutReadings)
{
    for (const double end : {14.0, 20.0, 30.0}) {
        ConductivityDocument document = idealTest();
        // Removes the rows between hour 13 and the end of the gap, but keeps those at both limits.
        // Fewer points on the same line must not change its slope.
        std::erase_if(document.test.rows, [end](auto &row) { return row.hours() > 13 && row.hours() < end; });
        analyseTest(document);
        EXPECT_NEAR(document.results.thermalConductivity, 1.5, 1e-3) << end;
    }
}

TEST(LineSource, GivesZeroForWhatItCannotKnow)
{
    for (const auto missing : {&ConductivityDocument::boreholeLength, &ConductivityDocument::boreholeDiameter,
                               &ConductivityDocument::thermalDiffusivity}) {
        ConductivityDocument document = idealTest();
        // Sets one input after the other to zero through a pointer to the member. Each of them is
        // needed for the resistance, but only without the length are there no verdicts at all.
        document.*missing = 0;
        analyseTest(document);
        EXPECT_EQ(document.results.boreholeResistance, 0);
        EXPECT_EQ(document.results.resistanceText(Units::Metric), "N/A");
        EXPECT_EQ(document.diffusivityText(Units::Metric) == "N/A",
                  missing == &ConductivityDocument::thermalDiffusivity);
        EXPECT_EQ(document.results.haveVerdicts(), missing != &ConductivityDocument::boreholeLength);
    }
    // A negative resistance is physically impossible, so it is shown like an unknown one.
    EXPECT_EQ(TestResults{.boreholeResistance = -0.05}.resistanceText(Units::English), "N/A");
}

TEST(LineSource, TakesTheFullRangeForAnIntervalThatItCannotUse)
{
    // An end after the last reading at 48 h, an interval wholly after it, one in reverse order and
    // one without any length.
    for (const std::array<double, 2> hours : {std::array{12.0, 48.1}, {50, 60}, {30, 20}, {20, 20}}) {
        ConductivityDocument document = idealTest();
        document.intervalTime = hours;
        EXPECT_EQ(analyseTest(document), std::vector<Notice>{{Text::UsingFullRange}});
        const double conductivity = document.results.thermalConductivity;
        // The full range is now in the document. Saving rounds it to the digits of the file, and
        // the rounded hours must still be accepted without a notice and select the same rows,
        // hence the exact comparison below.
        for (double &hour : document.intervalTime)
            hour = leadingNumberOrZero(formatForFileOrThrow(hour));
        EXPECT_TRUE(analyseTest(document).empty());
        EXPECT_EQ(document.results.thermalConductivity, conductivity);
    }
}

TEST(LineSource, IgnoresRowsAfterTheInterval)
{
    // With a row a minute, hour 40 ends at row 2400. 40.01 h is minute 2400.6, which lies before
    // row 2401, so the last row is the same.
    for (const auto &[hour, lastRow] : {std::pair(40.0, 40 * 60), {40.01, 40 * 60}, {48.0, 48 * 60}}) {
        ConductivityDocument document = idealTest();
        document.intervalTime[1] = hour;
        EXPECT_TRUE(analyseTest(document).empty());
        EXPECT_EQ(document.results.intervalRows.last, lastRow);
    }
    ConductivityDocument document = idealTest();
    document.test.rows.pop_back(); // the test now ends at 47.98 h, shown as 48.0
    document.intervalTime[1] = 48;
    EXPECT_TRUE(analyseTest(document).empty());
}

TEST(LineSource, AnalysesNoTestOverTheFullRangeOfAnother)
{
    using Hours = std::array<double, 2>;
    // Analyses one test, optionally types a new start afterwards, and then loads a second test.
    // The result is the interval that the second one begins with.
    const auto afterAnotherTest = [](Hours typed, std::optional<double> typedStart = {}) {
        ConductivityDocument document = idealTest();
        document.intervalTime = typed;
        analyseTest(document);
        document.intervalTime[0] = typedStart.value_or(document.intervalTime[0]);
        document.replaceTestAndResetAnalysis(idealTest().test);
        return document.intervalTime;
    };
    EXPECT_EQ(afterAnotherTest({10, 44}), (Hours{10, 44}));
    // 50 h is beyond the 48 h of the test, so the analysis puts the full range there. That range
    // belongs to the first test only, and the usual hours return with the second.
    EXPECT_EQ(afterAnotherTest({10, 50}), (Hours{12, 40}));
    // A start typed after the analysis is kept if it lies before the usual end of 40. The start of
    // 45 in the next line doesn't, so both hours are reset.
    EXPECT_EQ(afterAnotherTest({10, 50}, 15), (Hours{15, 40}));
    EXPECT_EQ(afterAnotherTest({10, 50}, 45), (Hours{12, 40}));
}

TEST(LineSource, KeepsItsResultsWhenNoLineFits)
{
    ConductivityDocument document = idealTest();
    analyseTest(document);
    // These rows have times but neither power nor temperature, and two of them have the same time.
    // The analysis must throw before it changes the earlier results or the interval.
    document.test.rows = {{0}, {60}, {60}, {120}};
    EXPECT_THROW(analyseTest(document), RuntimeError);
    EXPECT_NEAR(document.results.thermalConductivity, 1.5, 1e-3);
    EXPECT_EQ(document.intervalTime, ConductivityDocument::usualInterval);
}

TEST(DataQuality, EachCheckNoticesItsFault)
{
    using Fault = void (*)(LoggedRow &);
    // Each fault changes one row at a time and can tell where it is only by the row's hour. The
    // falling flow, for example, loses 10.8 of its 360 counts an hour after hour 26, which is 3
    // percent. Pairs of nearly equal faults, such as dips of 0.2 and 0.4 hours, enclose the limit
    // of a check.
    const struct {
        const char *what;
        Fault fault;
        std::vector<Text> expected;
    } faults[] = {
        {"none", [](LoggedRow &) {}, {}},
        {"an unsteady heater",
         [](LoggedRow &row) { row.power *= int(row.hours()) % 2 ? 1.02 : 0.98; }, {Text::PowerStandardDeviation}},
        {"a single weak reading",
         [](LoggedRow &row) { row.power *= row.hours() == 20 ? 0.89 : 1; }, {Text::PowerVariation}},
        {"a short dip of the temperature",
         [](LoggedRow &row) { row.temperature -= row.hours() > 20 && row.hours() < 20.2 ? 2 : 0; }, {}},
        {"a longer dip", [](LoggedRow &row) { row.temperature -= row.hours() > 20 && row.hours() < 20.4 ? 2 : 0; },
         {Text::Temperature}},
        {"a falling flow",
         [](LoggedRow &row) { row.counts -= std::max(row.hours() - 26, 0.0) * 10.8; }, {quality::flowRate.name}},
        {"a warm hour", [](LoggedRow &row) { row.temperature += row.hours() > 17 && row.hours() < 18 ? 0.5 : 0; },
         {Text::SlopeStability}},
        {"a step of the temperature",
         [](LoggedRow &row) { row.temperature += row.hours() > 36 ? 1.3 : 0; }, {Text::WaterFlowTest}},
        {"some flow of groundwater",
         [](LoggedRow &row) { row.temperature -= 0.35 * std::pow(std::max(std::log(row.hours() / 3), 0.0), 2); }, {}},
        {"more flow of groundwater",
         [](LoggedRow &row) { row.temperature -= 0.45 * std::pow(std::max(std::log(row.hours() / 3), 0.0), 2); },
         {Text::WaterFlowTest}},
        {"some flow of groundwater, and a weaker heater", [](LoggedRow &row) {
             const double share = row.hours() > 24 ? 0.995 : 1;
             // The groundwater's effect is taken off before the scaling, so that it shrinks with
             // the heat too. Rise above 51 and power then fall by the same 0.5 percent, and no
             // check may take that for more groundwater.
             row.temperature -= 0.35 * std::pow(std::max(std::log(row.hours() / 3), 0.0), 2);
             row.temperature = 51 + (row.temperature - 51) * share;
             row.power *= share;
         },
         {}},
    };
    for (const auto &[what, fault, expected] : faults) {
        ConductivityDocument document = idealTest();
        std::ranges::for_each(document.test.rows, fault);
        analyseTest(document);
        std::vector<Text> failed;
        // Collects every check that fails, in the order of the list. The comparison therefore also
        // catches a check that reacts to a fault which isn't its own.
        for (const QualityCheck &check : qualityChecks) {
            if (!check.passed(document.results))
                failed.push_back(check.name);
        }
        EXPECT_EQ(failed, expected) << what;
    }
}

TEST(LineSource, GivesNoInfiniteResultForATinyBore)
{
    ConductivityDocument document = idealTest();
    // The square of such a radius underflows to 0, and a division by it would give infinity. The
    // resistance must then be 0, the value for unknown.
    document.boreholeDiameter = 1e-308;
    analyseTest(document);
    EXPECT_EQ(document.results.boreholeResistance, 0);
    // 5000 W over this length is more than a double can hold, so not even the conductivity is
    // finite and the analysis gives up.
    document.boreholeLength = 1e-308;
    EXPECT_THROW(analyseTest(document), RuntimeError);
}

TEST(AnalysisFile, HasAnHourALine)
{
    ConductivityDocument document = idealTest();
    analyseTest(document);
    const FileContent file = encodeAnalysis(document, "Site.gtc", Units::Metric);
    EXPECT_TRUE(file.path.contains("Report Data Files/ThermalConcutivityData_"));
    // Empty lines are dropped, so the indices count only lines with text: 10 of heading and then
    // one for each hour from 0 to 47.
    const QStringList lines = decodeText(file.bytes).split("\r\n", Qt::SkipEmptyParts);
    ASSERT_EQ(lines.size(), 10 + 48);
    EXPECT_EQ(lines[8].simplified(), "#, ( Hours ), ( °C ), ( °C ), ( °C ), ( °C ), ( Watts ) ( L/s )");
    EXPECT_EQ(lines[10].mid(4 * 14, 14).trimmed(), ""); // hour 0 has no fit
    // Measured and fitted rise agree: at the full hour, and at the line's time on the logarithmic scale.
    EXPECT_EQ(lines[10 + 20].simplified(), "21 20. 15.16 12.48 15.16 12.48 5,000. .38");

    // The report covers the whole test and not just the interval, so a value that can't be written
    // stops it even in the first row.
    document.test.rows[0].power = INFINITY; // outside the analysed interval
    EXPECT_THROW(encodeAnalysis(document, "Site.gtc", Units::Metric), RuntimeError);
}
