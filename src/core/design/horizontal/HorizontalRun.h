#pragma once

#include "HorizontalDocument.h"

#include "core/design/SizingRun.h"

using HorizontalRun = SizingRun<HorizontalResults>;

// Calculate: the length of pipe for given temperatures, or the temperatures of a given field. A plain Calculate passes
// an empty share.
HorizontalRun calculateHorizontal(const HorizontalDocument &, const HybridShare &, PumpRating &);

void takeRun(HorizontalDocument &, HorizontalRun &&);

DesignDayCurve designDayCurve(const HorizontalDocument &, PumpRating &, RunControl &);

// What the finance window takes over: ground that is dug up, ft², and pipe of the governing side, ft.
double totalAreaFinance(const HorizontalDocument &);
double totalLengthFinance(const HorizontalDocument &);
