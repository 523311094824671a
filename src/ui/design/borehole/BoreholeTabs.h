#pragma once

#include "ui/base/Rows.h"

class frmBHDesign;

// The sections of the command panel in which the tabs repeat some of their rows.
struct BoreholePanels {
    Rows method, grid;
};

// These functions add the tabs and sections that only the borehole window has.
BoreholePanels addBoreholePanels(frmBHDesign &window); // adds the sections of the command panel
void addHybridControls(frmBHDesign &window);           // adds the section for cooling tower and boiler
void addSoilTab(frmBHDesign &window);
void addUTubeTab(frmBHDesign &window);
void addPatternTab(frmBHDesign &window, BoreholePanels panels);
void addSoilLayers(frmBHDesign &window, PageColumn *column);
