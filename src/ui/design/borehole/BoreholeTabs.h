#pragma once

#include "ui/base/Rows.h"

class frmBHDesign;

// The sections of the command panel in which the tabs repeat some of their rows.
struct BoreholePanels {
    Rows method, grid;
};

// The parts of the borehole window that no other design has.
BoreholePanels addBoreholePanels(frmBHDesign &window); // design mode, time graph, comparison
void addHybridControls(frmBHDesign &window);           // tower and boiler
void addSoilTab(frmBHDesign &window);
void addUTubeTab(frmBHDesign &window);
void addPatternTab(frmBHDesign &window, BoreholePanels panels);
void addSoilLayers(frmBHDesign &window, PageColumn *column);
