#pragma once

#include "core/base/Units.h"
#include "core/piping/PipingUnit.h"

#include <optional>

// Opens the pipe and fitting manager. Returns the element as the user changed it, without the results of its fittings.
// Returns nothing if the user cancels.
std::optional<PipingUnit> editPipesAndFittingsInDialog(PipingUnit, Units);
