/*
 * Checks the formulas for flow in pipes, the division of flow in a reverse-return ladder and the
 * equivalent lengths of fittings. The first test passes its Reynolds number on to the pressure
 * loss, as a calculation would. The others compare tables of inputs with expected numbers, and the
 * ladder is solved both by estimate and in full.
 */
#include "core/piping/FittingCatalogue.h"
#include "core/piping/Hydraulics.h"
#include "core/piping/ReverseReturn.h"

#include <gtest/gtest.h>

TEST(Hydraulics, waterInATwoInchBore)
{
    EXPECT_NEAR(CalculateVelocity(100, 2), 10.2125, 1e-9);
    const double reynoldsNumber = CalculateReynoldsNumber(62.4, 10, 2, 3.73849E-05);
    EXPECT_NEAR(reynoldsNumber, 86500, 50);
    const double coefficient = pressureLossPerSquaredFlow(reynoldsNumber, 100, 2, 62.4);
    // The coefficient was found at a flow of 100 but is used at 97.92, since it is a loss per
    // squared flow.
    EXPECT_NEAR(CalculatePressureDropFromCoefficient(coefficient, 97.92), 17.2, 0.05);
    // The extra equivalent length counts as pipe and the inner diameter is used: 0.0408 x 2 x 2 x
    // (80 + 20) = 16.32.
    EXPECT_NEAR((Pipe{.length = 80, .extraEqvLength = 20, .pipeDiameter = {2.4, 2}}.CalculateVolume()), 16.32, 0.005);
}

TEST(Hydraulics, frictionJumpsWhereTheFlowTurnsTurbulent)
{
    // Without flow the factor is 0, where 64 / Re would divide by zero.
    EXPECT_EQ(CalculateDarcyFrictionFactor(0), 0);
    EXPECT_NEAR(CalculateDarcyFrictionFactor(1999.9), 0.032, 1e-5);
    // At exactly 2000 the flow already counts as turbulent. Just below, 64 / 1999.9 gives 0.032.
    EXPECT_NEAR(CalculateDarcyFrictionFactor(2000), 0.05085, 1e-5);
    EXPECT_NEAR(CalculateDarcyFrictionFactor(100000), 0.01786, 1e-5);
}

// As calculated by the program: guards against change.
TEST(ReverseReturn, theOuterCircuitsTakeTheLargerShare)
{
    const struct {
        size_t pairs;
        // The first rung's share of the flow, as estimated and as solved. Then the solved resistance
        // coefficient divided by the estimated one.
        double estimated, solved, growth;
    } rows[] = {{2, 26 / 77.0, 0.3398, 1.01}, {3, 0.259615, 0.2685, 1.04}};
    for (const auto &row : rows) {
        // A ladder has one rung more than it has pairs. With two pairs the outer rungs are
        // estimated at 26 / 77 each, which leaves 25 / 77 for the middle one.
        const Ladder ladder{std::vector(row.pairs + 1, 50000.0), std::vector(row.pairs, 2000.0),
                            std::vector(row.pairs, 2000.0)};
        const LadderSplit estimated = estimateFlowSplit(ladder), solved = calculateFlowSplit(ladder).value();
        // Both ends are checked against one number, as the ladder is symmetrical.
        for (const size_t rung : {size_t(0), row.pairs}) {
            EXPECT_NEAR(estimated.rungShare(rung), row.estimated, 1e-6);
            EXPECT_NEAR(solved.rungShare(rung), row.solved, 1e-4);
        }
        EXPECT_NEAR(solved.resistance / estimated.resistance, row.growth, 0.005);
    }
}

TEST(FittingCatalogue, hasLengthsOnlyForSDR11)
{
    // A length of 0 means that the catalogue has none for this size and type. The sizes are places
    // in the list of sizes, not inches.
    const struct {
        const char *name;
        CataloguePipe pipe; // size and type
        double eqvLength;
    } rows[] = {
        {"Socket U-Bend", {2, pipeSDR11}, 35},
        {"Butt 90 Elbow", {7, pipeSDR11}, 12.3},
        {"Socket Tee - Branch", {7, pipeSDR11}, 13},
        {"Butt Flange Adaptor", {17, pipeSDR11}, 4.1},
        {"Butt Reducer", {17, pipeSDR11}, 39},
        {"Butt 90 Elbow", {12, pipeSDR11}, 44.5},
        {"Socket U-Bend", {11, pipeSDR11}, 0},
        {"Butt 90 Elbow", {1, pipeSDR11}, 0},
        {"Butt 90 Elbow", {18, pipeSDR11}, 0},
        {"Butt 90 Elbow", {4, 0}, 0},
        {"Butt 90 Elbow", {23, 26}, 0},
        {"Other", {4, pipeSDR11}, 0},
    };
    for (const auto &row : rows) {
        // The first name in the list belongs to the ID none, so a place in the list is moved by
        // that value to become an ID.
        const int fittingTypeID = int(listOfFittingNames().indexOf(row.name)) + PipeFitting::none;
        EXPECT_NEAR(catalogueEquivalentLengthOrZero(fittingTypeID, row.pipe), row.eqvLength, 1e-6) << row.name;
    }
}
