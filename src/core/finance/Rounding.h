#pragma once

#include "FinanceResults.h"

// Rounds the parts of a total so that they add up to the rounded total. Usual rounding doesn't always achieve this: 1.4
// and 1.4 become 1 and 1, but their total 2.8 becomes 3. Then the parts that are nearest to the next step are rounded
// the other way.
void roundToAddUp(const std::vector<double *> &parts, double total, int decimals);

// Returns the results with all costs rounded to cents, so that the costs in a table add up. The savings are calculated
// from the rounded totals. The yearly tables and all other results aren't rounded.
FinanceResults roundedToCents(FinanceResults);
