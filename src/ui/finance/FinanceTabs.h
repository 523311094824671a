#pragma once

class frmFinance;

// These functions add the tabs of the finance window, in the order shown.
void addResultsTab(frmFinance &);
void addGeothermalTab(frmFinance &);
void addConventionalTab(frmFinance &);
void addUtilitiesTab(frmFinance &);
void addOtherCostsTab(frmFinance &);
void addIncentivesTab(frmFinance &);
