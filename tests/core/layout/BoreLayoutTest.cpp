/*
 * Checks how layout options become bore coordinates, how the new points join a list, and when a
 * whole layout is refused. The first test goes through a helper that starts from an empty list and
 * turns the result into text, so its table shows the order as well as the places. The other tests
 * pass lists that already hold points, because clashes with these, the limit on their number and
 * the units decide there.
 */
#include "core/layout/BoreLayout.h"

#include "core/base/RuntimeError.h"

#include <gtest/gtest.h>

static LayoutOptions options(BoreLayout layout, int columns, int rows,
                             std::array<bool, 4> sides = {true, true, true, true})
{
    LayoutOptions options;
    options.layout = layout;
    options.count = {columns, rows};
    options.sides = sides;
    return options;
}

// A refusal gives "repeated", which keeps it apart from a layout that is accepted but has no
// points, whose text is empty.
static QString built(const LayoutOptions &options)
{
    std::vector<GridPoint> points;
    if (!addLayoutIfPlacesAreFree(points, options, Units::English))
        return "repeated";
    QStringList text;
    for (const GridPoint &point : points) {
        EXPECT_EQ(point.ID, text.size() + 1);
        text.append(QString("%1,%2").arg(std::round(point.x)).arg(std::round(point.y)));
    }
    return text.join(' ');
}

TEST(BoreLayout, PutsPointsInTheirOrder)
{
    constexpr auto grid = BoreLayout::RectangularGrid, hollow = BoreLayout::HollowSquare, circle = BoreLayout::Circle;
    LayoutOptions shifted = options(grid, 3, 2);
    shifted.offset = {5, 5};
    shifted.distance = {15, 10};
    LayoutOptions round = options(circle, 4, 1);
    round.distance = {10, 0};
    // For a circle the first distance is the radius and the second the start angle in degrees.
    // Angle 0 begins at 0,10 and goes on clockwise, so 90 begins at 10,0.
    LayoutOptions turned = round;
    turned.distance[1] = 90;
    LayoutOptions pitchless = options(grid, 2, 1);
    pitchless.distance = {0, 10};
    // The four flags stand for the sides at the largest y, at x = 0, at the largest x and at y =
    // 0, in this order. With a single column the second and third flag choose the same bores,
    // hence "repeated" for 1 by 3.
    const struct {
        LayoutOptions options;
        const char *points;
    } cases[]{
        {shifted, "5,5 20,5 35,5 5,15 20,15 35,15"},
        {options(hollow, 3, 3), "0,0 15,0 30,0 0,15 30,15 0,30 15,30 30,30"},
        {options(hollow, 3, 3, {false, true, false, true}), "0,0 15,0 30,0 0,15 0,30"},
        {options(hollow, 3, 2, {true, false, false, false}), "0,15 15,15 30,15"},
        {options(hollow, 3, 2, {false, false, false, true}), "0,0 15,0 30,0"},
        {options(hollow, 3, 1), "0,0 15,0 30,0"},
        {options(hollow, 3, 1, {false, true, true, false}), "0,0 30,0"},
        {options(hollow, 3, 1, {false, true, true, true}), "0,0 15,0 30,0"},
        {options(hollow, 2, 2, {false, true, false, false}), "0,0 0,15"},
        {options(hollow, 1, 3, {false, true, true, false}), "repeated"},
        {options(hollow, 3, 3, {false, false, false, false}), ""},
        {round, "0,10 10,0 0,-10 -10,0"},
        {turned, "10,0 0,-10 -10,0 0,10"},
        {pitchless, "repeated"},
    };
    for (const auto &[options, points] : cases)
        EXPECT_EQ(built(options).replace("-0,", "0,").replace(",-0", ",0"), points);
}

TEST(BoreLayout, ARepeatedPointOrTooManyChangeNothing)
{
    std::vector<GridPoint> points{{15, 15, 3, 1}, {15, 15, 3, 2}}; // typed by the user, so they may be equal
    EXPECT_FALSE(addLayoutIfPlacesAreFree(points, options(BoreLayout::RectangularGrid, 2, 2), Units::English));
    EXPECT_EQ(points.size(), 2u);
    LayoutOptions aside = options(BoreLayout::RectangularGrid, 181, 181);
    // Half a foot aside, none of the 32761 new points meets 15,15. With the two old ones the list
    // has 32763, so another such layout has to exceed the limit.
    aside.offset = {0.5, 0};
    EXPECT_TRUE(addLayoutIfPlacesAreFree(points, aside, Units::English));
    EXPECT_EQ(points.back().ID, 2 + 181 * 181);
    aside.offset = {0, 0.5};
    EXPECT_THROW(addLayoutIfPlacesAreFree(points, aside, Units::English), RuntimeError);
    EXPECT_THROW(addLayoutIfPlacesAreFree(points, options(BoreLayout::RectangularGrid, 32767, 32767), Units::English),
                 RuntimeError);
    EXPECT_EQ(points.size(), 2u + 181 * 181);
}

TEST(BoreLayout, TwoPointsThatTheFileWritesAlikeAreOne)
{
    LayoutOptions beside = options(BoreLayout::RectangularGrid, 1, 1);
    beside.offset = {10.012, 0}; // rounded to 10.01 ft or 3.05 m
    for (const auto &[units, fits] : {std::pair(Units::English, true), {Units::Metric, false}}) {
        // This bore at 10 ft is 3.048 m and also becomes 3.05, so the two differ in feet but not
        // in metres.
        std::vector<GridPoint> points{{10, 0}};
        EXPECT_EQ(addLayoutIfPlacesAreFree(points, beside, units), fits);
    }
}
