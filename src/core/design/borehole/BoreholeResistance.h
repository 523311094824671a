#pragma once

#include "BoreholeDocument.h"

#include "core/calc/PipesInHole.h"

// The thermal resistance between the fluid and the ground, in h·ft·°F/Btu. It is the sum of the resistances of the
// pipes and of the grout around them.

double calculatePipeResistance(const BoreholeDocument &);  // of all pipes in the hole together
double calculateGroutResistance(const BoreholeDocument &); // of grout and pile wall; 0 if a value is missing

// Calculates the borehole resistance again. The resistance of the pipes is only calculated again if the pipe has
// changed. Otherwise it may have been typed and is kept.
void updateBoreholeResistance(BoreholeDocument &, bool pipeChanged);

double holeDiameter(const BoreholeDocument &); // in inches, of the borehole or of the hollow in a pile
double fillingConductivity(const BoreholeDocument &); // Btu/(h·ft·°F), of the grout around the pipes
PipesInHole pipesInHole(const BoreholeDocument &);
