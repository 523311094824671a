#pragma once

#include "FinanceDocument.h"

// Calculates the costs of the geothermal system, which includes a hybrid component: cooling tower and boiler. Compares
// these costs with those of each conventional system. Throws Overflow if a result isn't finite.
FinanceResults RecalculateAll(const FinanceInputs &);
