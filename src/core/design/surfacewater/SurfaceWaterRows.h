/*
 * Turns a surface water design into result rows for given units.
 */
#pragma once

#include "SurfaceWaterDocument.h"

#include "core/design/ResultRow.h"

#include <vector>

std::vector<ResultRow> resultRows(const SurfaceWaterDocument &, Units);
