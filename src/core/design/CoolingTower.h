#pragma once

#include "HybridSystem.h"

#include "core/calc/Antifreeze.h"

// The cooling tower that can take a share of the cooling load off the ground loop. A calculation proposes the smallest
// condenser for this share. The designer can then choose a larger condenser, another cooling range or another flow, and
// the other values are adapted. The condenser never gets smaller than required.
struct CoolingTower {
    double coolingRange = 0;         // °F, by which the tower cools the water
    double condenserCapacity = 0;    // kBtu/h
    double coolingTowerFlowRate = 0; // gpm
    double coolingTowerHours = 0;    // of operation a year

    // The load that the tower must carry.
    struct Duty {
        modCalculations::HybridSystem required;
        double hybridPercent; // percent of the cooling load that the tower takes
        const FluidInputs &fluid;
    };
    void proposeSmallest(const modCalculations::HybridSystem &required);
    void setCondenserCapacity(double kBtuPerHour, const Duty &);
    void setCoolingRange(double degrees, const Duty &);
    void setFlowRate(double gpm, const Duty &);
    // Sets the first valid cooling range. This keeps the condenser's capacity, while setCoolingRange keeps the flow.
    void setFirstCoolingRange(double degrees, const Duty &);

private:
    bool fitCondenserToFlow(double flow, const Duty &);
};

// The shares of cooling tower and boiler in a design, and the values of the tower.
struct TowerAndBoiler : HybridShare {
    CoolingTower tower;

    // Stores the share that a calculation used, and adapts the tower to the calculation's results. A condenser that the
    // designer chose larger than required is kept if it is still large enough. If the tower's share has changed, the
    // smallest condenser is proposed again. `former` is the system before the calculation, `required` the one after it.
    void applyShare(const HybridShare &share, const modCalculations::HybridSystem &former,
                    const modCalculations::HybridSystem &required, const FluidInputs &fluid);
};
