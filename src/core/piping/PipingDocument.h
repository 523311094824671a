#pragma once

#include "CirculationPumpInfo.h"
#include "ModuleBuilders.h"

#include "core/calc/Antifreeze.h"

// What Calculate finds by itself. Sizing the headers needs the purging flow to be found too.
enum class PurgeAutomation { None, Flow, FlowAndSize };

enum VelocityLimit : int { minimumVelocity, maximumVelocity };

inline constexpr int listedPipeSizeCount = 22; // Auto-Size knows the sizes up to 20 in.

// One piping design: all that its files hold.
struct PipingDocument {
    PipingDocument() { availablePipeSizes.fill(true); }

    PipingNetwork network;
    std::vector<CirculationPumpInfo> circPump;

    FluidInputs fluid;
    ByFlowCase<double> flowRate{30, 60, 90};             // gpm; each root gets all of it
    std::array<double, 2> purgingVelocityLimits{2, 100}; // ft/s, by VelocityLimit
    PurgeAutomation purgeAutomation = PurgeAutomation::None; // in no file

    ModulePresets presets = standardModulePresets;
    std::array<bool, listedPipeSizeCount> availablePipeSizes; // to Auto-Size

    double requiredCircuitLength = 0; // ft
    int requiredCircuitNumber = 0;
    int workingElementIndex = 0;      // the place of the element that the property window showed at the last save
    FlowCase flowCase = peakLoadFlow; // the one shown, and the duty of the pumps

    bool operator==(const PipingDocument &) const = default;
};
