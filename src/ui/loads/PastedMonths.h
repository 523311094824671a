#pragma once

#include "core/base/Units.h"
#include "core/loads/Zone.h"

// Copies a table from the clipboard to the monthly loads. Each line is a month with four columns: cooling total and
// peak, heating total and peak, in the units shown. Months without a line keep their loads, and so do empty columns.
// Sets `givenSides` for each side that got loads. Returns false if the clipboard has no table. Throws if the table can't be
// used. In both cases, nothing is changed.
bool pasteMonths(MonthlyLoads &loads, Sides<bool> &givenSides, Units units);
