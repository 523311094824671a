#include "SoilLayers.h"

#include "core/design/SoilTypes.h"

void averageSoilLayers(BoreholeDocument &document)
{
    double thickness = 0, conductivity = 0, diffusivity = 0;
    for (const SoilLayer &layer : document.soilLayers) {
        const Soil &soil = layer.soilType;
        if (!(layer.thickness > 0 && soil.thermalConductivity > 0 && soil.thermalDiffusivity > 0))
            return;
        thickness += layer.thickness;
        conductivity += layer.thickness * soil.thermalConductivity;
        diffusivity += layer.thickness * soil.thermalDiffusivity;
    }
    if (thickness == 0)
        return;
    document.soilConductivity = conductivity / thickness;
    document.soilDiffusivity = diffusivity / thickness;
    document.soilType = otherSoil;
}
