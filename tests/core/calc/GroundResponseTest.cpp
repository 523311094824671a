/*
 * Checks the steps from heat pulses to ground resistances, and the ground temperature at a depth.
 * CalculateTimePulses gives the pulse times, FourierNumber makes them dimensionless, and GFactor
 * gives the response from which the resistances follow. The tests also fix what happens at zero
 * input and at the seams of the fits.
 */
#include "core/base/RuntimeError.h"
#include "core/calc/GroundResponse.h"

#include <gtest/gtest.h>

using namespace modCalculations;

// The publications are named in GroundResponse.cpp. Each curve has two fits, which don't quite meet at 10 and 0.5.
TEST(GroundResponse, followsThePublishedFits)
{
    // 10 itself belongs to the upper fit; just below it, the lower one gives 0.26773 instead of
    // 0.258908.
    const std::pair<double, double> gFactors[] = {
        {-5, 0.13}, {0, 0.13}, {0.1, 0}, {1, 0.126780}, {10, 0.258908}, {100, 0.437162}, {10 - 1e-9, 0.26773}};
    for (const auto &[fourier, g] : gFactors)
        EXPECT_NEAR(GFactor(fourier), g, 1e-5 / 2) << fourier;

    // The values are half of the usual E1(x²): for 0.5, E1(0.25) / 2 = 0.522141. Here the seam
    // itself belongs to the lower fit.
    const std::pair<double, double> integrals[] = {
        {-1, 0}, {0, 0}, {0.5, 0.522141}, {0.5 + 1e-9, 0.523457}, {1, 0.109692}};
    for (const auto &[x, integral] : integrals)
        EXPECT_NEAR(ExponentialIntegral(x), integral, 1e-6) << x;
    EXPECT_GT(ExponentialIntegral(26.6), 0);
    EXPECT_THROW(ExponentialIntegral(26.7), RuntimeError);

    EXPECT_EQ(RaiseToPower(2, 10), 1024);
    // A diameter of zero gives a large finite number, not infinity. Otherwise it is 4 * 0.75 * 100
    // / 0.5² = 1200.
    EXPECT_EQ(FourierNumber(0.75, 100, 0), 1e9);
    EXPECT_DOUBLE_EQ(FourierNumber(0.75, 100, 0.5), 1200);
}

TEST(GroundResponse, stretchesThePeakWhenOneSideHasItAtNight)
{
    const struct {
        Sides<int> peakBlock;
        double peak;
    } rows[] = {{{1, 0}, 4 / 24.0}, {{1, 3}, 0.5}, {{3, 0}, 0.5}};
    for (const auto &[peakBlock, peak] : rows) {
        const Pulses times = CalculateTimePulses(peakBlock, 10);
        // In days: ten years of 365 days, a month of 30, and the peak.
        EXPECT_DOUBLE_EQ(times[0], 3680 + peak);
        EXPECT_DOUBLE_EQ(times[1], 30 + peak);
        EXPECT_DOUBLE_EQ(times[2], peak);
    }
    const Pulses resistances = CalculateGroundResistances({1, 0}, 0.5, 10, 0.75, 1.3); // Fourier numbers: 44162, 362, 2
    // The difference of two G factors over the conductivity: (0.9087 - 0.5368) / 1.3 = 0.286. The
    // last one is the factor of the peak alone, over 1.3.
    EXPECT_NEAR(resistances[0], 0.28607, 1e-5);
    EXPECT_NEAR(resistances[1], 0.28273, 1e-5);
    EXPECT_NEAR(resistances[2], 0.13016, 1e-5);
    EXPECT_EQ(CalculateGroundResistances({1, 0}, 0.5, 0, 0.75, 1.3)[0], 0);
    EXPECT_EQ(CalculateGroundResistances({1, 0}, 0.5, 10, 0.75, 0), Pulses{});
}

TEST(GroundResponse, dampsAndDelaysTheYearlyWaveWithDepth)
{
    // Day 35 is the coldest at the surface: 62 - 20 = 42. At a depth of 5, the wave shrinks to
    // 0.549 of its height, and so does the offset: 4 adds 2.198. Without diffusivity, the mean of
    // 62 remains.
    const struct {
        double depth, offset, diffusivity;
        Sides<double> days;
        Sides<double> expected;
    } rows[] = {{0, 0, 0.6, {35, 35}, {42, 42}},
                {5, 0, 0.6, {215, 35}, {70.80163, 52.92347}},
                {5, 0, 0, {215, 35}, {62, 62}},
                {0, 4, 0.6, {35, 35}, {46, 46}},
                {5, 4, 0.6, {215, 35}, {72.99939, 55.12123}}, // a warmer surface raises both temperatures
                {0, 0, 0.6, {-1, 35}, {-99, 42}}};
    for (const auto &row : rows) {
        // A side with a negative day must be left alone, which the -99 makes visible.
        Sides<double> temperatures{-99, -99};
        CalculateGroundTemperatureAtDepth(temperatures, row.depth, {62, 20, row.offset, row.diffusivity, row.days});
        for (int side : {cooling, heating})
            EXPECT_NEAR(temperatures[side], row.expected[side], 1e-5)
                << row.depth << ' ' << row.offset << ' ' << side;
    }
}
