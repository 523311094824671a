#include "bench/PlainGFunction.h"

#include "core/base/RuntimeError.h"
#include "core/calc/GFunction.h"

#include <gtest/gtest.h>
#include <random>

using namespace modGFunction;
using Coordinates = std::vector<std::array<double, 2>>;

static void expectPlain(const BoreField &field, const Coordinates &bores, double boreLength, double boreDiameter)
{
    const GFunctionTable table = CalculateGFunction(field, boreLength, boreDiameter);
    const auto plain
        = PlainGFunction::table(bores, boreLength * roughMetresPerFoot, boreDiameter / 2 * roughMetresPerFoot);
    for (size_t row = 0; row < plain.size(); ++row) {
        EXPECT_DOUBLE_EQ(table.rows[row].logTime, -15 + 0.5 * double(row));
        EXPECT_NEAR(table.rows[row].g, plain[row], 1e-9 * std::abs(plain[row]))
            << bores.size() << " bores, row " << row;
    }
}

// Bore lengths of 60 and 90 ft put neighbours 20 and 30 ft away exactly on the limit at t = ts.
TEST(GFunction, ofAPatternIsThatOfItsPairs)
{
    for (const auto &[across, down] : {std::pair{1, 1}, {2, 1}, {1, 7}, {5, 4}, {12, 12}}) {
        Coordinates bores;
        for (int i = 0; i < across * down; ++i)
            bores.push_back({i % across * 20 * roughMetresPerFoot, i / across * 20 * roughMetresPerFoot});
        const BoreField field(across, down, 20);
        EXPECT_EQ(field.numberOfBoreholes(), across * down);
        for (const double boreLength : {60.0, 90.0, 311.0, 4000.0})
            expectPlain(field, bores, boreLength, 0.5);
    }
}

TEST(GFunction, ofScatteredBoresIsThatOfTheirPairs)
{
    std::mt19937 generator(7);
    std::uniform_real_distribution<double> place(0, 60);
    Coordinates bores{{10, 10}, {10, 10}, {10.03, 10}}; // the first two at one place
    while (bores.size() < 150)
        bores.push_back({place(generator), place(generator)});
    const BoreField field(bores);
    for (const double boreLength : {35.0, 200.0, 201.0, 900.0})
        expectPlain(field, bores, boreLength, 0.5);
}

TEST(GFunction, countsANeighbourOnlyOnceItIsFelt)
{
    const GFunctionTable one = CalculateGFunction(BoreField(1, 1, 20), 60, 0.5);
    const GFunctionTable two = CalculateGFunction(BoreField(2, 1, 20), 60, 0.5);
    EXPECT_NEAR(one.rows[30].g, 4.463381, 1e-6);
    EXPECT_EQ(two.rows[30].g, one.rows[30].g); // t = ts is just the limit
    EXPECT_NEAR(two.rows[31].g - one.rows[31].g, 0.539617, 1e-6);
    EXPECT_NEAR(SelfResponse(0.25, 60, 0), 4.463381, 1e-6);
    EXPECT_NEAR(PairResponse(20, 60, 0.5), 0.539617, 1e-6);
    EXPECT_EQ(PairResponse(20, 60, -15), 0);
}

// The exact finite line source gives 12.3 and 12.6.
TEST(GFunction, ofShortBoresSettles)
{
    constexpr double boreLength = 60, diffusivity = 0.9; // ft, ft²/day
    const GFunctionTable table = CalculateGFunction(BoreField(10, 10, 20), boreLength, 5 / 12.0);
    const auto after = [&](double years) {
        return table.at(std::log(9 * diffusivity * years * 365 / (boreLength * boreLength)));
    };
    EXPECT_NEAR(after(25), 11.7, 0.05);
    EXPECT_NEAR(after(50), 12.4, 0.05);
    EXPECT_NEAR(PairResponse(100 * boreLength, boreLength, 12), 0, 1e-4); // the surface takes it all
}

TEST(GFunction, refusesWhatHasNoAnswer)
{
    EXPECT_EQ(CalculateGFunction(BoreField(3, 3, 20), 0, 0.5), GFunctionTable{});
    EXPECT_THROW(CalculateGFunction(BoreField(3, 3, 20), 300, 0), RuntimeError);
    EXPECT_THROW(BoreField({{0, 0}, {1e300, 0}}), RuntimeError);
}
