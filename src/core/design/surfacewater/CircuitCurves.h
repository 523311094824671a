#pragma once

#include "SurfaceWaterDocument.h"

// Pipe per ton of peak load by the approach temperature in °F, for a flow of 3 gpm per ton, ft.
double circuitLengthPerTon(LoopStyle, int side, int loopPipeSize, double approachTemp);
