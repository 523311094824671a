#pragma once

#include "BoreholeRun.h"

// The fluid temperatures of a sized field over the prediction time. They start from the lengths and flows in the run,
// fill in its simulation results and complete it, or leave a notice that says why not.
//
// Each change of the heat flow is a pulse that the ground answers for ever after by the field's g-function. The heat
// pumps' power depends on the temperature that the field has reached, so power, heat and temperature advance together.

void simulateMonths(BoreholeRun &, const BoreholeDocument &, PumpRating &, RunControl &);
void simulateHours(BoreholeRun &, const BoreholeDocument &, PumpRating &, RunControl &);

// The design day's loads may have been typed anew since the months or hours were.
void compareWithDesignDay(BoreholeRun &, const BoreholeDocument &);
