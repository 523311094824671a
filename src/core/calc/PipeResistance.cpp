#include "PipeResistance.h"

#include "PipeSizes.h"

#include "core/base/Arithmetic.h"

#include <algorithm>

double modCalculations::CalculatePipeResistance(int pipes, FlowRegime flowRegime, int pipeType, double outerDiameter,
                                                double innerDiameter)
{
    constexpr double pi = 3.14159; // rounded, because results must stay the same to the last digit
    // Only the flow regime is taken into account, not the properties of the design's own fluid. Each regime has a
    // typical Reynolds number, and all fluids have the same Prandtl number and conductivity.
    constexpr double reynolds[] = {10000, 3150, 1600}, prandtl = 6.6;
    constexpr double fluidConductivity = 0.35; // Btu/(h·ft·°F)
    if (pipes < 1)
        throw RuntimeError(RuntimeError::InvalidCall);
    if (innerDiameter <= 0)
        throw RuntimeError(RuntimeError::DivisionByZero);

    // Several pipes are treated as a single pipe with the same cross-section and the same wall thickness.
    const double diameter = std::sqrt(pipes) * outerDiameter;
    const double wall = logarithm(quotientOrThrow(diameter, diameter - (outerDiameter - innerDiameter)))
                        / (2 * pi * modPipeDiameterList::GetPipeConductivity(pipeType));

    const double nusselt = 0.023 * std::pow(reynolds[flowRegime], 0.8) * std::pow(prandtl, 0.3); // Dittus-Boelter
    const double film = nusselt * fluidConductivity / (innerDiameter / 12);                      // Btu/(h·ft²·°F)
    const double convection = 1 / (film * pi * innerDiameter / 12);
    const double resistance = wall + convection / pipes;
    return std::max(resistance, 0.0); // it would be negative for an inner diameter far above the outer one
}

double modCalculations::GetShortCircuitFactor(int boresPerCircuit, double flowRate)
{
    const bool fast = flowRate > 2.4;
    switch (boresPerCircuit) {
    case 1: return fast ? 1.04 : 1.06;
    case 2: return fast ? 1.02 : 1.03;
    case 3: return fast ? 1.01 : 1.02;
    default: return 1;
    }
}
