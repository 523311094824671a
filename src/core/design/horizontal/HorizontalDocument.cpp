#include "HorizontalDocument.h"

#include "GroundModel.h"

HorizontalDocument::HorizontalDocument(bool energySlabMode) : energySlabMode(energySlabMode)
{
    peakOnly = {true, true};
    pipeDiameter = {1.32, 1.08};
    pipeResistance = 0.153;
    airSpaceTemperature.fill(groundTemperature);
    airSpaceTemperature[1] -= 2;
    airSpaceTemperature[7] += 2;
    if (energySlabMode)
        slabThermalResistance = calculateEnergySlabThermalResistance(*this);
}
