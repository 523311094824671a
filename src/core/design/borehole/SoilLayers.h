#pragma once

#include "BoreholeDocument.h"

// The soil's conductivity and diffusivity are averages of its layers, weighted by thickness. A value that the user
// typed for the soil is kept until the user enters the same property for a layer and all layers have it. Layers without
// a thickness are ignored.

// Call this after the layer with the index `changed` was edited. `before` is its former state.
void updateSoilAverages(BoreholeDocument &, int changed, const SoilLayer &before);
void removeSoilLayer(BoreholeDocument &, int place);
