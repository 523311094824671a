#include "SoilLayers.h"

#include "core/base/Arithmetic.h"
#include "core/design/SoilTypes.h"

#include <algorithm>
#include <utility>

static constexpr std::pair<double SoilInputs::*, double Soil::*> properties[]{
    {&SoilInputs::soilConductivity, &Soil::thermalConductivity},
    {&SoilInputs::soilDiffusivity, &Soil::thermalDiffusivity}};

namespace {

// The average of a soil property, weighted by the thickness of the layers. Layers without a thickness or without the
// property are left out.
struct Average {
    double value = 0;             // 0 if no layer has the property
    bool coversAllLayers = false; // whether every layer that has a thickness also has the property
};

}

static Average average(const std::vector<SoilLayer> &layers, double Soil::*property)
{
    double thickness = 0, sum = 0;
    bool lacks = false;
    for (const SoilLayer &layer : layers) {
        const double value = layer.soilType.*property;
        if (layer.thickness > 0 && value > 0) {
            thickness += layer.thickness;
            sum += layer.thickness * value;
        } else {
            lacks |= layer.thickness > 0;
        }
    }
    return {quotientOrZero(sum, thickness), thickness > 0 && !lacks};
}

// Replaces the properties of the soil by the averages of its layers. A property that differs from its former average
// was typed by the user. It is kept, unless the user has just entered this property for a layer.
static void setSoilToLayerAveragesIfUntyped(BoreholeDocument &document, const std::vector<SoilLayer> &formerLayers)
{
    const std::vector<SoilLayer> &layers = document.soilLayers;
    for (const auto &[ofSoil, ofLayer] : properties) {
        const auto isSame = [&ofLayer](const SoilLayer &layer, const SoilLayer &other) {
            return layer.soilType.*ofLayer == other.soilType.*ofLayer;
        };
        double &value = document.*ofSoil;
        const Average before = average(formerLayers, ofLayer), now = average(layers, ofLayer);
        // Files round the values to 15 digits, so they are compared with a tolerance.
        const bool wasAverage = std::abs(value - before.value) <= 1e-9 * value;

        // The user enters this property by typing it for a layer, or by completing a table in which a layer lacked it.
        const bool isRemoval = layers.size() != formerLayers.size();
        const bool isTypedForLayer = !std::ranges::equal(layers, formerLayers, isSame);
        const bool isEntered = !isRemoval && now.coversAllLayers && (isTypedForLayer || !before.coversAllLayers);
        if (now.value > 0 && (wasAverage || isEntered)) {
            value = now.value;
            document.soilType = otherSoil;
        }
    }
}

void updateSoilAverages(BoreholeDocument &document, int changed, const SoilLayer &before)
{
    std::vector<SoilLayer> formerLayers = document.soilLayers;
    formerLayers.at(size_t(changed)) = before;
    setSoilToLayerAveragesIfUntyped(document, formerLayers);
}

void removeSoilLayer(BoreholeDocument &document, int place)
{
    const std::vector<SoilLayer> formerLayers = document.soilLayers;
    document.soilLayers.erase(document.soilLayers.begin() + place);
    setSoilToLayerAveragesIfUntyped(document, formerLayers);
}
