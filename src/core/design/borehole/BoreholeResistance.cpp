#include "BoreholeResistance.h"

#include "core/calc/PipeResistance.h"

#include <cmath>
#include <numbers>

double holeDiameter(const BoreholeDocument &document)
{
    return document.boreholeDiameter() - (document.energyPileMode ? 2 * document.pileDimension[pileWall] : 0);
}

double fillingConductivity(const BoreholeDocument &document)
{
    return document.energyPileMode ? document.pileGroutConductivity : document.groutConductivity;
}

double calculatePipeResistance(const BoreholeDocument &document)
{
    const auto [outer, inner] = document.pipeDiameter;
    return modCalculations::CalculatePipeResistance(2 * numberOfUTubes(document.uTubeConfiguration),
                                                    document.flowRegime, document.pipeTypeIndex, outer, inner);
}

double calculateGroutResistance(const BoreholeDocument &document)
{
    const double hole = holeDiameter(document), pipe = document.pipeDiameter[pipeOutside];
    const double grout = fillingConductivity(document);
    const double wall = document.energyPileMode ? document.cementConductivity : 1;
    if (!(hole > 0 && pipe > 0 && grout > 0 && wall > 0))
        return 0;
    const double ratio = hole / (std::sqrt(numberOfUTubes(document.uTubeConfiguration)) * pipe);
    double resistance = fillingResistance(document.pipePlacement, ratio, grout);
    if (document.energyPileMode)
        resistance += std::log(document.pileDimension[pileDiameter] / hole) / (2 * std::numbers::pi * wall);
    return resistance;
}

void updateBoreholeResistance(BoreholeDocument &document, bool pipeChanged)
{
    if (pipeChanged && document.pipeDiameter[pipeInside] > 0)
        document.pipeResistance = calculatePipeResistance(document);
    document.boreholeResistance = document.pipeResistance + calculateGroutResistance(document);
}

PipesInHole pipesInHole(const BoreholeDocument &document)
{
    return {holeDiameter(document), document.pipeDiameter[pipeOutside], numberOfUTubes(document.uTubeConfiguration)};
}
