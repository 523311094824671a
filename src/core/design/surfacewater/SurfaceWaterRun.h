#pragma once

#include "SurfaceWaterDocument.h"

#include "core/design/SizingRun.h"

using SurfaceWaterRun = SizingRun<SurfaceWaterResults>;

// Calculate: the length of the circuits, their greatest number and the head losses.
SurfaceWaterRun calculateSurfaceWater(const SurfaceWaterDocument &);

// More circuits than the flow allows are reduced.
void takeRun(SurfaceWaterDocument &, SurfaceWaterRun &&);

// What a line and a circuit get of the system's flow, gpm.
struct HeaderFlows {
    Sides<double> primaryHeaderFlowRate, branchHeaderFlowRate, circuitFlowRate;
};
HeaderFlows headerFlows(const SurfaceWaterDocument &);
