#pragma once

// Pipe per ton of peak load by the approach temperature in °F, for a flow of 3 gpm per ton, ft. loopStyle 0 coil,
// 1 slinky; side 0 cooling, 1 heating; loopPipeSize one of those for circuits.
double circuitLengthPerTon(int loopStyle, int side, int loopPipeSize, double approachTemp);
