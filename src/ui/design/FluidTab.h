#pragma once

#include "core/base/Units.h"

class DesignWindow;

struct FluidTabOptions {
    Sides<double> inletTemp{90, 40};               // what replaces one outside 0 to 212 °F
    Text solutionTitle = Text::SolutionProperties;
    Sides<double> *minimumFlow = nullptr;          // of one circuit, gpm; without it the tab has no such boxes
    bool shortInResidential = true;                // without the solution's specific heat and density
};

// Adds the tab with the fluid's temperatures, flow and properties, which the window's panel partly repeats.
void addFluidTab(DesignWindow &window, const FluidTabOptions &options = {});
