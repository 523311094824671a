/*
 * Checks the table of antifreeze solutions and the functions that fill in fluid inputs from it.
 * antifreezeSolution finds a row by fluid, freezing point and kind of percentage, and
 * listedFreezePointOf goes back from the percentage to the freezing point. applyFluidType and
 * applyAntifreezeTable change a FluidInputs in place; where the lookup falls back to plain water
 * for want of a row, they look for a row with real antifreeze.
 */
#include "core/calc/Antifreeze.h"

#include <gtest/gtest.h>

// The solutions are rows of the program's table.
TEST(Antifreeze, isMixedForItsFreezingPoint)
{
    const struct {
        int fluidType;
        // In °F. Water ignores it and has its one row at 32.
        double asked;
        // Changes just the percentage: methanol for 15 °F has 13.6 % by weight and 16.6 % by
        // volume, with the same density, specific heat and viscosity.
        bool byWeight;
        AntifreezeSolution solution; // freezing point, percentage, density, specific heat, viscosity
    } rows[] = {
        {waterFluid, 15, true, {32, 100, 62.4, 1, 3.738492E-05}},
        {waterFluid, 15, false, {32, 100, 62.4, 1, 3.738492E-05}},
        {methanol, 32, true, {32, 0, 62.4, 1, 3.738492E-05}},
        {methanol, 15, true, {15, 13.6, 61.19, 1.012, 6.892193E-05}},
        {methanol, 15, false, {15, 16.6, 61.19, 1.012, 6.892193E-05}},
        {ethanol, 25, true, {25, 9, 61.3, 1.021, 8.9807367166E-05}},
        {ethyleneGlycol, 15, false, {15, 18.6, 64.577, 0.9197, 6.64E-05}},
        {propyleneGlycol, 15, false, {15, 24.1, 63.958, 0.9608, 1.3157823E-04}},
        {sodiumChloride, 20, false, {20, 10.1, 67.25, 0.8815, 4.34E-05}}, // salts are always given by weight
        {calciumChloride, 25, true, {32, 0, 62.4, 1, 3.738492E-05}}, // the table has only water for 25 °F
        {calciumChloride, 20, true, {20, 11.3, 68.895, 0.835, 5.012504E-05}},
    };
    for (const auto &row : rows) {
        const auto solution = antifreezeSolution(row.fluidType, row.asked, row.byWeight);
        // Must end the test on failure, since the lines below dereference the result.
        ASSERT_TRUE(solution) << row.fluidType;
        EXPECT_EQ(solution->freezePoint, row.solution.freezePoint) << row.fluidType << ' ' << row.asked;
        // The expected percentages have one decimal, so half a unit of that decimal is allowed.
        // The other properties must match exactly.
        EXPECT_NEAR(solution->percentAntifreeze, row.solution.percentAntifreeze, 0.05)
            << row.fluidType << ' ' << row.asked;
        const double shownPercent = std::round(solution->percentAntifreeze * 10) / 10; // older files have only this
        // Both the full and the rounded percentage must lead back to the same row, or a file with
        // the rounded one would get another freezing point.
        for (const double percent : {solution->percentAntifreeze, shownPercent})
            EXPECT_EQ(listedFreezePointOf(row.fluidType, percent, row.byWeight), solution->freezePoint) << percent;
        EXPECT_EQ(solution->fluidDensity, row.solution.fluidDensity) << row.fluidType << ' ' << row.asked;
        EXPECT_EQ(solution->specificHeat, row.solution.specificHeat) << row.fluidType << ' ' << row.asked;
        EXPECT_EQ(solution->fluidViscosity, row.solution.fluidViscosity) << row.fluidType << ' ' << row.asked;
    }
    EXPECT_FALSE(antifreezeSolution(fluidNamedByUser, 15, true));
    EXPECT_FALSE(antifreezeSolution(methanol, 18, true)); // the table has no row for 18 °F, and none for 12 %
    EXPECT_FALSE(listedFreezePointOf(methanol, 12, true));
}

TEST(Antifreeze, isReplacedByAnotherForTheSameFrost)
{
    const struct {
        int former, chosen;
        // The freezing point before the change. If the new fluid has no row for it, a neighbouring
        // one is taken: calcium chloride goes from 30 to 20, ethanol from 10 to 15.
        double point;
        // Matters at 32 °F: without automatic entry, a change between two antifreezes keeps the
        // typed 33 %, but a change from or to water doesn't.
        bool automatic;
        double newPoint, percent;
    } rows[] = {
        {methanol, ethyleneGlycol, 15, true, 15, 20},
        {methanol, calciumChloride, 30, true, 20, 11.3}, // has no row for 30 °F or 25 °F
        {methanol, calciumChloride, 32, true, 32, 0},
        {methanol, ethanol, 10, true, 15, 16.5},         // only a file can hold 10 °F
        {fluidNamedByUser, ethanol, 25, true, 25, 9},
        {methanol, ethyleneGlycol, 25, false, 25, 8.8},
        {methanol, ethyleneGlycol, 32, false, 32, 33},   // keeps the typed percentage
        {fluidNamedByUser, ethyleneGlycol, 32, false, 32, 33},
        {methanol, waterFluid, 15, false, 32, 100},
        {waterFluid, methanol, 32, false, 32, 0},
    };
    for (const auto &row : rows) {
        // 33 %, 0.9, 65 and 7e-5 stand for typed numbers. They differ from the expected table
        // values, so it shows whether they were kept or replaced.
        const FluidInputs typed{.fluidType = row.former, .percentAntifreeze = 33, .freezePoint = row.point,
                                .specificHeat = 0.9, .fluidDensity = 65, .automaticEntry = row.automatic,
                                .fluidViscosity = 7e-5};
        FluidInputs fluid = typed;
        applyFluidType(fluid, row.chosen);
        SCOPED_TRACE(QString("%1 to %2 at %3").arg(row.former).arg(row.chosen).arg(row.point).toStdString());
        EXPECT_EQ(fluid.freezePoint, row.newPoint);
        EXPECT_EQ(fluid.percentAntifreeze, row.percent);
        // Percentage and density must be kept or replaced together, or the inputs would describe a
        // mixture that doesn't exist.
        EXPECT_EQ(fluid.fluidDensity == typed.fluidDensity, row.percent == 33);
    }
}

TEST(Antifreeze, isNeverWaterForAnyFrostButTheMildest)
{
    // Pairs of the freezing point asked for and the one taken. For 25 °F, antifreezeSolution
    // returns water, but here the stronger row for 20 °F must be taken, as water would freeze.
    for (const auto &[asked, taken] : {std::pair(32, 32), {30, 20}, {25, 20}, {20, 20}, {15, 15}}) {
        // The cast is needed: braces don't allow an int variable to become a double implicitly.
        FluidInputs salt{.fluidType = calciumChloride, .freezePoint = double(asked)};
        applyAntifreezeTable(salt);
        EXPECT_EQ(salt.freezePoint, taken) << asked;
        EXPECT_EQ(salt.percentAntifreeze == 0, taken == 32) << asked;
    }
}

TEST(Antifreeze, thickensTheWater)
{
    // Relies on the fluid types from methanol to calciumChloride being consecutive numbers.
    for (int fluidType = methanol; fluidType <= calciumChloride; ++fluidType) {
        double weaker = antifreezeSolution(waterFluid, 32, true)->fluidViscosity;
        // The comparison with the previous viscosity needs these points to run from mild to hard
        // frost. Equal neighbours are allowed, because calcium chloride has water for more than
        // one of them.
        for (const double freezePoint : listedFreezePoints) {
            const double viscosity = antifreezeSolution(fluidType, freezePoint, true)->fluidViscosity;
            EXPECT_GE(viscosity, weaker) << fluidType << ' ' << freezePoint;
            weaker = viscosity;
        }
    }
}
