#pragma once

#include "SurfaceWaterDocument.h"

#include "core/design/SizingRun.h"

using SurfaceWaterRun = SizingRun<SurfaceWaterResults>;

// Calculates the length of the circuits, the number of circuits that the flow allows, and the head losses.
SurfaceWaterRun calculateSurfaceWater(const SurfaceWaterDocument &);

// Moves the results of a run to the document. If the document has more circuits than the flow allows, reduces their
// number. If the results may not be stored, changes nothing.
void storeRunAndUpdateInputs(SurfaceWaterDocument &, SurfaceWaterRun &&);

// The flow in a single line of the primary header, in a single branch and in a single circuit, in gpm.
struct HeaderFlows {
    Sides<double> primaryHeaderFlowRate, branchHeaderFlowRate, circuitFlowRate;
};
HeaderFlows headerFlows(const SurfaceWaterDocument &);
