#pragma once

#include "ui/base/Rows.h"

class frmSWDesign;

// These functions add the tabs and sections that only the surface-water window has. The first function returns the
// section of the command panel in which the Piping tab repeats some of its rows.
Rows addSurfaceWaterPanels(frmSWDesign &window);
void addHeaderSoilTab(frmSWDesign &window);
void addPipingTab(frmSWDesign &window, Rows panel);
void addWaterTab(frmSWDesign &window);
