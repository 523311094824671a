#pragma once

#include "BoreholeDocument.h"

#include "core/calc/PipesInHole.h"

// Thermal resistance between the fluid and the ground, h·ft·°F/Btu: pipe walls, then the grout around them.

double calculatePipeResistance(const BoreholeDocument &);  // of the walls of all legs together
double calculateGroutResistance(const BoreholeDocument &); // and of the pile's wall; 0 while a value is missing

// Renews the borehole resistance; the pipe's own is computed anew or kept as typed.
void updateBoreholeResistance(BoreholeDocument &, bool pipeChanged);

double holeDiameter(const BoreholeDocument &); // in, of the borehole or the hollow of the pile
double fillingConductivity(const BoreholeDocument &); // Btu/(h·ft·°F), of the grout around the pipes
PipesInHole pipesInHole(const BoreholeDocument &);
