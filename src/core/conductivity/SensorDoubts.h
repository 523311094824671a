#pragma once

#include "LoggerHeader.h"

#include <array>

// A row's sensors stand in pairs, at the loop's inlet and outlet.
struct SensorPair {
    double inlet = 0, outlet = 0; // °F
    bool logged = false;          // both have a reading in this row, and so has the heater
};
using Sensors = std::array<SensorPair, mostTemperatureSensors / 2>;

struct SensorReadings {
    std::vector<LoggedRow> rows; // still without their temperature
    std::vector<size_t> lines;   // where they stand in the file, from 1
    std::vector<Sensors> sensors;
};

// Gives each row the mean of its sensors; of two pairs, a suspect one is left out while the other is sound. A row
// without a mean is dropped. Returns what makes the temperatures doubtful.
std::optional<Notice> averageSensors(SensorReadings &, size_t sensorCount);
