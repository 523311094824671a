#pragma once

#include "FinanceDocument.h"

#include "core/design/CoolingTower.h"
#include "core/design/GroundLoop.h"
#include "core/design/SizingResults.h"

// Replaces the geothermal system by that of a design: loads, heat pumps, circulation pumps, cooling tower, boiler,
// ground loop and project information. The conventional systems are sized for the same loads.
//
// `results` is null while the design's results are out of date.
//
// `isSameDesign` means that the analysis already belongs to this design. Then typed hours of a tower or
// boiler stay, if this equipment serves only the peak load.
//
// Returns a notice if nothing was imported.
std::optional<Notice> importDesign(FinanceDocument &, const DesignDocument &, const SizingResults *,
                                   const TowerAndBoiler &, const GroundLoop &, bool isSameDesign = false);

// Returns whether the analysis has a price per length that was typed for another kind of design, and the user hasn't
// been warned of it yet. Call this before an import.
bool hasPriceOfOtherLoop(const FinanceDocument &, const GroundLoop &);
