/*
 * Turns the zones' loads and the heat pumps' efficiency into the figures for the ground, the
 * cooling tower, the boiler and the loop's flow. Annual loads are summed first, because the yearly
 * ground load is derived from them. The functions keep no state, and heat taken from the ground or
 * the fluid counts as positive throughout, so cooling gets the sign -1.
 */
#include "HybridSystem.h"

#include "core/base/Arithmetic.h"

#include <algorithm>

using namespace modCalculations;

static constexpr double kBtuPerTonHour = 12;

double modCalculations::heatCapacityPerGpm(double fluidDensity, double specificHeat)
{
    // Water with 62.4 lb/ft³ and 1 Btu/(lb·°F) gives about 500 Btu/h.
    return specificHeat * 0.1337 * 60 * fluidDensity; // 0.1337 ft³ per gallon, 60 minutes per hour
}

Sides<double> modCalculations::annualLoadTonHours(const std::vector<Sides<double>> &zoneLoadTonHours)
{
    Sides<double> sum{};
    for (const Sides<double> &zone : zoneLoadTonHours) {
        for (int side : {cooling, heating})
            sum[side] += zone[side];
    }
    return sum;
}

// In cooling, the ground also takes up the power of the compressors. In heating, this power reduces the heat that is
// taken from the ground.
double modCalculations::annualGroundLoad(const Sides<double> &annualLoadTonHours, const Sides<double> &pumpCOP,
                                         const HybridShare &share)
{
    double load = 0;
    for (int side : {cooling, heating}) {
        const double sign = side == cooling ? -1 : 1, cop = pumpCOP[side];
        // A COP of 4 gives 1.25 in cooling and 0.75 in heating. Cooling needs a COP here too, not
        // an EER. With a COP of 0 the load passes to the ground unchanged, and a heating COP below
        // 1 is held at 0 so that heating can't add heat.
        const double groundShare = cop == 0 ? 1 : std::max((cop - sign) / cop, 0.0);
        const double kBtu =
            sign * groundShare * annualLoadTonHours[side] * share.energyShareOnLoop(side) * kBtuPerTonHour;
        load += kBtu / hoursPerYear;
    }
    return load;
}

HybridSystem modCalculations::CalculateHybridSystem(const std::vector<Sides<double>> &zoneLoadTonHours,
                                                    const HybridInputs &in)
{
    HybridSystem result;
    result.annualLoadTonHours = annualLoadTonHours(zoneLoadTonHours);
    result.annualGroundLoad = annualGroundLoad(result.annualLoadTonHours, in.pumpCOP, in.share);

    const Sides<double> &percent = in.share.hybridPercent;
    // The reduced peak is what stays on the loop, so 200 kBtu/h reduced to 150 leaves 50 for the
    // tower. Without a percentage the capacity stays 0.
    if (percent[cooling] != 0)
        result.leastCondenserCapacity = in.unreducedPeakLoad[cooling] - in.peakLoad[cooling];
    if (percent[heating] != 0)
        result.boilerCapacity = in.unreducedPeakLoad[heating] - in.peakLoad[heating];
    return result;
}

double modCalculations::coolingTowerFlowRate(double condenserCapacity, double coolingRange, double fluidDensity,
                                             double specificHeat)
{
    return quotientOrZero(1000 * condenserCapacity, coolingRange * heatCapacityPerGpm(fluidDensity, specificHeat));
}

double modCalculations::condenserCapacity(double coolingTowerFlowRate, double coolingRange, double fluidDensity,
                                          double specificHeat)
{
    return coolingTowerFlowRate * coolingRange * heatCapacityPerGpm(fluidDensity, specificHeat) / 1000;
}

double modCalculations::coolingTowerHours(double annualCoolingTonHours, double hybridPercent, double condenserCapacity)
{
    // The share is a percentage: 100,000 ton-hours at 30 % are 360,000 kBtu, which a condenser of
    // 300 kBtu/h handles in 1200 hours.
    return quotientOrZero(kBtuPerTonHour * annualCoolingTonHours * hybridPercent / 100, condenserCapacity);
}

LoopFlow modCalculations::CalculateFlowAndOutletTemperatures(const Sides<double> &unreducedPeakLoad, double flowPerTon,
                                                             const Sides<double> &inletTemp,
                                                             const Sides<double> &peakDemand, double fluidDensity,
                                                             double specificHeat)
{
    LoopFlow result;
    for (int side : {cooling, heating}) {
        const double load = unreducedPeakLoad[side], sign = side == cooling ? -1 : 1;
        // The unreduced load counts, because the heat pumps carry all of it whatever tower and
        // boiler take off the ground. At 3 gpm per ton, 120 kBtu/h needs 30 gpm.
        result.systemFlowRate[side] = flowPerTon * load / 12; // a ton is 12 kBtu/h
        // The heat in Btu/h that the heat pumps take from the fluid. It is negative in cooling.
        const double heat = 1000 * (sign * load - BtuPerWh * peakDemand[side]);
        // Subtracting the negative heat of cooling makes the outlet warmer than the inlet. A side
        // without load has no flow, and its outlet equals its inlet.
        result.outletTemp[side] = inletTemp[side] -
            quotientOrZero(heat, result.systemFlowRate[side] * heatCapacityPerGpm(fluidDensity, specificHeat));
    }
    return result;
}
