/*
 * Checks the drawing script made from a list of bores, which has to be the same text under each
 * system language. Coordinates come in feet and the bore's diameter in inches; both are converted
 * to the drawing's unit.
 */
#include "core/layout/GridScript.h"

#include <QLocale>
#include <gtest/gtest.h>

TEST(GridScript, DrawsACircleForEachBoreInTheChosenUnit)
{
    // The diameter of 6 in gives a radius of 3 in, that is 0.25 ft, 0.0762 m or 7.62 cm. The
    // radius has four decimals, coordinates have two.
    const std::pair<DrawingUnit, const char *> cases[] = {
        {DrawingUnit::Feet, "_circle\r\n_non 0.00,0.00\r\n0.2500\r\n_circle\r\n_non -10.00,2345678.12\r\n0.2500\r\n"},
        {DrawingUnit::Inches,
         "_circle\r\n_non 0.00,0.00\r\n3.0000\r\n_circle\r\n_non -120.00,28148137.44\r\n3.0000\r\n"},
        {DrawingUnit::Meters, "_circle\r\n_non 0.00,0.00\r\n0.0762\r\n_circle\r\n_non -3.05,714962.69\r\n0.0762\r\n"},
        {DrawingUnit::Centimeters,
         "_circle\r\n_non 0.00,0.00\r\n7.6200\r\n_circle\r\n_non -304.80,71496269.10\r\n7.6200\r\n"},
    };
    QLocale::setDefault(QLocale::German); // the script must have "." all the same
    for (const auto &[unit, script] : cases)
        EXPECT_EQ(drawingScriptOfGrid({{0, 0}, {-10, 2345678.12}}, 6, unit), script);
    // The default locale belongs to the whole process, so it must not stay German for the tests
    // that follow.
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
    EXPECT_EQ(drawingScriptOfGrid({}, 6, DrawingUnit::Feet), "");
}
