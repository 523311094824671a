/*
 * Hands one loads document to a school design, shows an untouched office in it, then returns to
 * the school. The window must swap the school's conditions for the office's 67/70 and 3, and get
 * 75/68 and 2.5 back.
 */
#include "core/design/LoadsTransfer.h"

#include <gtest/gtest.h>

TEST(LoadsTransfer, LeavesEachDesignTheConditionsOfItsOwnLoads)
{
    DesignDocument school, office;
    LoadsDocument loads;
    loads.ZoneList.resize(2);
    loads.inletLoadAirTemp = {75, 68};
    loads.inletTemp = {85, 36};
    loads.flowRate = 2.5;
    loads.modified = true;
    copyZonesToDesign(loads, school);
    copyZonesToWindow(office, loads);
    EXPECT_EQ(loads.inletLoadAirTemp, (Sides<double>{67, 70}));
    EXPECT_EQ(loads.flowRate, 3);
    EXPECT_FALSE(loads.modified);
    copyZonesToWindow(school, loads);
    EXPECT_EQ(loads.inletLoadAirTemp, (Sides<double>{75, 68}));
    EXPECT_EQ(loads.inletTemp, (Sides<double>{85, 36}));
    EXPECT_EQ(loads.flowRate, 2.5);
    EXPECT_EQ(loads.ZoneList.size(), 2u);
    EXPECT_TRUE(loads.modified);
}
