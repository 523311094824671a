#pragma once

#include "TimeStep.h"

#include "core/base/LineFile.h"

#include <optional>

namespace quantity {
inline constexpr Quantity heatPerLength{0, 1 / BtuPerWh / metresPerFoot, "###0.0", "###0.0"}; // Btu/(h·ft), W/m
}

// A monthly or hourly data file, in which a simulation left its time steps.
struct TimeStepFile {
    std::optional<Units> units; // of the numbers in the file; nothing when it names neither system
    QList<TimeStep> steps;
};

TimeStepFile readTimeSteps(const QString &path);

struct DesignDocument;

// A new data file in "Monthly Data" or "Hourly Data" of the program folder.
FileContent encodeTimeSteps(const QList<TimeStep> &steps, bool hourly, const DesignDocument &design, Units units);

// "APS_tempData.txt", the hours of at most a year for another program. The load is the building's, kBtu in all.
FileContent encodeApsExchange(const QList<TimeStep> &hours, const Sides<double> &simulatedLoad,
                              const DesignDocument &design);
