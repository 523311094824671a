#pragma once

#include "ui/base/Rows.h"

class frmHZDesign;

// The sections of the command panel in which the Configuration tab repeats some of its rows.
struct HorizontalPanels {
    Rows method, field, area;
};

// These functions add the tabs and sections that only the horizontal window has.
HorizontalPanels addHorizontalPanels(frmHZDesign &window);
void addGroundTab(frmHZDesign &window);
void addPipingTab(frmHZDesign &window);
void addArrangementTab(frmHZDesign &window, HorizontalPanels panels);
// Adds the section that says how the pipes lie in a trench.
void addPipeConfiguration(frmHZDesign &window, PageColumn *column);
// Adds the section for the depth, the pipes and the layers of an energy slab: a concrete floor with pipes below it. The
// command panel beside the tabs repeats the first rows.
void addSlab(frmHZDesign &window, PageColumn *column, Rows &commandPanel);
