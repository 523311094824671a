#pragma once

#include "LoggerHeader.h"

#include <algorithm>
#include <array>
#include <limits>

// The temperatures of a row, in the order of their columns. A sensor without a usable reading has none.
using Sensors = std::array<std::optional<double>, mostTemperatureSensors>; // °F

struct SensorRow : LoggedRow { // still without its temperature
    Sensors sensors;
    size_t line = 0; // where it stands in the file, from 1
};

struct SensorReadings {
    std::vector<SensorRow> rows;
    size_t heaterLine = std::numeric_limits<size_t>::max(); // where the heater starts; behind all rows without one

    auto heaterStart() const { return std::ranges::lower_bound(rows, heaterLine, {}, &SensorRow::line); }
};

// Gives each row the mean of its sensors; of two pairs, a suspect one is left out while the other is sound. A row
// without a mean is dropped. Returns what makes the temperatures doubtful.
std::optional<Notice> averageSensors(SensorReadings &, const LoggerColumns &);
