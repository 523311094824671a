#pragma once

#include "ZoneLoads.h"

// Yearly heat of the ground, the cooling tower and boiler beside the loop, and the loop's flow and outlet temperatures.
// kBtu/h, gpm, °F, lb/ft³, Btu/(lb·°F).
namespace modCalculations {

double flowCapacity(double fluidDensity, double specificHeat); // Btu/h that a flow of one gpm carries for each °F

struct HybridSystem {
    Sides<double> annualLoadTonHours{};
    double annualGroundLoad = 0;       // yearly average, positive when heating takes out more than cooling puts in
    double leastCondenserCapacity = 0; // that the cooling tower needs
    double coolingTowerHours = 0;      // a year
    double coolingTowerFlowRate = 0;
    double boilerCapacity = 0;
};

Sides<double> annualLoadTonHours(const std::vector<Sides<double>> &zoneLoadTonHours);
double annualGroundLoad(const Sides<double> &annualLoadTonHours, const Sides<double> &pumpCOP, const HybridShare &);

struct HybridInputs {
    Sides<double> peakLoad, unreducedPeakLoad, pumpCOP;
    HybridShare share;
    double coolingRange, fluidDensity, specificHeat;
};
HybridSystem CalculateHybridSystem(const std::vector<Sides<double>> &zoneLoadTonHours, const HybridInputs &);

// How flow, range, capacity and hours of a cooling tower hang together; 0 where a divisor is 0.
double coolingTowerFlowRate(double condenserCapacity, double coolingRange, double fluidDensity, double specificHeat);
double condenserCapacity(double coolingTowerFlowRate, double coolingRange, double fluidDensity, double specificHeat);
double coolingTowerHours(double annualCoolingTonHours, double hybridPercent, double condenserCapacity);

struct LoopFlow {
    Sides<double> systemFlowRate{}, outletTemp{};
};
LoopFlow CalculateFlowAndOutletTemperatures(const Sides<double> &unreducedPeakLoad, double flowRate /* gpm per ton */,
                                            const Sides<double> &inletTemp, const Sides<double> &peakDemand,
                                            double fluidDensity, double specificHeat);

}
