#pragma once

#include "BoreholeDocument.h"

#include "core/calc/PipesInHole.h"

// Returns the thermal resistance between the fluid and the outside of the pipes, for all pipes in the hole together, in
// h·ft·°F/Btu.
double calculatePipeResistance(const BoreholeDocument &);

// Returns the thermal resistance of the grout in h·ft·°F/Btu, together with that of the wall of an energy pile. Returns
// 0 if one of the necessary values is missing.
double calculateGroutResistance(const BoreholeDocument &);

// Calculates the resistance of the whole borehole again: the sum of pipes and grout. The resistance of the pipes is
// kept, because the user may have typed it.
void updateBoreholeResistance(BoreholeDocument &);
// Call this after the pipes have changed. Calculates their resistance, too.
void updatePipeAndBoreholeResistance(BoreholeDocument &);

// Returns the diameter of the hole for the pipes in inches: that of the borehole, or the inner one of a hollow pile.
double holeDiameter(const BoreholeDocument &);
double groutConductivityInUse(const BoreholeDocument &); // thermal conductivity of the grout, Btu/(h·ft·°F)
PipesInHole pipesInHole(const BoreholeDocument &);
