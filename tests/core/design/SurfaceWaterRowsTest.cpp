/*
 * Checks the texts and tones of the result rows for a surface water design. Both tests put made-up
 * results into a document with replaceResults and look the rows up by control name, so their order
 * doesn't matter. The first combines results with inputs such as circuits, header lines and extra
 * power, in both unit systems; the second gives heating no load and expects N/A in place of the
 * leftover numbers.
 */
#include "core/design/surfacewater/SurfaceWaterRows.h"

#include <gtest/gtest.h>

TEST(SurfaceWaterRows, followUnits)
{
    SurfaceWaterDocument document;
    document.parallelLoops = {10, 4};
    document.headers[0].headerLines = document.headers[1].headerLines = 2;
    // Both are added to the demand: 7.4 + 0.5 + 0.5 = 8.4.
    document.extraKW[circulationPumps] = document.extraKW[additionalPower] = 0.5;
    SurfaceWaterResults results;
    results.totalLength = {10000, 4000};
    // This is a difference of temperatures, so metric divides by 1.8 without subtracting 32: 9
    // becomes 5.0.
    results.approachTemp = {9, -3.2};
    results.approachConverged[1] = false;
    results.peakDemand = {7.4, 6.7};
    // The flow divides on its way: 30 over 2 primary lines is 15, over 2 branches on each of them
    // 7.5, and over 10 circuits 3.
    results.systemFlowRate = {30, 24};
    results.loopLoss = {5.5, 19.6};
    results.headerLoss = {4, 5};
    document.replaceResults(results);
    const struct {
        const char *control;
        QStringList english, metric;
    } rows[] = {
        {"CATotalLengthLabel", {"Total Length (ft):", "10000.0", "4000.0"}, {"Total Length (m):", "3048.0", "1219.2"}},
        {"CALoopLengthLabel", {"Circuit Length (ft):", "1000.0", "1000.0"}, {"Circuit Length (m):", "304.8", "304.8"}},
        {"CALoopNumberLabel", {"Number of Circuits:", "10", "4"}, {"Number of Circuits:", "10", "4"}},
        {"CAApproachTempLabel", {"Approach Temp. (°F):", "9.0", "-3.2"}, {"Approach Temp. (°C):", "5.0", "-1.8"}},
        {"CAPeakDemandLabel", {"Peak Demand (kW):", "8.4", "7.7"}, {"Peak Demand (kW):", "8.4", "7.7"}},
        {"CAPrimaryHeaderFlowRateLabel",
         {"Primary Header (gpm):", "15.0", "12.0"},
         {"Primary Header (L/min):", "56.8", "45.4"}},
        {"CABranchHeaderFlowRateLabel",
         {"Branch Header (gpm):", "7.5", "6.0"},
         {"Branch Header (L/min):", "28.4", "22.7"}},
        {"CACircuitFlowRateLabel", {"Circuit (gpm):", "3.0", "6.0"}, {"Circuit (L/min):", "11.4", "22.7"}},
        {"CATotalLossLabel", {"Total Head Loss (ft.hd.):", "9.5", "24.6"}, {"Total Head Loss (m.hd.):", "2.9", "7.5"}},
    };
    for (const Units units : {Units::English, Units::Metric}) {
        QHash<QString, ResultRow> shown;
        for (const ResultRow &row : resultRows(document, units))
            shown[row.control] = row;
        for (const auto &row : rows) {
            // A control without a row yields an empty ResultRow, which then fails the comparison.
            const ResultRow &result = shown[row.control];
            EXPECT_EQ((QStringList{result.caption, result.value[0], result.value[1]}),
                      units == Units::Metric ? row.metric : row.english);
        }
        EXPECT_EQ(shown["CAApproachTempLabel"].tone,
                  (Sides<ResultRow::Tone>{ResultRow::Normal, ResultRow::Unconverged}));
    }
}

TEST(SurfaceWaterRows, haveNoApproachAndNoLossWithoutLoad)
{
    SurfaceWaterDocument document;
    SurfaceWaterResults results;
    // The zero decides, not the other results: heating's losses of 1 and 4 would otherwise show as
    // a total of 5.0.
    results.peakLoad = {120, 0};
    results.approachTemp = {9, -42.5};
    results.totalLength = {3000, 0};
    results.loopLoss = {5, 1};
    results.headerLoss = {4, 4};
    document.replaceResults(results);
    QHash<QString, Sides<QString>> shown;
    for (const ResultRow &row : resultRows(document, Units::English))
        shown[row.control] = row.value;
    EXPECT_EQ(shown["CAApproachTempLabel"], (Sides<QString>{"9.0", "N/A"}));
    EXPECT_EQ(shown["CALoopLossLabel"], (Sides<QString>{"5.0", "N/A"}));
    EXPECT_EQ(shown["CAHeaderLossLabel"], (Sides<QString>{"4.0", "N/A"}));
    EXPECT_EQ(shown["CATotalLossLabel"], (Sides<QString>{"9.0", "N/A"}));
}
