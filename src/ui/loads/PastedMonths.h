#pragma once

#include "core/base/Units.h"
#include "core/loads/Zone.h"

// Reads the clipboard's table, a month a line: cooling total and peak, heating total and peak, in the units shown.
// Months without a line stay. False, with nothing changed, when there is no table; it throws likewise for one that is
// refused.
bool pasteMonths(MonthlyLoads &loads, Units units);
