#pragma once

class frmFinance;

// The tabs of the finance window, in their order.
void addResultsTab(frmFinance &);
void addGeothermalTab(frmFinance &);
void addConventionalTab(frmFinance &);
void addUtilitiesTab(frmFinance &);
void addOtherCostsTab(frmFinance &);
void addIncentivesTab(frmFinance &);
