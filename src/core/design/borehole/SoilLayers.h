#pragma once

#include "BoreholeDocument.h"

// Conductivity and diffusivity of the soil follow the layers' averages, weighted by thickness. One that was typed since
// stays until it is entered for a layer. One that a layer lacks is averaged once all have it; a layer without thickness
// doesn't count.

void averageSoilLayers(BoreholeDocument &, int changed, const SoilLayer &before); // after a change of that layer
void removeSoilLayer(BoreholeDocument &, int place);
