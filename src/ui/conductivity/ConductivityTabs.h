#pragma once

class frmConductivity;

// These functions add the tabs of the conductivity window, in the order shown.
void addResultsTab(frmConductivity &window);
void addBoreTab(frmConductivity &window);
void addFlowTab(frmConductivity &window);
void addDiffusivityTab(frmConductivity &window);
void addInformationTab(frmConductivity &window);

inline constexpr int boreTab = 1;
