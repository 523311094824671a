#pragma once

#include "FinanceDocument.h"

// Returns how much electricity, fuel and water a system uses in a year, and the CO2 emissions that these cause.
AnnualAmounts annualAmounts(const SystemDetails &, const CO2Emissions &);
