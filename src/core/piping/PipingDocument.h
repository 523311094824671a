#pragma once

#include "CirculationPumpInfo.h"
#include "ModuleBuilders.h"

#include "core/calc/Antifreeze.h"

// What Calculate finds by itself: nothing, the purging flow, or the purging flow and the sizes of the headers.
enum class PurgeAutomation { None, Flow, FlowAndSize };

enum VelocityLimit : int { minimumVelocity, maximumVelocity };

// Auto-Size chooses among the sizes up to 20 in., the first ones in the list of pipe sizes.
inline constexpr int listedPipeSizeCount = 22;

// A piping design with everything that its files store.
struct PipingDocument {
    PipingDocument() { availablePipeSizes.fill(true); }

    PipingNetwork network;
    std::vector<CirculationPumpInfo> circPump;

    FluidInputs fluid;
    ByFlowCase<double> flowRate{30, 60, 90};             // gpm; each root gets the full flow
    std::array<double, 2> purgingVelocityLimits{2, 100}; // ft/s, by VelocityLimit
    PurgeAutomation purgeAutomation = PurgeAutomation::None; // not saved

    ModulePresets presets = standardModulePresets;
    std::array<bool, listedPipeSizeCount> availablePipeSizes; // sizes that Auto-Size may choose

    double requiredCircuitLength = 0; // ft
    int requiredCircuitNumber = 0;
    // The index of the element that the property window showed when the project was last saved.
    int workingElementIndex = 0;
    FlowCase flowCase = peakLoadFlow; // the case that the window and the pumps show

    bool operator==(const PipingDocument &) const = default;
};
