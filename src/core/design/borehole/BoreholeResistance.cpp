#include "BoreholeResistance.h"

#include "core/calc/PipeResistance.h"

#include <cmath>
#include <numbers>

static int numberOfUTubes(const BoreholeDocument &document)
{
    return document.uTubeConfiguration + 1;
}

double holeDiameter(const BoreholeDocument &document)
{
    return document.boreholeDiameter() - (document.energyPileMode ? 2 * document.pileDimension[1] : 0);
}

double calculatePipeResistance(const BoreholeDocument &document)
{
    return modCalculations::CalculatePipeResistance(2 * numberOfUTubes(document), document.flowRegime,
                                                    document.pipeTypeIndex, document.pipeDiameter[0],
                                                    document.pipeDiameter[1]);
}

double calculateGroutResistance(const BoreholeDocument &document)
{
    // Shape factors of grouted U-tubes: N. D. Paul, The effect of grout thermal conductivity on vertical geothermal
    // heat exchanger design and performance, 1996. By placement: close together, average, along the outer wall.
    static constexpr double factor[]{20.100377, 17.44268, 21.90587}, exponent[]{-0.94467, -0.605154, -0.3796};

    const double hole = holeDiameter(document), pipe = document.pipeDiameter[0];
    const double grout = document.energyPileMode ? document.pileGroutConductivity : document.groutConductivity;
    const double wall = document.energyPileMode ? document.cementConductivity : 1;
    if (!(hole > 0 && pipe > 0 && grout > 0 && wall > 0))
        return 0;
    const double ratio = hole / (std::sqrt(numberOfUTubes(document)) * pipe);
    const int placement = document.pipePlacement;
    double resistance = 1 / (factor[placement] * std::pow(ratio, exponent[placement]) * grout);
    if (document.energyPileMode)
        resistance += std::log(document.pileDimension[0] / hole) / (2 * std::numbers::pi * wall);
    return resistance;
}

void updateBoreholeResistance(BoreholeDocument &document, bool pipeChanged)
{
    if (pipeChanged && document.pipeDiameter[1] > 0)
        document.pipeResistance = calculatePipeResistance(document);
    document.boreholeResistance = document.pipeResistance + calculateGroutResistance(document);
}

PipesInHole pipesInHole(const BoreholeDocument &document)
{
    return {holeDiameter(document), document.pipeDiameter[0], numberOfUTubes(document)};
}
