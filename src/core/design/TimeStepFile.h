#pragma once

#include "TimeStep.h"

#include "core/base/LineFile.h"

#include <optional>

namespace quantity {
inline constexpr Quantity heatPerLength{0, 1 / BtuPerWh / metresPerFoot, "###0.0", "###0.0"}; // Btu/(h·ft), W/m
}

// A data file with the monthly or hourly time steps of a simulation.
struct TimeStepFile {
    std::optional<Units> units; // nothing if the file doesn't name its units
    QList<TimeStep> steps;
};

TimeStepFile readTimeSteps(const QString &path);

struct DesignDocument;

// Returns the content of a new data file in the program's folder "Monthly Data" or "Hourly Data".
FileContent encodeTimeSteps(const QList<TimeStep> &steps, bool hourly, const DesignDocument &design, Units units);

// Returns the content of "APS_tempData.txt", which passes the hours of at most one year to another program.
// simulatedLoad is the sum of the building's loads in all simulated hours, in kBtu.
FileContent encodeApsExchange(const QList<TimeStep> &hours, const Sides<double> &simulatedLoad,
                              const DesignDocument &design);
