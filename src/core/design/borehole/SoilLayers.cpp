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

// Returns whether the user has just entered this property for a layer: by typing it there, or by completing a table in
// which a layer lacked it.
static bool isJustEnteredAndInAllLayers(double Soil::*property, const std::vector<SoilLayer> &layers,
                                        const std::vector<SoilLayer> &formerLayers)
{
    const bool isRemoval = layers.size() != formerLayers.size();
    if (isRemoval || !average(layers, property).coversAllLayers)
        return false;
    const auto isSame = [property](const SoilLayer &layer, const SoilLayer &other) {
        return layer.soilType.*property == other.soilType.*property;
    };
    const bool isTyped = !std::ranges::equal(layers, formerLayers, isSame);
    const bool completesTable = !average(formerLayers, property).coversAllLayers;
    return isTyped || completesTable;
}

// Replaces the properties of the soil by the averages of its layers. A property that differs from its former average
// was typed by the user. It is kept, unless the user has just entered this property for a layer.
static void setSoilToLayerAveragesIfUntyped(BoreholeDocument &document, const std::vector<SoilLayer> &formerLayers)
{
    const std::vector<SoilLayer> &layers = document.soilLayers;
    for (const auto &[ofSoil, ofLayer] : properties) {
        double &value = document.*ofSoil;
        const double before = average(formerLayers, ofLayer).value, now = average(layers, ofLayer).value;
        // Files round the values to 15 digits, so they are compared with a tolerance.
        const bool wasAverage = std::abs(value - before) <= 1e-9 * value;
        if (now > 0 && (wasAverage || isJustEnteredAndInAllLayers(ofLayer, layers, formerLayers))) {
            value = now;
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
