#include "PipesInHole.h"

#include <cmath>

// The factors depend on the placement of the pipes: N. D. Paul, The effect of grout thermal conductivity on vertical
// geothermal heat exchanger design and performance, 1996.
double fillingResistance(PipePlacement placement, double diameterRatio, double conductivity)
{
    constexpr double factor[]{20.100377, 17.44268, 21.90587}, exponent[]{-0.94467, -0.605154, -0.3796};
    return 1 / (factor[placement] * std::pow(diameterRatio, exponent[placement]) * conductivity);
}

double PipesInHole::totalDiameter() const
{
    return 2 * outerDiameter * std::sqrt(uTubes);
}

bool PipesInHole::fit() const
{
    constexpr double tolerance = 0.05; // in
    return totalDiameter() < holeDiameter + tolerance;
}

Notice PipesInHole::pipesDoNotFitNotice(Units units) const
{
    const auto line = [units](Text name, double diameter) {
        return '\n' + modResource::GetResString(name) + ":  " + quantity::diameter.text(diameter, units) + ' '
               + quantity::diameter.unit(units);
    };
    return {Text::PipesDoNotFit,
            '\n' + line(Text::BoreholeDiameter, holeDiameter) + line(Text::PipeConfigurationDiameter, totalDiameter())};
}
