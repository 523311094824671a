#pragma once

#include "ui/base/Rows.h"

class frmHZDesign;

// The sections of the command panel that repeat rows of the Configuration tab.
struct HorizontalPanels {
    Rows method, field, area;
};

// These functions add the parts that only the horizontal window has.
HorizontalPanels addHorizontalPanels(frmHZDesign &window);
void addGroundTab(frmHZDesign &window);
void addPipingTab(frmHZDesign &window);
void addArrangementTab(frmHZDesign &window, HorizontalPanels panels);
void addPipeConfiguration(frmHZDesign &window, PageColumn *column); // for the pipes in a trench
void addSlab(frmHZDesign &window, PageColumn *column, Rows &panel); // for the depth, pipes and layers of a slab
