#pragma once

class PageColumn;
class frmHZDesign;

// The parts of the horizontal window that no other design has.
void addHorizontalPanels(frmHZDesign &window);
void addGroundTab(frmHZDesign &window);
void addPipingTab(frmHZDesign &window);
void addArrangementTab(frmHZDesign &window);
void addSlab(frmHZDesign &window, PageColumn *column); // its depth, pipes and layers
