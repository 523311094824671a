#pragma once

enum FlowRegime { turbulentFlow, transitionFlow, laminarFlow };

namespace modCalculations {

// Between fluid and outside of the walls, h·ft·°F/Btu, for a bundle of equal pipes: 1 in a trench, 2 for each U-tube.
// Diameters in inches; without an inner diameter it is an error.
double CalculatePipeResistance(int pipes, FlowRegime, int pipeType, double outerDiameter, double innerDiameter);

// Heat lost between the legs of a U-tube: 1.0 or a little more.
double GetShortCircuitFactor(int boresPerCircuit, double flowRate); // gpm per ton

}
