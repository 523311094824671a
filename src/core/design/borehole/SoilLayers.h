#pragma once

#include "BoreholeDocument.h"

// Conductivity and diffusivity of the layers, weighted by thickness, become those of the soil. One that a layer lacks
// doesn't change.
void averageSoilLayers(BoreholeDocument &);

// Changes the soil only where it has the layers' average: what was typed since stays.
void removeSoilLayer(BoreholeDocument &, int place);
