#pragma once

enum FlowRegime { turbulentFlow, transitionFlow, laminarFlow };

namespace modCalculations {

// Returns the thermal resistance between the fluid and the outside of the pipes, in h·ft·°F/Btu. There is 1 pipe in a
// trench, and there are 2 in each U-tube. Diameters are in inches. Throws if the inner diameter is 0.
double CalculatePipeResistance(int pipes, FlowRegime, int pipeType, double outerDiameter, double innerDiameter);

// Returns a factor for the ground's resistance to the peak pulse, because some heat flows between the two legs of a
// U-tube. The factor lies between 1.0 and 1.06.
double GetShortCircuitFactor(int boresPerCircuit, double flowRate); // gpm per ton

}
