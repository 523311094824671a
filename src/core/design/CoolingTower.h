#pragma once

#include "HybridSystem.h"

#include "core/calc/Antifreeze.h"

// The cooling tower that can take a share of the cooling load off the ground loop. A calculation proposes the smallest
// condenser for this share. The designer can then choose a larger condenser, another cooling range or another flow, and
// the other values are adapted. The condenser never gets smaller than required.
struct CoolingTower {
    double coolingRange = 0;         // °F by which the tower cools the water
    double condenserCapacity = 0;    // kBtu/h
    double coolingTowerFlowRate = 0; // gpm
    double coolingTowerHours = 0;    // hours in a year for which the tower runs

    // What the tower must do: the capacity that it needs at least, and its share of the load.
    struct Duty {
        modCalculations::HybridSystem required;
        double hybridPercent; // percent of the cooling load that the tower takes
        const FluidInputs &fluid;
    };
    // The capacity should be at least that of Duty::required. It isn't checked here, but in the window, which rounds
    // this limit to a whole number.
    void setCapacityAndFitFlowAndHours(double kBtuPerHour, const Duty &);
    void setRangeAndFitTower(double degrees, const Duty &);
    void setFlowRate(double gpm, const Duty &);
    // Call this in place of setRangeAndFitTower if the former range was smaller than allowed, as in a
    // new design. Keeps the condenser's capacity and adapts the flow, while setRangeAndFitTower keeps
    // the flow and adapts the capacity.
    void setFirstCoolingRange(double degrees, const Duty &);

private:
    bool fitCondenserToFlow(double flow, const Duty &);
};

// The shares of cooling tower and boiler in a design, and the values of the tower.
struct TowerAndBoiler : HybridShare {
    CoolingTower tower;

    // Call this after a calculation. Stores the shares of the load that tower and boiler had in the calculation, and
    // adapts the tower to the results. Normally the tower gets the smallest condenser that is sufficient. A larger
    // condenser that the designer chose is kept if it is still sufficient and the tower's share hasn't changed.
    // `before` has the results before the calculation, `required` the new ones.
    void applyShareKeepingChosenCapacity(const HybridShare &share, const modCalculations::HybridSystem &before,
                                         const modCalculations::HybridSystem &required, const FluidInputs &fluid);
};
