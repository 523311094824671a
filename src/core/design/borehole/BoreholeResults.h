#pragma once

#include "core/calc/GFunction.h"
#include "core/design/SizingResults.h"
#include "core/design/TimeStep.h"

#include <QString>
#include <optional>
#include <vector>

// An extreme inlet temperature and the number of the time step in which it occurs.
struct Extreme {
    double temperature = 32; // °F
    int step = 0;
    bool operator==(const Extreme &) const = default;
};

// The results of a borehole design. Each calculation replaces them as a whole.
struct BoreholeResults : SizingResults {
    Sides<double> totalLength{};    // ft, all bores together
    modGFunction::GFunctionTable gFunctionTable;
    // The total length in ft that the field needs according to the g-function. It is only set if line sources were used
    // and gave a much shorter length. 0 means that the g-function finds no length.
    std::optional<double> lengthByGFunction;

    // Only simulations set the following values. In pairs of extremes, (0) is the highest and (1) the lowest.
    QList<TimeStep> timeSteps;                  // each has the temperatures at its beginning
    TimeStep afterwards;                        // has the temperatures at the end of the last step
    bool hourly = false;                        // whether the steps are hours or months
    Sides<Extreme> inletAvgMaxMin{}, inletPkMaxMin{};
    Sides<double> outletAvgMaxMin{32, 32}, outletPkMaxMin{32, 32}; // °F; not always in the same steps as for the inlet
    Sides<bool> inletOutOfRange{};              // the extremes lie outside the heat pump's ratings
    Sides<double> peakPower{};                  // kW, maximum of all steps
    Sides<double> timeStepPumpCOP{};            // at the extreme inlet temperature
    Sides<double> annualEnergy{};               // kWh a year
    Sides<double> simulatedLoad{};              // kBtu, sum of the building's loads in all steps

    int numberOfTimeSteps() const { return int(timeSteps.size()); }
};

// The main results of the latest calculation in one design mode. They are kept to compare the modes.
struct SavedResults {
    Sides<double> savedInletTemp{}, savedOutletTemp{}, savedSoilTempChange{}; // °F
    Sides<double> savedTotalCapacity{}, savedPeakLoad{}, savedPeakDemand{};   // kBtu/h, kBtu/h, kW
    Sides<double> savedPumpCOP{}, savedSystemCOP{};
    Sides<double> savedEnergyUsed{};                                          // kWh a year
    Sides<double> savedFlowRate{}, savedEquipFlowRate{};                      // gpm: for the loads, for the heat pumps
    Sides<double> savedTotalLength{}, savedBoreLength{};                      // ft
    Sides<bool> withoutTemperatures{true, true};                              // true if not calculated or failed
    double savedPredictionTime = 0;                                           // years
    int savedNumOfBoreholes = 0;
    bool operator==(const SavedResults &) const = default;
};
