#pragma once

#include "core/base/Numbers.h"
#include "core/base/Units.h"
#include "core/loads/Zone.h"

// Refuses a negative load and a cell without a number, and names its line.
void requireLoads(const PastedTable &table);

// Reads the clipboard's table, a month a line: cooling total and peak, heating total and peak, in the units shown.
// Months without a line stay. False, with nothing changed, when there is no table; it throws likewise for one that is
// refused.
bool pasteMonths(MonthlyLoads &loads, Units units);
