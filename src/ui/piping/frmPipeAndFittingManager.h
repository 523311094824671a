#pragma once

#include "core/base/Units.h"
#include "core/piping/PipingUnit.h"

#include <optional>

// The pipe and fitting manager: returns the element with the pipes and fittings as the user left them, the fittings
// without results. Nothing: cancelled.
std::optional<PipingUnit> managePipesAndFittings(PipingUnit, Units);
