#pragma once

#include "SurfaceWaterDocument.h"

#include "core/base/Notice.h"

#include <optional>

// What follows when pipes or water temperatures of a surface-water design change.

void chooseLoopPipe(SurfaceWaterDocument &, int size);
void chooseHeaderPipe(HeaderInputs &, int size); // with its exchange of heat

// Without branches nothing of them is left; those of a primary header that reaches the water don't lie in the soil.
void limitHeaders(SurfaceWaterDocument &);

// The water around the headers follows that around the circuits, unless another temperature was typed for it.
void followCircuits(SurfaceWaterDocument &, int side);

// Cooling needs water colder than the fluid that leaves the circuits, heating warmer water.
std::optional<Notice> checkApproach(double approachTemp /* °F, fluid less water */, int side);
