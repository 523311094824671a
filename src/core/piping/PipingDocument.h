#pragma once

#include "CirculationPumpInfo.h"
#include "ModuleBuilders.h"

#include "core/calc/Antifreeze.h"

// What Calculate chooses automatically: nothing, the purging flow, or the purging flow and the pipe sizes of headers.
// Each value includes the ones before it.
enum class PurgeAutomation { None, Flow, FlowAndSize };

enum VelocityLimit : int { minimumVelocity, maximumVelocity };

// The number of sizes among which Auto-Size can choose. These are the first ones in the list of pipe sizes, up to 20
// in.
inline constexpr int listedPipeSizeCount = 22;

// A piping design with everything that its files store.
struct PipingDocument {
    PipingDocument() { availablePipeSizes.fill(true); }

    PipingNetwork network;
    std::vector<CirculationPumpInfo> circPump;

    FluidInputs fluid;
    // The flow in gpm that enters the piping. If the network has several trees, each of them gets this whole flow.
    ByFlowCase<double> flowRate{30, 60, 90};
    std::array<double, 2> purgingVelocityLimits{2, 100}; // minimum and maximum in ft/s; index: VelocityLimit
    PurgeAutomation purgeAutomation = PurgeAutomation::None; // not saved in files

    ModulePresets presets = standardModulePresets;
    std::array<bool, listedPipeSizeCount> availablePipeSizes; // whether Auto-Size may choose each of these sizes

    double requiredCircuitLength = 0; // ft
    int requiredCircuitNumber = 0;
    // The index of the element that the property window showed when the project was last saved.
    int workingElementIndex = 0;
    FlowCase flowCase = peakLoadFlow; // the flow case whose results are shown in the window and for the pumps

    bool operator==(const PipingDocument &) const = default;
};
