#include "core/design/borehole/GFunctionMap.h"

#include <gtest/gtest.h>

TEST(GFunctionMap, ShowsTheFieldInTheMiddleAndItsBoresAsPeaks)
{
    BoreholeDocument document;
    document.patternRows = {3, 3};
    document.numberOfBoreholes = 9;
    // Returns the value at this distance from the middle, in cells. The field is 100 cells wide.
    const auto z = [](const GFunctionMap &map, int across, int down) {
        return map.z[size_t(down + 67) * map.size + across + 67];
    };
    const GFunctionMap pattern = mapOfTemperatureChange(document);
    EXPECT_EQ(z(pattern, 0, 0), 1);
    EXPECT_GT(z(pattern, 50, 0), z(pattern, 44, 0)); // a bore at the edge, and the ground beside it
    EXPECT_GT(z(pattern, 50, 0), z(pattern, 56, 0));
    EXPECT_GT(z(pattern, 50, 0), z(pattern, 50, 50)); // a bore in a corner has fewer neighbours
    EXPECT_FLOAT_EQ(z(pattern, -50, -50), z(pattern, 50, 50));
    EXPECT_GT(z(pattern, 66, 66), 0);
    document.patternRows = {12, 12};
    // In a large field, the ground in the middle responds more strongly than a bore in the corner.
    EXPECT_GT(z(mapOfTemperatureChange(document), 5, 5), z(mapOfTemperatureChange(document), 50, 50));
    document.patternRows = {3, 3};

    // The same bores, but from a grid file in which they lie far from the origin.
    document.useExternalGridFile = true;
    for (int i = 0; i < 9; ++i)
        document.grid.points.push_back({1600.0 + i % 3 * 20, -260.0 + i / 3 * 20});
    const GFunctionMap file = mapOfTemperatureChange(document);
    for (size_t i = 0; i < file.z.size(); ++i)
        ASSERT_NEAR(file.z[i], pattern.z[i], 1e-4) << i;
}
