#pragma once

#include "SurfaceWaterDocument.h"

#include "core/base/Notice.h"

#include <optional>

// What follows when pipes or water temperatures of a surface-water design change.

void chooseLoopPipe(SurfaceWaterDocument &, int size);
void chooseHeaderPipe(HeaderInputs &, int size); // with its exchange of heat

// Without branches nothing of them is left; those of a primary header that reaches the water don't lie in the soil.
void limitHeaders(SurfaceWaterDocument &);

// Cooling needs water colder than the fluid that enters the heat pumps, heating warmer water. Moves it past the fluid's
// temperature and tells so.
std::optional<Notice> limitWaterTemperature(SurfaceWaterDocument &, int side);
std::optional<Notice> checkWaterTemperature(const SurfaceWaterDocument &, int side); // the notice alone
