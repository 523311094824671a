#pragma once

#include "HorizontalDocument.h"

#include "core/design/SizingRun.h"

using HorizontalRun = SizingRun<HorizontalResults>;

// Calculates the length of pipe for given temperatures, or the temperatures of a given field. The Calculate button
// passes a share of 0 % for cooling tower and boiler.
HorizontalRun calculateHorizontal(const HorizontalDocument &, const HybridShare &, PumpRating &);

// Moves the results of a run to the document. If the field was sized, also stores the length of its trenches. If the
// results may not be stored, changes nothing.
void storeRunAndUpdateInputs(HorizontalDocument &, HorizontalRun &&);

// Calculates how the inlet temperatures change over the prediction time. Returns no time steps for slinky coils.
InletTempsOverYears inletTempsOverYears(const HorizontalDocument &, PumpRating &, RunControl &);

// Returns the area of ground to dig up in ft², for the cost analysis.
double totalAreaFinance(const HorizontalDocument &);
// Returns the length of all pipes in ft, for the cost analysis.
double totalLengthFinance(const HorizontalDocument &);
