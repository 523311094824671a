#pragma once

#include "TimeStep.h"

#include "core/base/LineFile.h"

#include <optional>

namespace quantity {
inline constexpr Quantity heatPerLength{
    .factor = 1 / BtuPerWh / metresPerFoot, .english = "###0.0", .metric = "###0.0"}; // Btu/(h·ft), W/m
}

// A data file with the monthly or hourly time steps of a simulation.
struct TimeStepFile {
    std::optional<Units> units; // empty if the file doesn't name its units; `steps` is then empty, too
    QList<TimeStep> steps;
};

// Reads such a data file. If the file doesn't name its units, nobody can tell what its numbers mean. The result is then
// empty, and the caller tells the user about the units. Any other fault is thrown.
TimeStepFile readTimeSteps(const QString &path);

struct DesignDocument;

// Returns the content of a new file with these time steps, for the program's folder "Monthly Data" or "Hourly Data".
// The rows are made while the file is being written, a few at a time. The hours of a century would otherwise take up
// much memory, and the user couldn't cancel in between.
FileContent encodeTimeSteps(const QList<TimeStep> &steps, bool hourly, const DesignDocument &design, Units units);

// Returns the content of the file "APS_tempData.txt", from which up to one simulated year of hours is exported for
// another program. simulatedLoad is the sum of the simulated loads in kBtu.
FileContent encodeApsExchange(const QList<TimeStep> &hours, const Sides<double> &simulatedLoad,
                              const DesignDocument &design);
