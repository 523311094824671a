#pragma once

#include "ConductivityDocument.h"

// A test at its full hours, for the graphs and the data file. Each hour shows the first row that has reached it.
struct HourlyPoint {
    int hour = 0;
    double rise = 0, power = 0, flow = 0; // °F above the undisturbed ground, W, gpm
    std::optional<double> fit;            // the fitted rise; none at hour 0 and before an analysis
};

std::vector<HourlyPoint> hourlyPoints(const ConductivityDocument &);

std::optional<double> fittedRise(const ConductivityDocument &, double hours);
