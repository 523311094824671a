/*
 * Checks present values and the internal rate of return against sums that can mostly be done by
 * hand. PresentValues is made from a discount rate in percent and a number of years; a rate of 0
 * leaves just the effect of the years.
 */
#include "core/finance/PresentValues.h"
#include "core/finance/RateOfReturn.h"

#include <cmath>
#include <gtest/gtest.h>
#include <numeric>

static double sum(const std::vector<double> &values)
{
    return std::accumulate(values.begin(), values.end(), 0.0);
}

TEST(PresentValues, TheFirstYearIsNotDiscounted)
{
    // 1000 + 1000 * 1.03 / 1.04 + 1000 * (1.03 / 1.04)² = 2971.2463.
    EXPECT_NEAR(sum(PresentValues(4, 3).escalating(1000, 3)), 2971.2463, 1e-4);
    EXPECT_NEAR(PresentValues(4, 20).ofYearlyPayment(1), 14.1339, 1e-4);
    // The third argument leaves out the first years, here 2 of 20.
    EXPECT_EQ(sum(PresentValues(0, 20).escalating(1, 0, 2)), 18);
    EXPECT_EQ(sum(PresentValues(4, 20).escalating(1, 0, 20)), 0);
}

// As calculated by the program: guards against change.
TEST(PresentValues, NothingIsReplacedInTheLastYear)
{
    // A replacement counts half the cost. With a life of 10 it is due once, 5000 / 1.04^10 =
    // 3377.82. With a life of 20 it would fall at the end of the period and is left out, and a
    // life of 0 or less means no replacement.
    const std::pair<int, double> byLife[]{{5, 10263.7789}, {7, 6686.9645}, {10, 3377.8208}, {20, 0}, {0, 0}, {-3, 0}};
    for (const auto &[life, value] : byLife)
        EXPECT_NEAR(PresentValues(4, 20).replacement(10000, life), value, 1e-4) << life;
}

TEST(PresentValues, SalvageAfterReplacementsIsThatOfTheLastOrOfAll)
{
    using enum PresentValues::SalvageOf;
    EXPECT_DOUBLE_EQ(PresentValues(0, 15).salvage(1000, 20, AllReplacements), 250);
    // The replacement of year 20 cost 500 and has half its life left, worth 250. The one of year
    // 10 is 15 years old and counts 500 * (1 - 15 / 10) = -250, which cancels it if all are taken.
    EXPECT_DOUBLE_EQ(PresentValues(0, 25).salvage(1000, 10, LastReplacement), 250);
    EXPECT_DOUBLE_EQ(PresentValues(0, 25).salvage(1000, 10, AllReplacements), 250 - 250);
    EXPECT_DOUBLE_EQ(PresentValues(0, 25).groundLoopSalvage(1000), 500);
    EXPECT_EQ(PresentValues(0, 26).groundLoopSalvage(1000), 0);
}

TEST(PresentValues, WriteOffsAfterThePeriodAreIgnored)
{
    // Three years write off 200 + 320 + 192; the sixth completes the 1000.
    EXPECT_NEAR(PresentValues(0, 3).acceleratedRecovery(1000), 712, 1e-9);
    EXPECT_NEAR(PresentValues(0, 6).acceleratedRecovery(1000), 1000, 1e-9);
    EXPECT_DOUBLE_EQ(PresentValues(0, 5).straightLine(1000, 10), 500);
    EXPECT_DOUBLE_EQ(PresentValues(0, 20).straightLine(1000, 10), 1000);
    EXPECT_EQ(PresentValues(0, 20).straightLine(1000, 0), 0);
}

TEST(RateOfReturn, IsFoundOnEitherSideOfTheGuess)
{
    for (const double rate : {-95.0, -3.27, 0.0, 10.0, 42.0, 9000.0})
        EXPECT_NEAR(internalRateOfReturn({-100, 0, 100 * std::pow(1 + rate / 100, 2)}).value(), rate, 1e-8);

    // -100 + 20 / 0.2 = 0, hence -80 %. At that rate the factor of the last year would be 5^999,
    // too large for a double, so the many zeros must not spoil the sum.
    std::vector<double> longLoss(1000, 0);
    longLoss[0] = -100;
    longLoss[1] = 20;
    EXPECT_NEAR(internalRateOfReturn(longLoss).value(), -80, 1e-8);
}

TEST(RateOfReturn, FlowsOfOneSignHaveNone)
{
    std::vector<double> earlyGain(1000, 0);
    earlyGain[0] = 5;
    for (const std::vector<double> &flows : {{-1, -2, -3}, {1, 2, 3}, {0, 0, 0}, earlyGain})
        EXPECT_FALSE(internalRateOfReturn(flows));
}
