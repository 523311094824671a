/*
 * Checks how a cooling tower's capacity, flow rate and hours are fitted to each other and to the
 * load it must carry. The first test takes one tower through a chain of setters, so each step
 * starts from the figures the step before left. The second builds a new design for each row and
 * changes the share or the load of a tower whose capacity is already set.
 */
#include "core/design/CoolingTower.h"

#include <gtest/gtest.h>

TEST(CoolingTower, FiguresFollowEachOtherAndCarryTheRequiredLoad)
{
    const FluidInputs water;
    const CoolingTower::Duty duty{{.annualLoadTonHours = {10000, 0}, .leastCondenserCapacity = 120}, 25, water};
    CoolingTower tower{.coolingRange = 10};

    // A quarter of 10000 ton-hours, carried at 120 thousand Btu/h or 10 tons, takes 250 hours. The
    // flow is 120 / 5.005728 = 23.9725 at a range of 10.
    tower.setCapacityAndFitFlowAndHours(120, duty);
    EXPECT_EQ(tower.coolingTowerHours, 250);
    EXPECT_NEAR(tower.coolingTowerFlowRate, 23.9725, 1e-4);

    tower.setFlowRate(30, duty);
    EXPECT_NEAR(tower.condenserCapacity, 150.172, 1e-3);
    // A flow of 20 would carry 20 * 5.005728, about 100.1, so the capacity ends at the required
    // 120 instead.
    tower.setFlowRate(20, duty); // too small for the required load
    EXPECT_EQ(tower.coolingTowerFlowRate, 30);
    EXPECT_EQ(tower.condenserCapacity, 120);

    // Half the range needs twice the flow for the same capacity.
    tower.setRangeAndFitCapacityFlowAndHours(5, duty);
    EXPECT_EQ(tower.condenserCapacity, 120);
    EXPECT_NEAR(tower.coolingTowerFlowRate, 47.945, 1e-3);

    tower.setRangeAndFitCapacityFlowAndHours(
        8, {{.annualLoadTonHours = {10000, 0}}, 0, water}); // the tower takes no share of the load
    EXPECT_EQ(tower.condenserCapacity, 0);
    EXPECT_EQ(tower.coolingTowerHours, 0);
    EXPECT_EQ(tower.coolingTowerFlowRate, 0);
}

TEST(CoolingTower, ThatWasChosenStaysWhileItCarriesItsShare)
{
    const FluidInputs water;
    const auto required = [](double capacity) {
        return modCalculations::HybridSystem{.annualLoadTonHours = {10000, 0}, .leastCondenserCapacity = capacity};
    };
    const struct {
        const char *what;
        double chosen, percent, required, condenser, hours;
    } rows[]{{"another share of the boiler", 150, 25, 120, 150, 200},
             {"a load that it still carries", 150, 25, 150, 150, 200},
             {"too much for it", 150, 25, 160, 160, 187.5},
             {"a smaller load after nothing was chosen", 120, 25, 100, 100, 300},
             {"another share of the tower", 150, 20, 96, 96, 250},
             {"no share any more", 150, 0, 0, 0, 0}};
    for (const auto &row : rows) {
        TowerAndBoiler design;
        design.hybridPercent = {25, 0};
        design.tower = {.coolingRange = 10, .condenserCapacity = row.chosen};
        // The former requirement is 120 in each row. A capacity equal to it counts as not chosen
        // and follows the new requirement, while 150 stays until the tower's share changes or more
        // is required.
        design.applyShareKeepingChosenCapacity({{row.percent, 30}}, required(120), required(row.required), water);
        EXPECT_EQ(design.hybridPercent, (Sides<double>{row.percent, 30})) << row.what;
        EXPECT_EQ(design.tower.condenserCapacity, row.condenser) << row.what;
        EXPECT_EQ(design.tower.coolingTowerHours, row.hours) << row.what;
        EXPECT_NEAR(design.tower.coolingTowerFlowRate, row.condenser / 5.005728, 1e-9) << row.what;
    }
}
