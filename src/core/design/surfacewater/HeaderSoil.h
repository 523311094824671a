#pragma once

#include "SurfaceWaterDocument.h"

// The soil around the header pipes, between the building and the water.

double soilDiffusivity(const SurfaceWaterDocument &); // thermal diffusivity, ft²/day

// Returns the temperature of the ground at the depth of the headers in °F, on the warmest and on the
// coldest day of the year.
Sides<double> correctedGroundTemperature(const SurfaceWaterDocument &);
