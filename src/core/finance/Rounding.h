#pragma once

#include "FinanceResults.h"

// Rounds the parts of a total so that they add up to the rounded total. If usual rounding doesn't achieve this, the
// parts that were nearest to being rounded the other way are changed by one step.
void roundToAddUp(const std::vector<double *> &parts, double total, int decimals);

// Returns the results with all costs rounded to cents, so that the costs shown add up. The yearly tables stay
// unrounded, and so do all metrics except the savings.
FinanceResults roundedToCents(FinanceResults);
