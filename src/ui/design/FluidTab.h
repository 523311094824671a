#pragma once

#include "core/base/Units.h"

class DesignWindow;

struct FluidTabOptions {
    Sides<double> inletTemp{90, 40};               // °F, replaces an entry outside of 0 to 212 °F
    Text solutionTitle = Text::SolutionProperties;
    Sides<double> *minimumFlow = nullptr;          // gpm in one circuit; null: the tab has no boxes for it
    bool shortInResidential = true;                // hides specific heat and density in Residential mode
};

// Adds the tab with the fluid's temperatures, flow and properties. The command panel repeats the temperatures.
void addFluidTab(DesignWindow &window, const FluidTabOptions &options = {});
