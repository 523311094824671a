/*
 * Checks the g-functions of bore fields against independent calculations. CalculateGFunction turns
 * a BoreField, a bore length and a diameter into a table of g by logarithmic time, and the table's
 * at function interpolates between the rows. Regular patterns and scattered bores are compared
 * with PlainGFunction, and the effect of neighbours with numbers integrated beforehand. The
 * remaining tests cover interpolation and impossible input.
 */
#include "bench/PlainGFunction.h"

#include "core/base/RuntimeError.h"
#include "core/calc/GFunction.h"

#include <gtest/gtest.h>
#include <random>

using namespace modGFunction;
using Coordinates = std::vector<std::array<double, 2>>;

// The coordinates are in metres, the length and diameter in feet. PlainGFunction takes metres
// throughout, and the radius instead of the diameter.
static void expectPlain(const BoreField &field, const Coordinates &bores, double boreLength, double boreDiameter)
{
    const GFunctionTable table = CalculateGFunction(field, boreLength, boreDiameter);
    const auto plain
        = PlainGFunction::table(bores, boreLength * roughMetresPerFoot, boreDiameter / 2 * roughMetresPerFoot);
    for (size_t row = 0; row < plain.size(); ++row) {
        EXPECT_DOUBLE_EQ(table.rows[row].logTime, -15 + 0.5 * double(row));
        // The tolerance is relative, as g differs greatly between early and late rows.
        EXPECT_NEAR(table.rows[row].g, plain[row], 1e-6 * std::abs(plain[row]))
            << bores.size() << " bores, row " << row;
    }
}

TEST(GFunction, ofAPatternIsThatOfItsPairs)
{
    for (const auto &[across, down] : {std::pair{1, 1}, {2, 1}, {1, 7}, {5, 4}, {12, 12}}) {
        Coordinates bores;
        // Counts along the rows of the pattern: with 5 across, bore 7 is in column 2 of row 1, at
        // 40 ft and 20 ft.
        for (int i = 0; i < across * down; ++i)
            bores.push_back({i % across * 20 * roughMetresPerFoot, i / across * 20 * roughMetresPerFoot});
        const BoreField field(across, down, 20);
        EXPECT_EQ(field.numberOfBoreholes(), across * down);
        for (const double boreLength : {60.0, 311.0, 4000.0})
            expectPlain(field, bores, boreLength, 0.5);
    }
}

TEST(GFunction, ofScatteredBoresIsThatOfTheirPairs)
{
    // A fixed seed, so that a failure can be repeated.
    std::mt19937 generator(7);
    std::uniform_real_distribution<double> place(0, 60);
    // The third is 3 cm away, less than the bore radius of about 7.6 cm, so distances of zero and
    // below the radius are both covered.
    Coordinates bores{{10, 10}, {10, 10}, {10.03, 10}}; // the first two are at the same place
    while (bores.size() < 40)
        bores.push_back({place(generator), place(generator)});
    const BoreField field(bores);
    for (const double boreLength : {35.0, 200.0})
        expectPlain(field, bores, boreLength, 0.5);
}

// The expected values are the effect of the neighbouring bores alone. They were calculated in another way: by
// integrating point sources, and their mirror images above the surface, over both bores of each pair.
TEST(GFunction, ofNeighboursIsThatOfLineSourcesOfFiniteLength)
{
    const struct {
        int rows;
        double boreLength;       // ft
        std::array<double, 5> g; // at ln(t/ts) of -4, -2, 0, 2 and 4
    } fields[] = {{4, 300, {0.97974, 6.670622, 14.83681, 18.191506, 18.566503}},
                  {10, 300, {1.259828, 11.764167, 42.368525, 61.640707, 64.05987}},
                  {10, 60, {0, 0.096726, 2.216369, 6.502091, 7.97153}}};
    for (const auto &[rows, boreLength, expected] : fields) {
        const GFunctionTable field = CalculateGFunction(BoreField(rows, rows, 20), boreLength, 0.5);
        const GFunctionTable bore = CalculateGFunction(BoreField(1, 1, 20), boreLength, 0.5);
        for (size_t i = 0; i < expected.size(); ++i) {
            const double logTime = -4 + 2 * double(i);
            // Subtracting the single bore leaves the effect of the neighbours. The tolerance is
            // absolute because one expected value is 0.
            EXPECT_NEAR(field.at(logTime) - bore.at(logTime), expected[i], 1e-4) << rows << " rows, " << logTime;
        }
    }
}

TEST(GFunction, bendsBetweenItsRows)
{
    GFunctionTable table;
    for (size_t row = 0; row < table.rows.size(); ++row)
        table.rows[row] = {-15 + 0.5 * double(row), double(row * row)};
    // With g = row², halfway between rows 20 and 21 a straight line would give 420.5, but the
    // curve must give 420.25. In the first interval, 0.375 lies between the line's 0.5 and the
    // parabola's 0.25. Beyond either end, the outermost value holds; the time just below 5 checks
    // that the lookup doesn't read past the last row.
    const std::pair<double, double> lookups[] = {
        {-16, 0}, {-14.75, 0.375}, {-10, 100}, {-4.75, 20.5 * 20.5}, {std::nextafter(5, 0), 1600}, {6, 1600}};
    for (const auto &[logTime, g] : lookups)
        EXPECT_NEAR(table.at(logTime), g, 1e-9) << logTime;
}

TEST(GFunction, refusesWhatHasNoAnswer)
{
    // No length means no field yet and gives an empty table, whereas a diameter of zero is an
    // error.
    EXPECT_EQ(CalculateGFunction(BoreField(3, 3, 20), 0, 0.5), GFunctionTable{});
    EXPECT_THROW(CalculateGFunction(BoreField(3, 3, 20), 300, 0), RuntimeError);
    try {
        BoreField({{714962, 206929}, {714968, 206929}, {0, 0}, {714962, 206935}}); // (0, 0) is a forgotten point
        // Reached only if the constructor accepts the points; without it, the test would pass when
        // nothing is thrown.
        FAIL();
    } catch (const RuntimeError &error) {
        // The message counts points from one, so the third entry is point 3.
        EXPECT_TRUE(error.message().contains("point 3")) << error.what();
    }
}
