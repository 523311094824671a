#pragma once

#include "FinanceResults.h"

// Writes the yearly costs of the geothermal system and of the conventional systems to two CSV files, named
// after the present time. Both are written beside the program and to the user's documents. A file that can't
// be written is skipped silently.
void writeYearlyTables(const FinanceResults &);
