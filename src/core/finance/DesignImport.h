#pragma once

#include "FinanceDocument.h"

#include "core/design/GroundLoop.h"
#include "core/design/SizingResults.h"

// Replaces the geothermal system by that of a design: loads, heat pumps, circulation pumps, cooling tower, boiler,
// ground loop and project information. The conventional systems get the capacity for the same loads. Returns a notice
// if nothing was imported.
//
// Pass null as `results` if the design's results are out of date. Then nothing is imported.
//
// Pass true as `isSameDesign` if this design was imported before. If a tower or boiler serves only the peak load, it
// then keeps the full-load hours that the user typed for it.
std::optional<Notice> importDesign(FinanceDocument &, const DesignDocument &, const SizingResults *,
                                   const GroundLoop &, bool isSameDesign = false);

// Call this before an import. Returns whether the user should be warned, because the price per length was typed for
// another kind of design: for bores, for example, when trenches are imported. Returns false if the last import was of
// the same kind, because then the user was warned already.
bool hasPriceOfOtherLoop(const FinanceDocument &, const GroundLoop &);
