#pragma once

#include "ui/base/Rows.h"

class frmBHDesign;

// The sections of the command panel in which the tabs repeat some of their rows.
struct BoreholePanels {
    Rows method, grid;
};

// These functions add the tabs and sections that only the borehole window has.
// Adds the sections of the command panel. Those for the design mode and for Calculate are repeated on the Results tab.
BoreholePanels addBoreholePanels(frmBHDesign &window);
// Adds the section for cooling tower and boiler. It also has the choice of the g-function.
void addTowerBoilerAndGFunction(frmBHDesign &window);
void addSoilTab(frmBHDesign &window);
void addUTubeTab(frmBHDesign &window);
void addPatternTab(frmBHDesign &window, BoreholePanels panels);
void addSoilLayers(frmBHDesign &window, PageColumn *column);
