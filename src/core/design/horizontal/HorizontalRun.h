#pragma once

#include "HorizontalDocument.h"

#include "core/design/SizingRun.h"

using HorizontalRun = SizingRun<HorizontalResults>;

// Calculates the length of pipe for given temperatures, or the temperatures of a given field. The Calculate button
// passes an empty share for tower and boiler.
HorizontalRun calculateHorizontal(const HorizontalDocument &, const HybridShare &, PumpRating &);

void applyRun(HorizontalDocument &, HorizontalRun &&);

DesignDayCurve designDayCurve(const HorizontalDocument &, PumpRating &, RunControl &);

// Return the area of ground to dig up in ft², and the length of pipe for the governing side in ft,
// for the cost analysis.
double totalAreaFinance(const HorizontalDocument &);
double totalLengthFinance(const HorizontalDocument &);
