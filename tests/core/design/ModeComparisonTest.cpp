/*
 * Checks the table that compares the saved results of three design modes. One saved result sits in
 * the third place and the first two are left empty, so a row shows dashes beside numbers. The
 * cases are looked up by control name and checked in English and metric units, which covers
 * missing values, rounding and conversion together.
 */
#include "core/design/borehole/ModeComparison.h"

#include <gtest/gtest.h>

// Returns the six texts of the row with this control name. A name without a row throws, so a lost
// row can't pass as an empty one.
static std::array<QString, 6> row(const std::array<SavedResults, 3> &saved, Units units, const QString &control)
{
    for (const ComparedResult &row : compareModes(saved, units)) {
        if (row.control == control)
            return row.text;
    }
    throw std::out_of_range(control.toStdString());
}

TEST(ModeComparison, SetsTheModesSideBySide)
{
    SavedResults hourly;
    hourly.savedPredictionTime = 1;
    hourly.savedTotalLength = {1000, 500};
    hourly.savedNumOfBoreholes = 12;
    // The table drops the sign: -1.8 shows as 1.8, and in metric as 1.8 / 1.8 = 1.0, without the
    // offset of 32 that turns the inlet's 86 into 30.
    hourly.savedSoilTempChange = {-1.8, 0};
    hourly.savedInletTemp = {86, 32};
    hourly.withoutTemperatures = {false, false};
    hourly.savedTotalCapacity = {100, 60};
    hourly.savedPeakLoad = {80, 0};
    // Cooling's 0.04 would round to 0.0 and shows as dashes, while heating's 3 shows as 3.0.
    hourly.savedPeakDemand = {0.04, 3};
    // Cooling shows 4 * 3.412 = 13.6 in English units and 4.0 in metric; heating keeps 3.5 in
    // both.
    hourly.savedPumpCOP = {4, 3.5};
    hourly.savedEnergyUsed = {123456, 0};
    hourly.savedFlowRate = {10, 8};
    hourly.savedEquipFlowRate = {12.5, 0};
    const std::array<SavedResults, 3> saved{{{}, {}, hourly}};

    using Row = std::array<QString, 6>; // cooling in the three design modes, then heating
    const struct {
        const char *control;
        Row english, metric;
    } cases[]{
        {"predictionTimeLbl", {"--", "--", "1.0", "--", "--", "1.0"}, {"--", "--", "1.0", "--", "--", "1.0"}},
        {"CATotalLengthLabel", {"--", "--", "1000.0", "--", "--", "500.0"}, {"--", "--", "304.8", "--", "--", "152.4"}},
        {"CABoreholeNumberLabel", {"--", "--", "12", "--", "--", "12"}, {"--", "--", "12", "--", "--", "12"}},
        {"CASoilTempChangeLabel", {"--", "--", "1.8", "--", "--", "--"}, {"--", "--", "1.0", "--", "--", "--"}},
        {"CAUnitInletLabel", {"--", "--", "86.0", "--", "--", "32.0"}, {"--", "--", "30.0", "--", "--", "0.0"}},
        {"CATotalCapacityLabel", {"--", "--", "100.0", "--", "--", "60.0"}, {"--", "--", "29.3", "--", "--", "17.6"}},
        {"CAPeakDemandLabel", {"--", "--", "--", "--", "--", "3.0"}, {"--", "--", "--", "--", "--", "3.0"}},
        {"CAPumpCOPLabel", {"--", "--", "13.6", "--", "--", "3.5"}, {"--", "--", "4.0", "--", "--", "3.5"}},
        {"CAEnergyUsageLabel", {"--", "--", "1.23E+5", "--", "--", "--"}, {"--", "--", "1.23E+5", "--", "--", "--"}},
        {"equipFlowRateLabel", {"--", "--", "12.5", "--", "--", "--"}, {"--", "--", "47.3", "--", "--", "--"}},
        {"CAFlowRateLabel", {"--", "--", "10.0", "--", "--", "8.0"}, {"--", "--", "37.9", "--", "--", "30.3"}},
    };
    for (const auto &[control, english, metric] : cases) {
        EXPECT_EQ(row(saved, Units::English, control), english) << control;
        EXPECT_EQ(row(saved, Units::Metric, control), metric) << control;
    }
}
