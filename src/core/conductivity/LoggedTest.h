#pragma once

#include <cmath>
#include <vector>

// The readings of the data logger at one time.
struct LoggedRow {
    double seconds = 0;      // since the first row
    double power = 0;        // W, of the heater
    double temperature = 0;  // °F, the mean of the loop's sensors
    double pressureDrop = 0; // psi, across the test unit's flow restriction
    double counts = 0;       // gallons through the flow meter since the first row

    double hours() const { return seconds / 3600; }
    double logHours() const { return std::log(hours()); }
};

enum class FlowSource { None, Pressures, Counts };

// A thermal response test, from the first row to the end of the heating.
struct LoggedTest {
    std::vector<LoggedRow> rows;
    FlowSource flowSource = FlowSource::None;
    double estimatedGroundTemp = 0; // °F, the loop's temperature before it was heated
};
