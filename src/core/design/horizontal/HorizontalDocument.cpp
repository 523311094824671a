/*
 * Gives a new design its start values and derives field width, trench length and air temperatures
 * from the document's own inputs.
 */
#include "HorizontalDocument.h"

#include "GroundModel.h"

#include "core/base/Arithmetic.h"

#include <cmath>

HorizontalDocument::HorizontalDocument(bool energySlabMode) : energySlabMode(energySlabMode)
{
    soilType = heavyDampSoil;
    soilConductivity = 0.75;
    soilDiffusivity = 0.62;
    pipeDiameter = {1.32, 1.08};
    pipeResistance = 0.153;
    seasonalFactor = coldestWeeksFactor;
    airTemperatureSwing = 23;
    peakOnly = {true, true};
    tower.coolingRange = 5;
    setDefaultAirSpaceTemperature();
    // Takes the whole document, so it follows the pipe and soil values set above.
    slabThermalResistance = calculateEnergySlabThermalResistance(*this);
    fitFieldToTrenches();
}

void HorizontalDocument::fitFieldToTrenches()
{
    // One default trench at 20 ft makes the field 20 ft wide; a slab keeps its 120 ft.
    if (!energySlabMode)
        fieldArea[acrossTrenches] = trenchDimension[trenchSeparation] * numberOfTrenches;
}

double HorizontalDocument::trenchLengthFor(const Sides<double> &lengthsOfAllPipes) const
{
    // A file can hold 0 trenches, hence the guarded division.
    return quotientOrZero(lengthsOfAllPipes[governingSide(lengthsOfAllPipes)], numberOfPipes());
}

bool hasDaysOfSlab(const YearlyWave &seasons)
{
    constexpr double daysPerMonth = 30.41;
    // Day 45.615 gives 1.5 - 0.5 = 1, a match; day 46 gives about 1.013, no match.
    const double month = seasons.extremeTemperatureDay[heating] / daysPerMonth - 0.5; // 0 for January
    return std::abs(month - std::round(month)) < 1e-6;
}

void HorizontalDocument::setDefaultAirSpaceTemperature()
{
    constexpr int february = 1, august = 7;
    airSpaceTemperature.fill(groundTemperature);
    airSpaceTemperature[february] -= 2;
    airSpaceTemperature[august] += 2;
}
