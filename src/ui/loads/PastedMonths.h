#pragma once

#include "core/base/Units.h"
#include "core/loads/Zone.h"

// Reads the clipboard's table, a month a line: cooling total and peak, heating total and peak, in the units shown.
// Months without a line stay, and so do columns without any cell; the sides of the others are told now. False, with
// nothing changed, when there is no table; it throws likewise for one that is refused.
bool pasteMonths(MonthlyLoads &loads, Sides<bool> &told, Units units);
