#pragma once

#include "SurfaceWaterDocument.h"

// Returns how many feet of pipe the circuits need for each ton of peak load. The result is valid for a flow of 3 gpm
// per ton. `approachTemp` is the temperature of the fluid that leaves the circuits, minus that of the water, in °F.
double circuitLengthPerTon(LoopStyle, int side, int loopPipeSize, double approachTemp);
