#pragma once

#include "BoreholeRun.h"

// Simulates the temperatures of the fluid in a given field over the prediction time. The functions use the lengths and
// flows that the run already has. They add the results and mark the run as completed. If a simulation isn't possible,
// they add a notice with the reason.
//
// The ground responds to each change of the heat flow as the g-function of the field describes. The power of the heat
// pumps depends on the temperature that the fluid has reached. Therefore power, heat and temperature are calculated
// together, step by step.

// Simulates the average load and the peak load of each month. Each time step has the temperatures at the beginning of
// its month. The heat of a month therefore changes the temperatures of the next time step.
void simulateMonths(BoreholeRun &, const BoreholeDocument &, PumpRating &, RunControl &);
// Simulates the load of each hour of the year, again and again until the end of the prediction time. Each time step has
// the temperatures at the beginning of its hour.
void simulateHours(BoreholeRun &, const BoreholeDocument &, PumpRating &, RunControl &);

// Adds a notice if the peak loads that were simulated differ from those of the design day. After a simulation of
// months, another notice compares their annual loads with the full-load hours. The user enters all of these separately,
// so they can belong to different buildings.
void warnIfLoadsDifferFromDesignDay(BoreholeRun &, const BoreholeDocument &);
