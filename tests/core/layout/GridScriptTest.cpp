#include "core/layout/GridScript.h"

#include <QLocale>
#include <gtest/gtest.h>

TEST(GridScript, DrawsACircleForEachBoreInTheChosenUnit)
{
    const std::pair<DrawingUnit, const char *> cases[] = {
        {DrawingUnit::Feet, "circle\r\n0.00,0.00\r\n0.25\r\ncircle\r\n-10.00,3280.84\r\n0.25\r\n"},
        {DrawingUnit::Inches, "circle\r\n0.00,0.00\r\n3.00\r\ncircle\r\n-120.00,39370.08\r\n3.00\r\n"},
        {DrawingUnit::Meters, "circle\r\n0.00,0.00\r\n0.08\r\ncircle\r\n-3.05,1000.00\r\n0.08\r\n"},
        {DrawingUnit::Centimeters, "circle\r\n0.00,0.00\r\n7.62\r\ncircle\r\n-304.80,100000.00\r\n7.62\r\n"},
    };
    QLocale::setDefault(QLocale::German); // the drawing program knows "." alone
    for (const auto &[unit, script] : cases)
        EXPECT_EQ(gridScript({{0, 0}, {-3.048, 1000}}, 6, unit), script);
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
    EXPECT_EQ(gridScript({}, 6, DrawingUnit::Feet), "");
}
