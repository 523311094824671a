#pragma once

#include "FinanceDocument.h"

// A year of full-load hours: electricity, fuel, make-up water and the CO2 they stand for.
AnnualAmounts annualAmounts(const SystemDetails &, const CO2Emissions &);
