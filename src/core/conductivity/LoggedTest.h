#pragma once

#include <QDate>
#include <array>
#include <cmath>
#include <vector>

// The readings of the data logger at one time.
struct LoggedRow {
    double seconds = 0;      // the time since the first row
    double power = 0;        // the heater's power in W
    double temperature = 0;  // the mean temperature of the loop's sensors in °F
    double pressureDrop = 0; // the pressure drop in psi from which the flow is calculated, see TestUnits.h
    double counts = 0;       // the gallons that the flow meter has counted since the first row

    double hours() const { return seconds / 3600; }
    double logHours() const { return std::log(hours()); }
};

enum class FlowSource { None, Pressures, Counts };

// A thermal response test, from the first row to the end of the heating.
struct LoggedTest {
    std::vector<LoggedRow> rows;
    FlowSource flowSource = FlowSource::None;
    double estimatedGroundTemp = 0; // the temperature of the loop before it was heated, °F
    std::array<QDate, 2> days;      // the first and the last day in the logger's file
};
