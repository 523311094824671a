#pragma once

#include "HorizontalDocument.h"

// The ground around the pipes of a trench or an energy slab.

// The yearly wave of temperature that enters at the surface. Above a slab it follows from the monthly temperatures of
// the air space.
struct SurfaceWave {
    double airTemperatureSwing;          // °F
    Sides<double> extremeTemperatureDay; // warmest, coldest
    double slabTemperatureOffset;        // °F, of the air space above the ground's mean
};
SurfaceWave surfaceWave(const HorizontalDocument &);
bool hadAnotherWave(const HorizontalDocument &); // before "formulas 5", so that a slab saved then is out of date

// Slab, insulation and soil down to the pipes, weighted by thickness.
struct SlabGround {
    double slabSoilConductivity, slabSoilDiffusivity;
};
SlabGround slabGround(const HorizontalDocument &);

double meanAirTemperature(const HorizontalDocument &); // of the year, above a slab, °F
double meanPipeDepth(const HorizontalDocument &); // ft

// Undisturbed ground there on the warmest and on the coldest day, °F.
Sides<double> designGroundTemp(const HorizontalDocument &);

// Resistance of the ground to the three pulses of heat, averaged over the pipes, h·ft·°F/Btu.
modCalculations::Pulses groundResistance(const HorizontalDocument &, const Sides<int> &peakBlock, double years);

// What the other trenches of the field add to it for each foot of pipe. The pipes of a slab are all in the resistance.
modCalculations::Pulses resistanceOfOtherTrenches(const HorizontalDocument &, const Sides<int> &peakBlock,
                                                  double years);

// Between fluid and ground or slab, h·ft·°F/Btu.
double calculatePipeResistance(const PipeInputs &);                       // of the straight pipe
double calculateEnergySlabThermalResistance(const HorizontalDocument &);  // of the slab with its pipe
double fluidResistance(const HorizontalDocument &);                       // of what the document describes
