#pragma once

class frmConductivity;

// The tabs of the conductivity window, in their order on the screen.
void addResultsTab(frmConductivity &window);
void addBoreTab(frmConductivity &window);
void addFlowTab(frmConductivity &window);
void addDiffusivityTab(frmConductivity &window);
void addInformationTab(frmConductivity &window);

inline constexpr int boreTab = 1;
