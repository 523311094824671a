#pragma once

#include "ui/base/Rows.h"

class frmSWDesign;

// The parts of the surface-water window that no other design has.
Rows addSurfaceWaterPanels(frmSWDesign &window); // gives the section in which the Piping tab repeats its circuits
void addHeaderSoilTab(frmSWDesign &window);
void addPipingTab(frmSWDesign &window, Rows panel);
void addWaterTab(frmSWDesign &window);
