#pragma once

#include "BoreholeDocument.h"

// Conductivity and diffusivity of the layers, weighted by thickness, become those of the soil. While a layer
// lacks a value nothing changes.
void averageSoilLayers(BoreholeDocument &);
