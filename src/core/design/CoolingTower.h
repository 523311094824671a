#pragma once

#include "DesignDocument.h"
#include "HybridShare.h"

// The designer may choose a larger condenser, another range or another flow than a calculation proposed. The other
// figures follow, and the condenser never falls below what the share of the load requires.
struct CoolingTower {
    modCalculations::HybridSystem &system;
    double &coolingRange;
    double minCondenserCapacity, hybridPercent;
    const FluidInputs &fluid;

    void setCondenserCapacity(double kBtuPerHour);
    void setCoolingRange(double degrees);
    void setFlowRate(double gpm);

private:
    bool carries(double flow);
};
