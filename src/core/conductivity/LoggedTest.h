#pragma once

#include <cmath>
#include <vector>

// One reading of the data logger.
struct LoggedRow {
    double seconds = 0;      // since the first row
    double power = 0;        // W, of the heater
    double temperature = 0;  // °F, the mean of the loop's sensors
    double pressureDrop = 0; // psi, across the test unit's flow restriction
    double counts = 0;       // of the flow meter since the first row, a gallon each

    double hours() const { return seconds / 3600; }
    double logHours() const { return std::log(hours()); }
};

enum class FlowSource { None, Pressures, Counts };

// A thermal response test from its first row to the end of the heating.
struct LoggedTest {
    std::vector<LoggedRow> rows;
    FlowSource flowSource = FlowSource::None;
    double estimatedGroundTemp = 0; // °F, the loop's temperature before the heat
};
