#include "core/base/LineFile.h"
#include "core/design/borehole/IdfFile.h"
#include "support/Results.h"

#include <gtest/gtest.h>

TEST(IdfFile, DescribesTheFieldInMetricUnits)
{
    BoreholeDocument document;
    document.patternRows = {6, 4};
    document.numberOfBoreholes = 24;
    document.boreholeResistance = 0.14 / 0.5777892; // typed
    changeResults(document, [](auto &results) { // as read from a file, without a g-function
        results.systemFlowRate = {30, 20};
        results.totalLength = {7200, 0};
    });
    const auto linesOf = [](const BoreholeDocument &design) {
        QStringList lines = decodeText(encodeIdf(design)).split("\r\n", Qt::SkipEmptyParts);
        EXPECT_TRUE(lines.takeAt(2).startsWith("! The design counts with a borehole resistance of 0.14 m-K/W"));
        return lines;
    };
    const auto value = [](const QString &line) { return QString(line).remove(',').toDouble(); };
    const QStringList lines = linesOf(document);
    ASSERT_EQ(lines.size(), 4 + 16 + 2 * 41);
    EXPECT_EQ(lines[0], "GroundHeatExchanger:Vertical,");
    const std::vector<double> expected{0.001892706, 24, 91.44, 0.0635, 2.249955, 2.789936e6, 16.66667, 0.001892706,
                                       1.730735, 0.389415, 0.033401, 0.0376238, 0.00303530, 10, 0.000694444, 41};
    for (int i = 0; i < int(expected.size()); ++i)
        EXPECT_NEAR(value(lines[4 + i]), expected[i], expected[i] * 1e-5) << i;
    EXPECT_GT(QString(lines.last()).remove(';').toDouble(), 20); // after 10 years, the 24 bores warm each other

    document.hybridPercent[cooling] = 50; // the tower takes half of the cooling load
    EXPECT_NEAR(value(linesOf(document)[4]), 20 * 0.0000630902, 1e-8);

    document.energyPileMode = true;
    document.pileGroutConductivity = 0.5;
    document.pipePlacement = alongOuterWall;
    const QStringList pile = linesOf(document);
    EXPECT_NEAR(value(pile[12]), 0.865368, 1e-5);
    EXPECT_NEAR(value(pile[15]), 0.18 - 2 * 0.033401, 1e-5); // in the hollow of a 300 mm pile
    for (int row = 0; row < 40; ++row)
        EXPECT_GE(value(pile[4 + 16 + 2 * row + 1]), 0) << row; // negative values would mean that heat cools the ground
}
