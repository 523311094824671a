#pragma once

class frmPiping;

// Adds the Fluid tab: the flow rates of the three flow cases, the limits for the purging velocity, and the properties
// of the fluid.
void addFluidPage(frmPiping &window);
