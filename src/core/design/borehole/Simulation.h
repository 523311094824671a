#pragma once

#include "BoreholeRun.h"

// Simulates the temperatures of the fluid in a given field over the prediction time. The functions use the lengths and
// flows that the run already has. They add the results and mark the run as completed. If a simulation isn't possible,
// they add a notice with the reason.
//
// The ground responds to each change of the heat flow as the g-function of the field describes. The power of the heat
// pumps depends on the temperature that the fluid has reached. Therefore power, heat and temperature are calculated
// together, step by step.

void simulateMonths(BoreholeRun &, const BoreholeDocument &, PumpRating &, RunControl &);
void simulateHours(BoreholeRun &, const BoreholeDocument &, PumpRating &, RunControl &);

// Adds a notice if the peak loads that were simulated differ from those of the design day. After a simulation of
// months, another notice compares their annual loads with the full-load hours. The user enters all of these separately,
// so they can belong to different buildings.
void warnIfLoadsDifferFromDesignDay(BoreholeRun &, const BoreholeDocument &);
