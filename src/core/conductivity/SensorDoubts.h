#pragma once

#include "LoggerHeader.h"

#include <algorithm>
#include <array>
#include <limits>

// The readings of a row's temperature sensors in °F, in the order of their columns. A sensor without a usable reading
// is empty.
using Sensors = std::array<std::optional<double>, mostTemperatureSensors>;

// A row of the logger's file with the readings of its sensors. averageSoundSensors calculates its temperature from
// them.
struct SensorRow : LoggedRow {
    Sensors sensors;
    size_t line = 0; // the number of the row's line in the file, counted from 1
};

struct SensorReadings {
    std::vector<SensorRow> rows;
    // The line number of the first row for which the heater was on. If the heater was never on, this is larger than any
    // line number.
    size_t heaterLine = std::numeric_limits<size_t>::max();

    // Returns the first row for which the heater was on, or rows.end() if it was never on.
    auto heaterStart() const { return std::ranges::lower_bound(rows, heaterLine, {}, &SensorRow::line); }
};

// Calculates the temperature of each row as the mean of its sensors, and removes rows without usable readings. If there
// are two pairs of sensors and one of them seems faulty, only the other pair is used. Returns a warning if the
// temperatures are doubtful.
std::optional<Notice> averageSoundSensors(SensorReadings &, const LoggerColumns &);
