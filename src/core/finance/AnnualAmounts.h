#pragma once

#include "FinanceDocument.h"

// Returns what a system uses in a year: electricity, fuel and water, and the CO2 emissions that they cause.
AnnualAmounts annualAmounts(const SystemDetails &, const CO2Emissions &);
