#include "core/design/CoolingTower.h"

#include <gtest/gtest.h>

TEST(CoolingTower, FiguresFollowEachOtherAndCarryTheRequiredLoad)
{
    modCalculations::HybridSystem system;
    system.annualLoadTonHours = {10000, 0};
    double range = 10;
    const FluidInputs water;
    CoolingTower tower{system, range, 120, 25, water};

    tower.setCondenserCapacity(120);
    EXPECT_EQ(system.coolingTowerHours, 250);
    EXPECT_NEAR(system.coolingTowerFlowRate, 23.9725, 1e-4);

    tower.setFlowRate(30);
    EXPECT_NEAR(system.condenserCapacity, 150.172, 1e-3);
    tower.setFlowRate(20); // too little
    EXPECT_EQ(system.coolingTowerFlowRate, 30);
    EXPECT_EQ(system.condenserCapacity, 120);

    tower.setCoolingRange(5);
    EXPECT_EQ(system.condenserCapacity, 120);
    EXPECT_NEAR(system.coolingTowerFlowRate, 47.945, 1e-3);

    CoolingTower none{system, range, 0, 0, water};
    none.setCoolingRange(8);
    EXPECT_EQ(system.condenserCapacity, 0);
    EXPECT_EQ(system.coolingTowerHours, 0);
    EXPECT_EQ(system.coolingTowerFlowRate, 0);
}
