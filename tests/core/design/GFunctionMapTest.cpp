#include "core/design/borehole/GFunctionMap.h"

#include <gtest/gtest.h>

TEST(GFunctionMap, ShowsTheFieldInTheMiddleAndItsBoresAsPeaks)
{
    BoreholeDocument document;
    document.patternRows = {3, 3};
    document.numberOfBoreholes = 9;
    const auto z = [](const GFunctionMap &map, int across, int down) { // cells from the middle; 100 span the field
        return map.z[size_t(down + 67) * map.size + across + 67];
    };
    const GFunctionMap pattern = gFunctionMap(document);
    EXPECT_EQ(z(pattern, 0, 0), 1);
    EXPECT_GT(z(pattern, 50, 0), z(pattern, 44, 0)); // a bore at the edge
    EXPECT_GT(z(pattern, 50, 0), z(pattern, 56, 0));
    EXPECT_GT(z(pattern, 50, 0), z(pattern, 50, 50)); // and one in the corner
    EXPECT_FLOAT_EQ(z(pattern, -50, -50), z(pattern, 50, 50));
    EXPECT_GT(z(pattern, 66, 66), 0);
    document.patternRows = {12, 12};
    EXPECT_GT(z(gFunctionMap(document), 5, 5), z(gFunctionMap(document), 50, 50)); // ground between bores and a bore
    document.patternRows = {3, 3};

    // The same bores from a grid file that lies far from its origin.
    document.useExternalGridFile = true;
    for (int i = 0; i < 9; ++i)
        document.grid.points.push_back({1600.0 + i % 3 * 20, -260.0 + i / 3 * 20});
    const GFunctionMap file = gFunctionMap(document);
    for (size_t i = 0; i < file.z.size(); ++i)
        ASSERT_NEAR(file.z[i], pattern.z[i], 1e-4) << i;
}
