#include "core/base/RuntimeError.h"
#include "core/calc/GFunction.h"

#include <gtest/gtest.h>

using namespace modCalculations;

// A negative annual load warms the ground over the years. So it is added to the result for cooling, and the result for
// heating doesn't change. With a positive annual load it is the other way round.
TEST(RequiredLength, followsFromHowFarTheFluidLiesBelowTheGround)
{
    SizingInputs in{.resistance = {0.2, 0.3}, .shortCircuitFactor = 1.04, .peakLoad = {60, 50}, .peakDemand = {4, 3.5},
                    .loadFactor = {0.4, 0.3}, .annualGroundLoad = -10, .groundResistance = {0.09, 0.12, 0.1}};
    const double coolingAlone = -(60 + 4 * 3.412) * (0.2 + 0.4 * 0.12 + 1.04 * 0.1) * 1000,
                 heatingAlone = (50 - 3.5 * 3.412) * (0.3 + 0.3 * 0.12 + 1.04 * 0.1) * 1000;
    EXPECT_NEAR(degreeFeetNeeded(cooling, in, -7000), coolingAlone - 900 - 7000, 1e-6);
    EXPECT_NEAR(degreeFeetNeeded(heating, in, -7000), heatingAlone, 1e-6);
    in.annualGroundLoad = 10;
    EXPECT_NEAR(degreeFeetNeeded(cooling, in, 7000), coolingAlone, 1e-6);
    EXPECT_NEAR(degreeFeetNeeded(heating, in, 7000), heatingAlone + 900 + 7000, 1e-6);
    in.peakLoad[heating] = 0;
    EXPECT_EQ(degreeFeetNeeded(heating, in, 7000), 0);
}

TEST(Penalty, countsTheNeighboursOfEachBore)
{
    const struct {
        int across, down;
        std::array<int, 5> counts;
    } rows[] = {{1, 1, {1, 0, 0, 0, 0}}, {1, 5, {0, 2, 3, 0, 0}}, {5, 1, {0, 2, 3, 0, 0}}, {2, 2, {0, 0, 4, 0, 0}},
                {2, 5, {0, 0, 4, 6, 0}}, {4, 3, {0, 0, 4, 6, 2}}};
    for (const auto &row : rows)
        EXPECT_EQ(ClassifyPatternBoreholes(row.across, row.down), row.counts) << row.across << " x " << row.down;
}

static FieldInputs field()
{
    return {.separation = 20, .radiationLimit = 30, .rowsAcross = 4, .rowsDown = 3, .diffusivity = 0.75,
            .conductivity = 1.3, .years = 10, .annualGroundLoad = -10};
}

// The penalties other than 0 are as calculated by the program: they guard against change.
TEST(Penalty, growsWithTheHeatThatStaysBetweenTheBores)
{
    EXPECT_NEAR(CalculateTemperaturePenalty(field(), 3000), -1.252142, 1e-6);
    EXPECT_NEAR(CalculateTemperaturePenalty(field(), 2000), -1.878213, 1e-6);

    FieldInputs wide = field(), single = field(), noTime = field();
    wide.separation = 61; // more than twice the radiation limit
    single.rowsAcross = single.rowsDown = 1;
    noTime.years = 0;
    EXPECT_EQ(CalculateTemperaturePenalty(wide, 3000), 0);
    EXPECT_EQ(CalculateTemperaturePenalty(single, 3000), 0);
    EXPECT_THROW(CalculateTemperaturePenalty(noTime, 3000), RuntimeError);
}

TEST(Penalty, isReadOffTheGFunction)
{
    modGFunction::GFunctionTable table;
    for (size_t row = 0; row < table.rows.size(); ++row)
        table.rows[row] = {-15 + 0.5 * double(row), 5 + 0.5 * double(row)};
    const FieldInputs in = field();
    // As calculated by the program: guards against change.
    EXPECT_NEAR(CalculateTemperaturePenaltyFromGFunction(in, 3000, 300, 6, table), -5.679370, 1e-6);
    EXPECT_NEAR(CalculateTemperaturePenaltyFromGFunction(in, 150, 300, 6, table), -113.5874, 1e-4);
    for (const double boreLength : {0.0, 300.0}) {
        FieldInputs bad = in;
        bad.radiationLimit = boreLength == 0 ? 30 : 0;
        EXPECT_THROW(CalculateTemperaturePenaltyFromGFunction(bad, 3000, boreLength, 6, table), RuntimeError);
    }

    const std::pair<double, double> lookups[] = {{-20, 5}, {-15, 5}, {-14.75, 5.25}, {0, 20}, {5, 25}, {7, 25}};
    for (const auto &[logTime, g] : lookups)
        EXPECT_DOUBLE_EQ(table.at(logTime), g) << logTime;
}
