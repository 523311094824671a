#pragma once

#include "FinanceResults.h"

// Rounds the parts of a total so that they add up to the rounded total. Usual rounding doesn't always achieve this: 1.4
// and 1.4 become 1 and 1, but their total 2.8 becomes 3. Then the parts that are nearest to the next step are rounded
// the other way.
void roundToAddUp(const std::vector<double *> &parts, double total, int decimals);

// Returns the results with the costs rounded to cents, so that the costs in each table of the window and of the reports
// add up. The savings are calculated from the rounded totals. All other results aren't rounded. These include the costs
// of installing and replacing the equipment of one side, which no such table shows.
FinanceResults roundedToCents(FinanceResults);
