#pragma once

#include "SurfaceWaterDocument.h"

#include "core/base/Notice.h"

#include <optional>

// These functions adapt other inputs when the user changes the pipes or the water temperatures of a surface-water
// design.

void chooseLoopPipe(SurfaceWaterDocument &, int size);
void setPipeAndCoefficients(HeaderInputs &, int size); // they say how the pipe exchanges heat

// Call this when the headers have changed. If there are no branches, clears their lengths and head losses. If the
// primary header reaches into the water, the branches begin there. In this case, sets their length in the soil to 0.
void clearImpossibleBranchValues(SurfaceWaterDocument &);

// Sets the temperature of the water around the headers to that around the circuits, unless the user typed another one.
void copyWaterTempToUntypedHeaders(SurfaceWaterDocument &, int side);

// Returns a notice if the water is too warm for cooling or too cold for heating. Cooling needs water that is colder
// than the fluid, and heating needs water that is warmer.
std::optional<Notice> approachWarning(double approachTemp /* fluid minus water, °F */, int side);
