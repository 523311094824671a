#pragma once

#include "ui/base/Rows.h"

class frmSWDesign;

// Adds the sections of the command panel. Returns the section in which the Piping tab repeats some of its rows.
Rows addPanelsAndReturnPipeLayout(frmSWDesign &window);
// These functions add the tabs that only the surface-water window has.
void addHeaderSoilTab(frmSWDesign &window);
void addPipingTab(frmSWDesign &window, Rows panel);
void addWaterTab(frmSWDesign &window);
