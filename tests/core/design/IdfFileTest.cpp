#include "core/base/LineFile.h"
#include "core/design/borehole/IdfFile.h"
#include "support/Results.h"
#include "support/ProgramFolder.h"

#include <gtest/gtest.h>

TEST(IdfFile, DescribesTheFieldInMetricUnits)
{
    const ProgramFolder folder;
    BoreholeDocument document;
    EXPECT_FALSE(IDFout(document)); // nothing was calculated

    document.numberOfBoreholes = 24;
    changeResults(document, [](auto &results) {
        results.systemFlowRate = {30, 20};
        results.gFunctionBoreLength = 300;
        results.gFunctionTable.rows[40] = {5, 27.25};
    });
    ASSERT_TRUE(IDFout(document));
    const QStringList lines = readLines(folder.path("GFunct5.idf"));
    ASSERT_EQ(lines.size(), 4 + 16 + 2 * 41);
    EXPECT_EQ(lines[0], "GroundHeatExchanger:Vertical,");
    const auto value = [&](int line) { return QString(lines[line]).remove(',').toDouble(); };
    const std::vector<double> expected{0.001892706, 24, 91.44, 0.0635, 2.249955, 2.789936e6, 16.66667, 0.001892706,
                                       1.730735, 0.389415, 0.033401, 0.0376238, 0.00303530, 10, 0.000694444, 41};
    for (int i = 0; i < int(expected.size()); ++i)
        EXPECT_NEAR(value(4 + i), expected[i], expected[i] * 1e-5) << i;
    EXPECT_EQ(lines.last(), "27.25;");
}
