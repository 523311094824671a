#include "core/base/RuntimeError.h"
#include "core/calc/GFunction.h"

#include <gtest/gtest.h>

using namespace modCalculations;

TEST(RequiredLength, keepsTheFluidBetweenItsTemperatures)
{
    LengthInputs in{.boreholeResistance = 0.2, .shortCircuitFactor = 1.04, .peakLoad = {60, 50}, .peakDemand = {4, 3.5},
                    .loadFactor = {0.4, 0.3}, .annualGroundLoad = -10, .groundResistance = {0.09, 0.12, 0.1},
                    .groundTemperature = {62, 62}, .inletTemp = {90, 40}, .outletTemp = {100, 34}};
    const Sides<double> lengths = CalculateRequiredLength(in, {-3, 3});
    EXPECT_NEAR(lengths[0], 894.13653, 1e-4);
    EXPECT_NEAR(lengths[1], 547.26, 1e-4);

    in.peakLoad[0] = 0;                                       // no cooling, whatever its temperatures
    EXPECT_EQ(CalculateRequiredLength(in, {-33, 30}), (Sides<double>{0, 0})); // and the heating fluid too warm
    EXPECT_THROW(CalculateRequiredLength(in, {0, 25}), RuntimeError);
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

TEST(Penalty, growsWithTheHeatThatStaysBetweenTheBores)
{
    const Sides<double> penalty = CalculateTemperaturePenalty(field(), {3000, 2000});
    EXPECT_NEAR(penalty[0], -1.252142, 1e-6);
    EXPECT_NEAR(penalty[1], -1.878213, 1e-6);
    EXPECT_EQ(CalculateTemperaturePenalty(field(), {3000, 0})[1], 0);

    FieldInputs wide = field(), single = field(), noTime = field();
    wide.separation = 61; // beyond twice the radiation limit
    single.rowsAcross = single.rowsDown = 1;
    noTime.years = 0;
    EXPECT_EQ(CalculateTemperaturePenalty(wide, {3000, 2000}), (Sides<double>{}));
    EXPECT_EQ(CalculateTemperaturePenalty(single, {3000, 2000}), (Sides<double>{}));
    EXPECT_THROW(CalculateTemperaturePenalty(noTime, {3000, 2000}), RuntimeError);
}

TEST(Penalty, isReadOffTheGFunction)
{
    modGFunction::GFunctionTable table;
    for (size_t row = 0; row < table.rows.size(); ++row)
        table.rows[row] = {-15 + 0.5 * double(row), 5 + 0.5 * double(row)};
    const FieldInputs in = field();
    const Sides<double> penalty = CalculateTemperaturePenaltyFromGFunction(in, {3000, 0}, 300, 6, table);
    EXPECT_NEAR(penalty[0], -5.679370, 1e-6);
    EXPECT_EQ(penalty[1], 0);
    EXPECT_EQ(CalculateTemperaturePenaltyFromGFunction(in, {150, 300}, 300, 6, table)[0], 1000); // -113 °F
    for (const double boreLength : {0.0, 300.0}) {
        FieldInputs bad = in;
        bad.radiationLimit = boreLength == 0 ? 30 : 0;
        EXPECT_THROW(CalculateTemperaturePenaltyFromGFunction(bad, {3000, 0}, boreLength, 6, table), RuntimeError);
    }

    const std::pair<double, double> lookups[] = {{-20, 5}, {-15, 5}, {-14.75, 5.25}, {0, 20}, {5, 25}, {7, 25}};
    for (const auto &[logTime, g] : lookups)
        EXPECT_DOUBLE_EQ(table.at(logTime), g) << logTime;
}
