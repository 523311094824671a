#pragma once

// Pipe per ton of peak load by the approach temperature in °F, for a flow of 3 gpm per ton. loopStyle 0 coil, 1 slinky;
// side 0 cooling, 1 heating; loopPipeSize 3 (3/4 in.) to 6 (1 1/2 in.). ft
double circuitLengthPerTon(int loopStyle, int side, int loopPipeSize, double approachTemp);
