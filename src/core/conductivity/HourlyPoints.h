#pragma once

#include "ConductivityDocument.h"

// The readings of a test at a full hour, for the graphs and the data file. They are taken from the first row at or
// after this hour.
struct HourlyPoint {
    int hour = 0;
    // The temperature rise above that of the undisturbed ground in °F, the heater's power in W, and the flow in gpm.
    double rise = 0, power = 0, flow = 0;
    std::optional<double> fit; // the rise according to the fitted line, see fittedRise
};

// Returns the points of all full hours, from the start of the test to the last one before its end.
std::vector<HourlyPoint> hourlyPoints(const ConductivityDocument &);

// Returns the temperature rise in °F that the fitted line gives for this time. Returns nothing for the time 0, or if
// the test hasn't been analysed.
std::optional<double> fittedRise(const ConductivityDocument &, double hours);
