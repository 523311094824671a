#pragma once

enum FlowRegime { turbulentFlow, transitionFlow, laminarFlow };

namespace modCalculations {

// Returns the thermal resistance between the fluid and the outside of the pipes, in h·ft·°F/Btu. `pipes` is the number
// of pipes side by side: 2 for each U-tube in a bore, 1 for a pipe in a trench. Diameters are in inches. Throws if the
// inner diameter is 0.
double CalculatePipeResistance(int pipes, FlowRegime, int pipeType, double outerDiameter, double innerDiameter);

// Returns the factor, from 1.0 to 1.06, by which the ground's resistance to the peak pulse is raised. The reason is
// that some heat flows directly between the two legs of a U-tube. The flow rate is in gpm per ton.
double GetShortCircuitFactor(int boresPerCircuit, double flowRate);

}
