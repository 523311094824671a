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

// The results that only simulations have. Each simulation first resets them all. In pairs of extremes, (0) is the
// highest and (1) the lowest.
struct SimulationResults {
    QList<TimeStep> timeSteps;                  // the temperatures are those at the beginning of each step
    TimeStep afterwards;                        // the temperatures at the end of the last step
    bool hourly = false;                        // true if the steps are hours, false if they are months
    // The extreme temperatures of the fluid under the average loads (Avg) and under the peak loads (Pk).
    Sides<Extreme> inletAvgMaxMin{}, inletPkMaxMin{};
    Sides<double> outletAvgMaxMin{32, 32}, outletPkMaxMin{32, 32}; // °F
    Sides<bool> inletOutOfRange{};              // whether an extreme lies outside the range of the heat pump's ratings
    Sides<double> peakPower{};                  // the largest power of the heat pump in all steps, kW
    Sides<double> timeStepPumpCOP{};            // COP of the heat pump at the extreme inlet temperature
    Sides<double> annualEnergy{};               // electricity that the heat pump uses in a year, kWh
    // The sum of the loads in all steps, in kBtu, without the share of cooling tower and boiler.
    Sides<double> simulatedLoad{};

    int numberOfTimeSteps() const { return int(timeSteps.size()); }
};

// The results of a borehole design. Each calculation replaces them as a whole.
struct BoreholeResults : SizingResults, SimulationResults {
    Sides<double> totalLength{}; // ft, all bores together
    modGFunction::GFunctionTable gFunctionTable;
    // The total length in ft that the field needs according to the g-function. It has a value only if the field was
    // sized with line sources and came out much too short. 0 means that the calculation with the g-function finds no
    // length.
    std::optional<double> lengthByGFunction;
};

// The main results of the latest calculation in one design mode. They are kept to compare the modes.
struct SavedResults {
    Sides<double> savedInletTemp{}, savedOutletTemp{}, savedSoilTempChange{}; // °F
    Sides<double> savedTotalCapacity{}, savedPeakLoad{}, savedPeakDemand{};   // kBtu/h, kBtu/h, kW
    Sides<double> savedPumpCOP{}, savedSystemCOP{};
    Sides<double> savedEnergyUsed{};                                          // kWh in a year
    // The flow in gpm that the loads need, and the flow that the heat pumps need at their full capacity.
    Sides<double> savedFlowRate{}, savedEquipFlowRate{};
    Sides<double> savedTotalLength{}, savedBoreLength{};                      // ft
    Sides<bool> withoutTemperatures{true, true};                              // whether no temperatures were found
    double savedPredictionTime = 0;                                           // years
    int savedNumOfBoreholes = 0;
    bool operator==(const SavedResults &) const = default;
};
