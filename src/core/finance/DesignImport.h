#pragma once

#include "FinanceDocument.h"

#include "core/design/CoolingTower.h"
#include "core/design/GroundLoop.h"
#include "core/design/SizingResults.h"

// The geothermal system becomes that of a design: its loads as hours and capacities, heat pumps, circulation pumps,
// tower and boiler, ground loop and project. The conventional systems are sized for the same loads.
// Tower and boiler are those that the results were made with; there are none while they are out of date. What was typed
// since for a tower or boiler that serves the peak alone stays if the analysis is of this design. A notice says why
// nothing was changed.
std::optional<Notice> importDesign(FinanceDocument &, const DesignDocument &, const SizingResults *,
                                   const TowerAndBoiler &, const GroundLoop &, bool again = false);

// The analysis has a price for a foot of another kind of design. Ask it before importing one.
bool pricesOtherLoop(const FinanceDocument &, const GroundLoop &);
