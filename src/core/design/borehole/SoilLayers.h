#pragma once

#include "BoreholeDocument.h"

// The conductivity and diffusivity of the soil are averages of its layers, weighted by thickness. A value that the user
// types for the soil itself is kept. The average replaces it only when the user later enters this property for a layer,
// and every layer then has it. Layers without a thickness are ignored.

// Call this after the user has edited a layer. `changed` is the index of this layer, and `before` is the layer as it
// was.
void updateSoilAverages(BoreholeDocument &, int changed, const SoilLayer &before);
void removeSoilLayer(BoreholeDocument &, int place);
