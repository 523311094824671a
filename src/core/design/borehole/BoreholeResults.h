#pragma once

#include "core/calc/GFunction.h"
#include "core/design/SizingResults.h"
#include "core/design/TimeStep.h"

#include <QString>
#include <optional>
#include <vector>

// An extreme entering temperature and the step it belongs to.
struct Extreme {
    double temperature = 32; // °F
    int step = 0;
    bool operator==(const Extreme &) const = default;
};

// Everything that Calculate makes of a borehole design. A run replaces it whole.
struct BoreholeResults : SizingResults {
    Sides<double> totalLength{};    // ft, all bores together
    modGFunction::GFunctionTable gFunctionTable;
    std::optional<double> gFunctionLength; // ft, where that needs far more than line sources; 0: it finds none

    // Simulations only. Of the extremes, (0) is the highest and (1) the lowest.
    QList<TimeStep> timeSteps;                  // each with the temperatures that it began with; copies share them
    TimeStep afterwards;                        // has those that the last one led to
    bool hourly = false;                        // the steps are hours, else months
    Sides<Extreme> inletAvgMaxMin{}, inletPkMaxMin{};
    Sides<double> outletAvgMaxMin{32, 32}, outletPkMaxMin{32, 32}; // °F, perhaps of other steps
    Sides<bool> inletOutOfRange{};              // the extremes leave the ratings of the heat pump
    Sides<double> peakPower{};                  // kW, the largest of any step
    Sides<double> timeStepPumpCOP{};            // at the extreme entering temperature
    Sides<double> annualEnergy{};               // kWh a year
    Sides<double> simulatedLoad{};              // kBtu that the building needed in all simulated hours

    int numberOfTimeSteps() const { return int(timeSteps.size()); }
};

// The main results of the latest run in one design mode, kept for the comparison.
struct SavedResults {
    Sides<double> savedInletTemp{}, savedOutletTemp{}, savedSoilTempChange{}; // °F
    Sides<double> savedTotalCapacity{}, savedPeakLoad{}, savedPeakDemand{};   // kBtu/h, kBtu/h, kW
    Sides<double> savedPumpCOP{}, savedSystemCOP{};
    Sides<double> savedEnergyUsed{};                                          // kWh a year
    Sides<double> savedFlowRate{}, savedEquipFlowRate{};                      // gpm, of the loads and of the heat pumps
    Sides<double> savedTotalLength{}, savedBoreLength{};                      // ft
    Sides<bool> withoutTemperatures{true, true};                              // not calculated, or failed
    double savedPredictionTime = 0;                                           // years
    int savedNumOfBoreholes = 0;
    bool operator==(const SavedResults &) const = default;
};
