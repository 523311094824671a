#include "CoolingTower.h"

using namespace modCalculations;

static double hoursOf(const CoolingTower::Duty &duty, double condenserCapacity)
{
    return coolingTowerHours(duty.required.annualLoadTonHours[cooling], duty.hybridPercent, condenserCapacity);
}

void CoolingTower::setCapacityAndFitFlowAndHours(double kBtuPerHour, const Duty &duty)
{
    condenserCapacity = kBtuPerHour;
    coolingTowerFlowRate = modCalculations::coolingTowerFlowRate(kBtuPerHour, coolingRange, duty.fluid.fluidDensity,
                                                                 duty.fluid.specificHeat);
    coolingTowerHours = hoursOf(duty, kBtuPerHour);
}

void CoolingTower::setRangeAndFitTower(double degrees, const Duty &duty)
{
    coolingRange = degrees;
    const double presentFlow = coolingTowerFlowRate;
    if (fitCondenserToFlow(presentFlow, duty))
        return;
    // With a smaller cooling range, the present flow may carry too little heat. In this case, the tower gets the
    // smallest condenser that is sufficient, and the flow that this condenser needs.
    setCapacityAndFitFlowAndHours(duty.required.leastCondenserCapacity, duty);
    const bool canFlowBeCalculated = degrees != 0 && duty.fluid.fluidDensity != 0 && duty.fluid.specificHeat != 0;
    if (!canFlowBeCalculated)
        coolingTowerFlowRate = presentFlow;
}

void CoolingTower::setFirstCoolingRange(double degrees, const Duty &duty)
{
    coolingRange = degrees;
    setCapacityAndFitFlowAndHours(std::max(condenserCapacity, duty.required.leastCondenserCapacity), duty);
}

void CoolingTower::setFlowRate(double gpm, const Duty &duty)
{
    if (fitCondenserToFlow(gpm, duty))
        coolingTowerFlowRate = gpm;
}

// Sets the condenser's capacity to the load that this flow can carry, but at least to the required load. Also updates
// the operating hours. Returns false if the flow is too small, or if no tower is needed.
bool CoolingTower::fitCondenserToFlow(double flow, const Duty &duty)
{
    const double required = duty.required.leastCondenserCapacity,
                 capacity = modCalculations::condenserCapacity(flow, coolingRange, duty.fluid.fluidDensity,
                                                               duty.fluid.specificHeat);
    const bool enough = required != 0 && capacity >= required;
    condenserCapacity = enough ? capacity : required;
    coolingTowerHours = hoursOf(duty, condenserCapacity);
    return enough;
}

void TowerAndBoiler::applyShareKeepingChosenCapacity(const HybridShare &share, const HybridSystem &before,
                                                     const HybridSystem &required, const FluidInputs &fluid)
{
    const double percent = share.hybridPercent[cooling], capacity = tower.condenserCapacity;
    const bool isSameShare = percent == hybridPercent[cooling] && share.peakOnly[cooling] == peakOnly[cooling];
    const bool isChosenByDesigner = capacity > before.leastCondenserCapacity;
    const bool isSufficient = capacity >= required.leastCondenserCapacity;
    const bool staysAsChosen = percent != 0 && isSameShare && isChosenByDesigner && isSufficient;

    hybridPercent = share.hybridPercent;
    peakOnly = share.peakOnly;
    tower.setCapacityAndFitFlowAndHours(staysAsChosen ? capacity : required.leastCondenserCapacity,
                                        {required, percent, fluid});
}
