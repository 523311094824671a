#pragma once

#include "core/base/Units.h"
#include "core/loads/Zone.h"

#include <optional>

// Copies a table from the clipboard to the monthly loads. Each line of the table is a month with four columns: cooling
// total and peak, heating total and peak, in `units`. Months without a line keep their loads. An empty column of
// the table changes nothing. If the table has no more than two columns, they belong to `sideOfTwoColumns`. Sets
// `givenSides` for each side that got loads.
//
// Returns the side to which the first column belongs, or nothing if the clipboard contains no table. Throws if the
// table can't be used. If no side is returned, nothing was changed.
std::optional<int> pasteMonthsOrThrow(MonthlyLoads &loads, Sides<bool> &givenSides, Units units, int sideOfTwoColumns);
