#pragma once

#include "ConductivityDocument.h"

// The values of a test at a full hour, for the graphs and the data file. They come from the
// first row at or after this hour.
struct HourlyPoint {
    int hour = 0;
    double rise = 0, power = 0, flow = 0; // °F above the undisturbed ground, W, gpm
    std::optional<double> fit;            // the fitted rise; empty at hour 0 and before an analysis
};

std::vector<HourlyPoint> hourlyPoints(const ConductivityDocument &);

std::optional<double> fittedRise(const ConductivityDocument &, double hours);
