#pragma once

#include "FinanceDocument.h"

// Calculates the costs of the geothermal system with its hybrid component (cooling tower and boiler), and compares them
// with those of each conventional system. Throws error 6 if a result isn't finite.
FinanceResults RecalculateAll(const FinanceInputs &);
