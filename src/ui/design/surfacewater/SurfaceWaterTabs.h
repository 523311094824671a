#pragma once

#include "ui/base/Rows.h"

class frmSWDesign;

// Adds the sections of the command panel. Returns the section for the layout of the pipes, in which the Piping tab
// repeats some of its rows.
Rows fillCommandPanel(frmSWDesign &window);
// These functions add the tabs that only the surface-water window has.
void addHeaderSoilTab(frmSWDesign &window);
void addPipingTab(frmSWDesign &window, Rows pipeLayoutPanel);
void addWaterTab(frmSWDesign &window);
