#pragma once

#include "BoreholeDocument.h"

// The conductivity and diffusivity of the soil are averages of its layers, weighted by thickness. If the user types one
// of these values for the soil, it is kept at first. The average replaces it when the user enters the same property for
// a layer, provided that all layers then have it. Layers without a thickness are ignored.

// Call this after the user has edited a layer. `changed` is the index of this layer, and `before` is the layer as it
// was.
void updateSoilAverages(BoreholeDocument &, int changed, const SoilLayer &before);
void removeSoilLayer(BoreholeDocument &, int place);
