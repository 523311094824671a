/*
 * Derives the soil's diffusivity and the ground temperature at header depth afresh from the
 * document on each call, so neither can lag behind the inputs.
 */
#include "HeaderSoil.h"

double soilDiffusivity(const SurfaceWaterDocument &document)
{
    // Indexed by HeaderSoilType, so both must keep the same order: averageSoil is 1 and gives 0.6.
    constexpr double dryAverageWet[]{0.26, 0.6, 0.96};
    return dryAverageWet[document.soilType];
}

Sides<double> correctedGroundTemperature(const SurfaceWaterDocument &document)
{
    Sides<double> temperatures{};
    modCalculations::CalculateGroundTemperatureAtDepth(temperatures, document.headerDepth,
                                                       {.meanTemperature = document.groundTemperature,
                                                        .surfaceSwing = document.airTemperatureSwing,
                                                        .surfaceOffset = 0,
                                                        .diffusivity = soilDiffusivity(document),
                                                        .days = document.extremeTemperatureDay});
    return temperatures;
}
