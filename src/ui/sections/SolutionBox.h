#pragma once

#include "core/calc/Antifreeze.h"
#include "ui/base/Rows.h"

// Two of the rows that addFluidRows creates. Some windows hide them.
struct SolutionRows {
    Row specificHeat, density;
};

struct SolutionOptions {
    QString temperatureBox = "FLDesignTemperatureText";
    std::optional<FieldRule> viscosity; // the rule of the viscosity box; without a rule there is no such box
    Condition allowsTypedProperties = [] { return true; }; // whether the user may type the fluid's properties
};

// Fills a section with the type of the fluid, its antifreeze and its properties. The properties come from a table, or
// the user types them.
SolutionRows addFluidRows(Rows rows, Shell &shell, FluidInputs &fluid, const SolutionOptions &options = {});
