#pragma once

#include "SurfaceWaterDocument.h"

// Returns the length of pipe for each ton of peak load, in ft, at a flow of 3 gpm per ton. The approach
// temperature is in °F.
double circuitLengthPerTon(LoopStyle, int side, int loopPipeSize, double approachTemp);
