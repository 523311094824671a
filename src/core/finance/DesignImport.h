#pragma once

#include "FinanceDocument.h"

#include "core/design/CoolingTower.h"
#include "core/design/GroundLoop.h"
#include "core/design/SizingResults.h"

// The geothermal system becomes that of a design: its loads as hours and capacities, heat pumps, circulation pumps,
// tower and boiler, ground loop and project. The conventional systems are sized for the same loads.
// Tower and boiler are those that the results were made with. A notice says why nothing was changed.
std::optional<Notice> importDesign(FinanceDocument &, const DesignDocument &, const SizingResults &,
                                   const TowerAndBoiler &, const GroundLoop &);
