#pragma once

namespace modCalculations {

enum class PipeArrangement { UTube, DoubleUTube, SinglePipe };

// Between fluid and outside of the wall, h·ft·°F/Btu. Flow regime: 0 turbulent, 1 transition, 2 laminar. Diameters in
// inches; without an inner diameter it is an error.
double CalculatePipeResistance(PipeArrangement, int flowRegime, int pipeType, double outerDiameter, double innerDiameter);

// Heat lost between the legs of a U-tube: 1.0 or a little more.
double GetShortCircuitFactor(int boresPerCircuit, double flowRate); // gpm per ton

}
