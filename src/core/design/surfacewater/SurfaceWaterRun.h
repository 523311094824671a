#pragma once

#include "SurfaceWaterDocument.h"

#include "core/design/SizingRun.h"

using SurfaceWaterRun = SizingRun<SurfaceWaterResults>;

// Calculates the length of the circuits, the largest number of circuits that the flow allows, and the head losses.
SurfaceWaterRun calculateSurfaceWater(const SurfaceWaterDocument &);

// Copies the results of a completed run to the document. If the document has more circuits than the flow allows,
// reduces their number.
void applyRun(SurfaceWaterDocument &, SurfaceWaterRun &&);

// The flow in each line of the headers and in each circuit, in gpm.
struct HeaderFlows {
    Sides<double> primaryHeaderFlowRate, branchHeaderFlowRate, circuitFlowRate;
};
HeaderFlows headerFlows(const SurfaceWaterDocument &);
