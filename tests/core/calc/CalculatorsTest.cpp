/*
 * Compares the diffusivity and pump power calculators with worked results, within the rounding of
 * those numbers.
 */
#include "core/calc/Calculators.h"

#include <gtest/gtest.h>

TEST(Calculators, GiveTheWorkedNumbers)
{
    EXPECT_NEAR(calculateDiffusivity(1.3, 0.2, 100, 0), 1.3 * 24 / (0.2 * 100), 1e-9);
    EXPECT_NEAR(calculateDiffusivity(1.3, 0.2, 100, 10), 1.158, 0.0005);
    EXPECT_NEAR(calculateDiffusivity(1.3, 0.2, 0.001, 0), 156000, 1e-6);
    // A zero in the divisor 0.2 * 100 must give 0, not infinity.
    EXPECT_EQ(calculateDiffusivity(1.3, 0.2, 0, 0), 0);
    EXPECT_EQ(calculateDiffusivity(1.3, 0, 100, 0), 0);
    EXPECT_NEAR(calculatePumpPower(50, 100, 80), 1.578, 0.0005); // 50 ft of head, 100 gpm, 80 %
    EXPECT_NEAR(calculatePumpPower(50, 100, 100), 1.263, 0.0005);
}
