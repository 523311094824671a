#pragma once

class frmSWDesign;

// The parts of the surface-water window that no other design has.
void addSurfaceWaterPanels(frmSWDesign &window);
void addHeaderSoilTab(frmSWDesign &window);
void addPipingTab(frmSWDesign &window);
void addWaterTab(frmSWDesign &window);
