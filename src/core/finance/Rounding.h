#pragma once

#include "FinanceResults.h"

// Figures that are rounded one by one need not add up to their rounded total. These do: the total is rounded as usual,
// and what it then lacks goes to the parts that came nearest to being rounded the other way.
void roundToAddUp(const std::vector<double *> &parts, double total, int decimals);

// The costs as they are shown and printed. The yearly tables and the metrics other than the savings stay as they are.
FinanceResults inWholeCents(FinanceResults);
