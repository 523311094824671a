#pragma once

#include "BoreholeRun.h"

// Simulates the fluid temperatures of a given field over the prediction time. The functions use the lengths and flows
// in the run, add the results of the simulation, and mark the run as completed. If a simulation isn't possible, they
// add a notice with the reason.
//
// The ground responds to each change of the heat flow as the field's g-function describes. The power of the heat
// pumps depends on the temperature that the field has reached. So power, heat and temperature are calculated
// together, step by step.

void simulateMonths(BoreholeRun &, const BoreholeDocument &, PumpRating &, RunControl &);
void simulateHours(BoreholeRun &, const BoreholeDocument &, PumpRating &, RunControl &);

// Adds a notice if the simulated peak loads differ from those of the design day, which are entered separately.
void warnOfOtherLoads(BoreholeRun &, const BoreholeDocument &);
