#pragma once

#include "FinanceDocument.h"

// Calculate: the geothermal system with its hybrid component, and its comparison with each conventional system.
// Error 6 when a result would not be finite.
FinanceResults RecalculateAll(const FinanceInputs &);
