#pragma once

#include "BoreholeDocument.h"

// Conductivity and diffusivity of the layers, weighted by thickness, become those of the soil. False while a layer
// lacks a value; nothing changes then.
bool averageSoilLayers(BoreholeDocument &);
