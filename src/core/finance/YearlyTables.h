#pragma once

#include "FinanceResults.h"

// Leaves the year-by-year costs of the geothermal system and of the conventional ones as two CSV files named after the
// present time, beside the program and among the user's documents. A file that can't be written is left out silently.
void writeYearlyTables(const FinanceResults &);
