#pragma once

#include "ZoneLoads.h"

// Calculates the annual loads, the cooling tower and the boiler, and the flow and outlet temperatures of the loop.
// Units are kBtu/h, gpm, °F, lb/ft³ and Btu/(lb·°F).
namespace modCalculations {

double flowCapacity(double fluidDensity, double specificHeat); // Btu/h that a flow of one gpm carries for each °F

struct HybridSystem {
    Sides<double> annualLoadTonHours{};
    double annualGroundLoad = 0;       // yearly mean; positive if heating takes more heat out than cooling puts in
    double leastCondenserCapacity = 0; // the capacity that the cooling tower needs
    double coolingTowerHours = 0;      // of operation a year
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

// Each function calculates one value of a cooling tower from the others, and returns 0 instead of dividing by 0.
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
