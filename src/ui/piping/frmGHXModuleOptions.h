#pragma once

#include "core/base/Units.h"
#include "core/piping/ModuleBuilders.h"

#include <optional>

struct ModuleOrder {
    ModuleSettings settings;
    QString groupName;
};

// Opens the module builder's dialog, where the user can change the proposed settings.
// Returns nothing if the user cancels.
std::optional<ModuleOrder> askModuleSettings(ModuleKind, ModuleOrder proposed, Units);
