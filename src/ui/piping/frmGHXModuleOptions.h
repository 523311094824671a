#pragma once

#include "core/base/Units.h"
#include "core/piping/ModuleBuilders.h"

#include <optional>

struct ModuleOrder {
    ModuleSettings settings;
    QString groupName;
};

// The module builder's dialog: lets the user change what is proposed. Nothing: cancelled.
std::optional<ModuleOrder> askModule(ModuleKind, ModuleOrder proposed, Units);
