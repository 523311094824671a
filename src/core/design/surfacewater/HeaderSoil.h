#pragma once

#include "SurfaceWaterDocument.h"

// The soil that the headers cross between building and water.

double soilDiffusivity(const SurfaceWaterDocument &); // ft²/day

// At the headers' depth, on the warmest and on the coldest day, °F.
Sides<double> correctedGroundTemperature(const SurfaceWaterDocument &);
