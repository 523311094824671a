#include "core/design/CoolingTower.h"

#include <gtest/gtest.h>

TEST(CoolingTower, FiguresFollowEachOtherAndCarryTheRequiredLoad)
{
    const FluidInputs water;
    const CoolingTower::Duty duty{{.annualLoadTonHours = {10000, 0}, .leastCondenserCapacity = 120}, 25, water};
    CoolingTower tower{.coolingRange = 10};

    tower.setCondenserCapacity(120, duty);
    EXPECT_EQ(tower.coolingTowerHours, 250);
    EXPECT_NEAR(tower.coolingTowerFlowRate, 23.9725, 1e-4);

    tower.setFlowRate(30, duty);
    EXPECT_NEAR(tower.condenserCapacity, 150.172, 1e-3);
    tower.setFlowRate(20, duty); // too little
    EXPECT_EQ(tower.coolingTowerFlowRate, 30);
    EXPECT_EQ(tower.condenserCapacity, 120);

    tower.setCoolingRange(5, duty);
    EXPECT_EQ(tower.condenserCapacity, 120);
    EXPECT_NEAR(tower.coolingTowerFlowRate, 47.945, 1e-3);

    tower.setCoolingRange(8, {{.annualLoadTonHours = {10000, 0}}, 0, water}); // without a share of the load
    EXPECT_EQ(tower.condenserCapacity, 0);
    EXPECT_EQ(tower.coolingTowerHours, 0);
    EXPECT_EQ(tower.coolingTowerFlowRate, 0);
}
