#pragma once

#include "ZoneLoads.h"

// These functions calculate the annual loads, the size of cooling tower and boiler, the flow of the ground loop, and
// the temperatures at which the fluid leaves the heat pumps. Units are kBtu/h, gpm, °F, lb/ft³ and Btu/(lb·°F).
namespace modCalculations {

// Returns the heat in Btu/h that a flow of 1 gpm takes up when it gets 1 °F warmer.
double heatCapacityPerGpm(double fluidDensity, double specificHeat);

struct HybridSystem {
    Sides<double> annualLoadTonHours{};
    // The yearly mean of the heat that the loop takes from the ground, in kBtu/h. It is negative if cooling puts more
    // heat into the ground than heating takes out.
    double annualGroundLoad = 0;
    double leastCondenserCapacity = 0; // the smallest capacity with which the cooling tower can take its share
    double boilerCapacity = 0;
};

Sides<double> annualLoadTonHours(const std::vector<Sides<double>> &zoneLoadTonHours);
double annualGroundLoad(const Sides<double> &annualLoadTonHours, const Sides<double> &pumpCOP, const HybridShare &);

struct HybridInputs {
    Sides<double> peakLoad, unreducedPeakLoad, pumpCOP;
    HybridShare share;
};
HybridSystem CalculateHybridSystem(const std::vector<Sides<double>> &zoneLoadTonHours, const HybridInputs &);

// Each of these functions calculates one value of a cooling tower from the others. The result is 0 if a value that is
// needed as divisor is 0.
double coolingTowerFlowRate(double condenserCapacity, double coolingRange, double fluidDensity, double specificHeat);
double condenserCapacity(double coolingTowerFlowRate, double coolingRange, double fluidDensity, double specificHeat);
double coolingTowerHours(double annualCoolingTonHours, double hybridPercent, double condenserCapacity);

struct LoopFlow {
    Sides<double> systemFlowRate{}, outletTemp{};
};
LoopFlow CalculateFlowAndOutletTemperatures(const Sides<double> &unreducedPeakLoad, double flowPerTon /* gpm */,
                                            const Sides<double> &inletTemp, const Sides<double> &peakDemand,
                                            double fluidDensity, double specificHeat);

}
