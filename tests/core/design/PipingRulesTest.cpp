/*
 * Checks two rules for surface water inputs: choosing a pipe size also sets its diameter or header
 * coefficients, and branch lengths that the header layout rules out are cleared.
 */
#include "core/design/surfacewater/PipingRules.h"

#include <gtest/gtest.h>

TEST(PipingRules, letAPipesSizeBringItsData)
{
    SurfaceWaterDocument document;
    const std::pair<int, double> diameters[]{{3, 1.05}, {4, 1.315}, {5, 1.66}, {6, 1.9}};
    for (const auto &[size, diameter] : diameters) {
        chooseLoopPipe(document, size);
        EXPECT_NEAR(document.loopPipeOuterDiameter, diameter, 1e-9) << size;
    }
    setPipeAndCoefficients(document.headers[1], 7);
    EXPECT_EQ(document.headers[1].headerWaterCoefficient, 0.013);
    EXPECT_EQ(document.headers[1].headerSoilCoefficient, 0.0018);
    // Compares with a fresh document, because a choice for the branches must leave the primary
    // header alone.
    EXPECT_EQ(document.headers[0].headerWaterCoefficient, SurfaceWaterDocument().headers[0].headerWaterCoefficient);
}

TEST(PipingRules, letBranchesLieInTheSoilOnlyBehindAPrimaryHeaderOnLand)
{
    // With 20 in water on the primary header, the branches lose their 10 in soil but keep 30 in
    // water. Half a branch line counts as none, so both lengths go.
    const struct {
        double branches, primaryInWater;
        std::array<double, 2> branchLength; // as entered: in water, in soil
        std::array<double, 2> left;
    } rows[] = {{2, 20, {30, 10}, {30, 0}}, {2, 0, {30, 10}, {30, 10}}, {0.5, 0, {30, 10}, {0, 0}}};
    for (const auto &row : rows) {
        SurfaceWaterDocument document;
        document.headers[0].headerLength[0] = row.primaryInWater;
        document.headers[1].headerLines = row.branches;
        document.headers[1].headerLength = row.branchLength;
        clearImpossibleBranchValues(document);
        EXPECT_EQ(document.headers[1].headerLength, row.left) << row.branches << ' ' << row.primaryInWater;
        EXPECT_EQ(document.headers[0].headerLength[0], row.primaryInWater);
    }
}
