#include "SoilLayers.h"

#include "core/design/SoilTypes.h"

#include <cmath>
#include <utility>

static constexpr std::pair<double SoilInputs::*, double Soil::*> properties[]{
    {&SoilInputs::soilConductivity, &Soil::thermalConductivity},
    {&SoilInputs::soilDiffusivity, &Soil::thermalDiffusivity}};

// 0 while a layer lacks its thickness or this property.
static double average(const std::vector<SoilLayer> &layers, double Soil::*property)
{
    double thickness = 0, sum = 0;
    for (const SoilLayer &layer : layers) {
        if (!(layer.thickness > 0 && layer.soilType.*property > 0))
            return 0;
        thickness += layer.thickness;
        sum += layer.thickness * layer.soilType.*property;
    }
    return thickness == 0 ? 0 : sum / thickness;
}

// What differs from the average of the former layers was typed, and stays.
static void takeAverages(BoreholeDocument &document, const std::vector<SoilLayer> *former)
{
    for (const auto &[ofSoil, ofLayer] : properties) {
        double &value = document.*ofSoil;
        const double found = average(document.soilLayers, ofLayer);
        if (found == 0 || (former && std::abs(value - average(*former, ofLayer)) > 1e-9 * value)) // files have 15 digits
            continue;
        value = found;
        document.soilType = otherSoil;
    }
}

void averageSoilLayers(BoreholeDocument &document)
{
    takeAverages(document, nullptr);
}

void removeSoilLayer(BoreholeDocument &document, int place)
{
    const std::vector<SoilLayer> former = document.soilLayers;
    document.soilLayers.erase(document.soilLayers.begin() + place);
    takeAverages(document, &former);
}
