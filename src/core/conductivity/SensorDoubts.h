#pragma once

#include "LoggerHeader.h"

#include <array>

// A row's sensors stand in pairs, at the loop's inlet and outlet.
struct SensorPair {
    double inlet = 0, outlet = 0; // °F
    bool logged = false;          // both have a reading in this row
    bool zero = false;            // or one reads exactly 0, which some loggers write for a fault
};
using Sensors = std::array<SensorPair, mostTemperatureSensors / 2>;

struct SensorReadings {
    std::vector<LoggedRow> rows; // still without their temperature
    std::vector<size_t> lines;   // where they stand in the file, from 1
    std::vector<Sensors> sensors;
    size_t heaterStart = 0;      // its first row; behind the last one without a heater
    size_t lineWithoutPower = 0; // the first line left out for want of a current or voltage; 0: none
};

// Gives each row the mean of its sensors; of two pairs, a suspect one is left out while the other is sound. A row
// without a mean is dropped. Returns what makes the temperatures doubtful.
std::optional<Notice> averageSensors(SensorReadings &, const LoggerColumns &);
