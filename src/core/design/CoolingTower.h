#pragma once

#include "HybridSystem.h"

#include "core/calc/Antifreeze.h"

// The cooling tower beside the ground loop. A calculation proposes the smallest condenser that takes its share of the
// load; the designer may then choose a larger one, another range or another flow. The other figures follow, and the
// condenser never falls below what is required.
struct CoolingTower {
    double coolingRange = 0;         // °F across it
    double condenserCapacity = 0;    // kBtu/h
    double coolingTowerFlowRate = 0; // gpm
    double coolingTowerHours = 0;    // a year

    // What it has to carry.
    struct Duty {
        modCalculations::HybridSystem required;
        double hybridPercent; // of the cooling load
        const FluidInputs &fluid;
    };
    void propose(const modCalculations::HybridSystem &required);
    void setCondenserCapacity(double kBtuPerHour, const Duty &);
    void setCoolingRange(double degrees, const Duty &);
    void setFlowRate(double gpm, const Duty &);
    void beginCoolingRange(double degrees, const Duty &); // the condenser stays

private:
    bool carries(double flow, const Duty &);
};

// What a design lets tower and boiler take over.
struct TowerAndBoiler : HybridShare {
    CoolingTower tower;

    // Follows a calculation with this share. A larger condenser that was chosen since the former one stays while it
    // carries the tower's share; for another share, or another kind of it, the smallest is proposed.
    void takeShare(const HybridShare &share, const modCalculations::HybridSystem &former,
                   const modCalculations::HybridSystem &required, const FluidInputs &fluid);
};
