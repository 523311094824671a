#include "PipesInHole.h"

#include <cmath>

double PipesInHole::bundle() const
{
    return 2 * outerDiameter * std::sqrt(uTubes);
}

bool PipesInHole::fit() const
{
    return bundle() < holeDiameter + 0.05;
}

Notice PipesInHole::misfit(Units units) const
{
    const auto line = [units](Text name, double diameter) {
        return '\n' + modResource::GetResString(name) + ":  " + quantity::diameter.text(diameter, units) + ' '
               + quantity::diameter.unit(units);
    };
    return {Text::PipesDoNotFit,
            '\n' + line(Text::BoreholeDiameter, holeDiameter) + line(Text::PipeConfigurationDiameter, bundle())};
}
