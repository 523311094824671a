#pragma once

#include "FinanceResults.h"

// Writes the yearly costs to two CSV files, for use in spreadsheet programs: one for the geothermal system and one for
// the conventional systems. Their names contain the present time. Both files are written to the program folder, and
// again to the user's documents. If a file can't be written, nothing is reported.
void tryToWriteYearlyCsvFiles(const FinanceResults &);
