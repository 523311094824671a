#include "CoolingTower.h"

using namespace modCalculations;

void CoolingTower::setCondenserCapacity(double kBtuPerHour)
{
    system.condenserCapacity = kBtuPerHour;
    system.coolingTowerFlowRate
        = coolingTowerFlowRate(kBtuPerHour, coolingRange, fluid.fluidDensity, fluid.specificHeat);
    system.coolingTowerHours = coolingTowerHours(system.annualLoadTonHours[cooling], hybridPercent, kBtuPerHour);
}

void CoolingTower::setCoolingRange(double degrees)
{
    coolingRange = degrees;
    const double flow = system.coolingTowerFlowRate;
    if (!carries(flow)) { // a smaller range takes a larger flow
        setCondenserCapacity(minCondenserCapacity);
        if (degrees == 0 || fluid.fluidDensity == 0 || fluid.specificHeat == 0)
            system.coolingTowerFlowRate = flow;
    }
}

void CoolingTower::setFlowRate(double gpm)
{
    if (carries(gpm))
        system.coolingTowerFlowRate = gpm;
}

// Whether the flow carries the required capacity; the condenser then takes what it carries, else what is required.
bool CoolingTower::carries(double flow)
{
    const double capacity = condenserCapacity(flow, coolingRange, fluid.fluidDensity, fluid.specificHeat);
    const bool enough = minCondenserCapacity != 0 && capacity >= minCondenserCapacity;
    system.condenserCapacity = enough ? capacity : minCondenserCapacity;
    system.coolingTowerHours =
        coolingTowerHours(system.annualLoadTonHours[cooling], hybridPercent, system.condenserCapacity);
    return enough;
}
