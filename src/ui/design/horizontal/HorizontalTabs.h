#pragma once

#include "ui/base/Rows.h"

class frmHZDesign;

// The sections of the command panel in which the Configuration tab repeats some of its rows.
struct HorizontalPanels {
    Rows method, field, area;
};

// The parts of the horizontal window that no other design has.
HorizontalPanels addHorizontalPanels(frmHZDesign &window);
void addGroundTab(frmHZDesign &window);
void addPipingTab(frmHZDesign &window);
void addArrangementTab(frmHZDesign &window, HorizontalPanels panels);
void addPipeConfiguration(frmHZDesign &window, PageColumn *column); // how the pipes lie in a trench
void addSlab(frmHZDesign &window, PageColumn *column, Rows &panel); // its depth, pipes and layers
