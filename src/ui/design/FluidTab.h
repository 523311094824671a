#pragma once

#include "core/base/Units.h"

class DesignWindow;

struct FluidTabOptions {
    Sides<double> inletTemp{90, 40}; // the usual inlet temperatures in °F, which replace impossible entries
    Text solutionTitle = Text::SolutionProperties;
    // The minimum flow of one circuit in gpm. If this is null, the tab has no boxes for the minimum flow.
    Sides<double> *minimumFlow = nullptr;
    bool shortInResidential = true;  // hides specific heat and density in Residential mode
};

// Adds the tab for the fluid in the ground loop: its temperatures at the heat pumps, its flow and its properties.
void addFluidTab(DesignWindow &window, const FluidTabOptions &options = {});
