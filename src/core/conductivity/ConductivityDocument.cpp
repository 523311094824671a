#include "ConductivityDocument.h"

#include "TestQuantities.h"

#include "core/base/Polynomial.h"
#include "core/calc/Calculators.h"
#include "core/calc/PipeSizes.h"

#include <algorithm>

QString TestResults::resistanceText(Units units) const
{
    return boreholeResistance == 0 ? modResource::GetResString(Text::NotAvailable)
                                   : quantity::resistance.text(boreholeResistance, units);
}

PipesInHole ConductivityDocument::pipesInHole() const
{
    const double outerDiameter = modPipeDiameterList::GetPipeDimension(pipeOutside, pipeSize, pipeSDR11);
    return {boreholeDiameter, outerDiameter, numberOfUTubes(uTubeConfiguration)};
}

void ConductivityDocument::takeTestUnits(std::vector<TCUnit> units)
{
    tcUnits = std::move(units);
    selectedModel = tcUnits.size() > 1 ? 1 : ownTestUnit;
}

void ConductivityDocument::takeTest(LoggedTest logged)
{
    test = std::move(logged);
    results = {.qualityPassed = results.qualityPassed};
    estimateGroundTemp();
}

void ConductivityDocument::estimateGroundTemp()
{
    if (estimatesGroundTemp)
        groundTemp = test.estimatedGroundTemp;
}

void ConductivityDocument::estimateDiffusivity()
{
    if (estimatesDiffusivity)
        thermalDiffusivity = calculateDiffusivity(results.thermalConductivity, specificHeat, dryDensity, moisture);
}

void ConductivityDocument::fitOwnTestUnit()
{
    const std::vector<double> fitted = requirePolynomial({fitPressureDrop.begin(), fitPressureDrop.end()},
                                                         {fitFlowRate.begin(), fitFlowRate.end()}, 2);
    std::ranges::copy(fitted, tcUnits[ownTestUnit].flowCoefficients.begin());
}
