#pragma once

#include "core/base/Units.h"
#include "core/loads/Zone.h"

// Copies a table from the clipboard to the monthly loads. Each line of the table is a month with four columns: cooling
// total and peak, heating total and peak, in `units`. Months without a line keep their loads. An empty column of
// the table changes nothing. Sets `givenSides` for each side that got loads.
//
// Returns false if the clipboard contains no table. Throws if the table can't be used. In both cases, nothing is
// changed.
bool pasteMonthsOrThrow(MonthlyLoads &loads, Sides<bool> &givenSides, Units units);
