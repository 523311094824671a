#pragma once

#include "core/calc/Antifreeze.h"
#include "ui/base/Rows.h"

// The rows that some windows hide.
struct SolutionRows {
    Row specificHeat, density;
};

struct SolutionOptions {
    QString temperatureBox = "FLDesignTemperatureText";
    std::optional<FieldRule> viscosity; // without its rule there is no such row
    Condition offersByHand = [] { return true; }; // else the properties come from the table alone
};

// Fills a section with the fluid's type, its antifreeze and its properties, by hand or from the table.
SolutionRows addSolution(Rows rows, Shell &shell, FluidInputs &fluid, const SolutionOptions &options = {});
