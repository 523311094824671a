#pragma once

#include "SurfaceWaterDocument.h"

#include "core/base/Notice.h"

#include <optional>

// Adapts other inputs when pipes or water temperatures of a surface-water design change.

void chooseLoopPipe(SurfaceWaterDocument &, int size);
void chooseHeaderPipe(HeaderInputs &, int size); // also sets the coefficients of its heat exchange

// Corrects the lengths of the headers. A design without branches has no lengths for them. If the primary header reaches
// into the water, no branch lies in the soil.
void removeImpossibleHeaders(SurfaceWaterDocument &);

// Gives the water around the headers the same temperature as around the circuits, unless the user typed another one.
void copyWaterTemperatureToHeaders(SurfaceWaterDocument &, int side);

// Returns a notice if the water can't serve the loads. Cooling needs water that is colder than the fluid leaving the
// circuits, and heating needs warmer water.
std::optional<Notice> checkApproach(double approachTemp /* °F, fluid less water */, int side);
