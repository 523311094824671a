/*
 * Derives the thermal resistance of a borehole or energy pile and stores it in the document. The
 * sum uses the stored pipe resistance, so that must be current first. A pile is treated as a
 * borehole as wide as its hollow core, plus the resistance of its wall.
 */
#include "BoreholeResistance.h"

#include "core/calc/PipeResistance.h"

#include <cmath>
#include <numbers>

double holeDiameter(const BoreholeDocument &document)
{
    // The wall counts on both sides: a 300 mm pile with a 60 mm wall leaves 180 mm.
    return document.boreholeDiameter() - (document.energyPileMode ? 2 * document.pileDimension[pileWall] : 0);
}

double groutConductivityInUse(const BoreholeDocument &document)
{
    return document.energyPileMode ? document.pileGroutConductivity : document.groutConductivity;
}

double calculatePipeResistance(const BoreholeDocument &document)
{
    const auto [outer, inner] = document.pipeDiameter;
    // Each U-tube has two legs, so a double one counts as 4 pipes.
    return modCalculations::CalculatePipeResistance(2 * numberOfUTubes(document.uTubeConfiguration),
                                                    document.flowRegime, document.pipeTypeIndex, outer, inner);
}

double calculateGroutResistance(const BoreholeDocument &document)
{
    const double hole = holeDiameter(document), pipe = document.pipeDiameter[pipeOutside];
    const double grout = groutConductivityInUse(document);
    // Also rejects NaN, and a pile whose walls leave no core, before the division and logarithm
    // below.
    if (!(hole > 0 && pipe > 0 && grout > 0))
        return 0;
    // Several U-tubes are treated as a single one, whose pipes have the same cross section as all of them together.
    const double equivalentPipe = std::sqrt(numberOfUTubes(document.uTubeConfiguration)) * pipe;
    const double resistance = fillingResistance(document.pipePlacement, hole / equivalentPipe, grout);
    if (!document.energyPileMode)
        return resistance;
    const double cement = document.cementConductivity;
    if (!(cement > 0))
        return 0;
    // Radial conduction through a cylinder wall, in series with the grout: ln(300/180) / (2π · 1)
    // ≈ 0.081.
    return resistance + std::log(document.pileDimension[pileDiameter] / hole) / (2 * std::numbers::pi * cement);
}

void updateBoreholeResistance(BoreholeDocument &document)
{
    document.boreholeResistance = document.pipeResistance + calculateGroutResistance(document);
}

void updatePipeAndBoreholeResistance(BoreholeDocument &document)
{
    // Without an inner diameter, the previous pipe resistance stays and still enters the sum.
    if (document.pipeDiameter[pipeInside] > 0)
        document.pipeResistance = calculatePipeResistance(document);
    updateBoreholeResistance(document);
}

PipesInHole pipesInHole(const BoreholeDocument &document)
{
    return {holeDiameter(document), document.pipeDiameter[pipeOutside], numberOfUTubes(document.uTubeConfiguration)};
}
