#pragma once

class frmHZDesign;

// The parts of the horizontal window that no other design has.
void addHorizontalPanels(frmHZDesign &window);
void addGroundTab(frmHZDesign &window);
void addPipingTab(frmHZDesign &window);
void addArrangementTab(frmHZDesign &window);
