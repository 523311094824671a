#pragma once

#include "BoreholeDocument.h"

#include "core/calc/PipesInHole.h"

// The thermal resistance between the fluid and the ground, in h·ft·°F/Btu. It is the sum of the resistances of the
// pipes and of the grout around them.

double calculatePipeResistance(const BoreholeDocument &); // for all pipes in the hole together
// Returns the resistance of the grout, together with that of the wall of an energy pile. Returns 0 if one of the
// necessary values is missing.
double calculateGroutResistance(const BoreholeDocument &);

// Calculates the resistance of the whole borehole again. Pass true for pipeChanged if the pipe has changed, because the
// resistance of the pipes must then be calculated, too. Otherwise it is kept, because the user may have typed it.
void updateBoreholeResistance(BoreholeDocument &, bool pipeChanged);

// Returns the diameter of the hole for the pipes in inches: that of the borehole, or the inner one of a hollow pile.
double holeDiameter(const BoreholeDocument &);
double fillingConductivity(const BoreholeDocument &); // thermal conductivity of the grout, Btu/(h·ft·°F)
PipesInHole pipesInHole(const BoreholeDocument &);
