#pragma once

#include "core/calc/GroundResponse.h"
#include "core/design/HybridShare.h"

#include <QString>
#include <vector>

// One month or hour of a simulation. Heat is per foot of bore and positive when taken out of the ground.
struct TimeStep {
    int timeCountIn = 0;                                               // from 1
    double Qin = 0;                                                    // Btu/(h·ft)
    double PowerIn = 0;                                                // kWh
    double TBoreIn = 0, TfIn = 0, ExWTIn = 0, EWTIn = 0, MinEWTIn = 0, MaxEWTIn = 0; // °F
    bool operator==(const TimeStep &) const = default;
};

// An extreme entering temperature and the step it belongs to.
struct Extreme {
    double temperature = 32; // °F
    int step = 0;
    bool operator==(const Extreme &) const = default;
};

// Everything that Calculate makes of a borehole design. A run replaces it whole.
struct BoreholeResults : modCalculations::HybridSystem {
    double minCondenserCapacity = 0;                            // kBtu/h, what the tower's share requires
    Sides<double> peakLoad{}, peakDemand{}, totalCapacity{};    // kBtu/h, kW, kBtu/h
    Sides<int> peakBlock{};
    Sides<double> loadFactor{}, pumpCOP{}, systemCOP{}, seasonalCOP{};
    modCalculations::Pulses groundResistance{};                 // h·ft·°F/Btu
    Sides<double> systemFlowRate{};                             // gpm
    Sides<double> temperaturePenalty{};                         // °F
    Sides<double> totalLength{};                                // ft, all bores together
    int heatCoolIndex = 0;                                      // the side that governs the length

    // Simulations only. Of the extremes, (0) is the highest and (1) the lowest.
    std::vector<TimeStep> timeSteps;
    bool hourly = false;                                        // the steps are hours, else months
    Sides<Extreme> inletAvgMaxMin{}, inletPkMaxMin{};
    Sides<double> outletAvgMaxMin{32, 32}, outletPkMaxMin{32, 32}; // °F, beside these extremes
    Sides<double> peakPower{};                                  // kW at the extreme entering temperature
    Sides<double> annualEnergy{};                               // kWh a year

    int numberOfTimeSteps() const { return int(timeSteps.size()); }
};

// The main results of the latest run in one design mode, kept for the comparison. 0 means none.
struct SavedResults {
    Sides<double> savedInletTemp{}, savedOutletTemp{}, savedSoilTempChange{}; // °F
    Sides<double> savedTotalCapacity{}, savedPeakLoad{}, savedPeakDemand{};   // kBtu/h, kBtu/h, kW
    Sides<double> savedPumpCOP{}, savedSystemCOP{};
    Sides<double> savedEnergyUsed{};                                          // kWh a year
    Sides<double> savedFlowRate{}, savedTotalLength{}, savedBoreLength{};     // gpm, ft, ft
    QString savedPredictionTime = "0.0";                                      // years, as typed
    int savedNumOfBoreholes = 0;
    bool savedFixedLengthMode = false; // the length was computed for given temperatures
    bool operator==(const SavedResults &) const = default;
};
