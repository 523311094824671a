#pragma once

class PageColumn;
class frmBHDesign;

// The parts of the borehole window that no other design has.
void addBoreholePanels(frmBHDesign &window);
void addCalculationControls(frmBHDesign &window); // design mode, time graph, comparison, tower and boiler
void addSoilTab(frmBHDesign &window);
void addUTubeTab(frmBHDesign &window);
void addPatternTab(frmBHDesign &window);
void addSoilLayers(frmBHDesign &window, PageColumn *column);

// The field is given, or the fluid temperatures are.
void setFixedLength(frmBHDesign &window, bool on);
