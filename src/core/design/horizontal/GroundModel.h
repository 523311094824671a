#pragma once

#include "HorizontalDocument.h"

// The ground around the pipes of a trench or an energy slab.

// The yearly wave of the surface temperature, which reaches into the ground. Above a slab, it is calculated from the
// monthly temperatures of the air space.
struct SurfaceWave {
    double airTemperatureSwing;          // °F
    Sides<double> extremeTemperatureDay; // days of the year: warmest, coldest
    double slabTemperatureOffset;        // °F by which the surface is warmer than the ground in the yearly mean
};
SurfaceWave surfaceWave(const HorizontalDocument &);
// Returns whether earlier versions calculated this slab with another surface wave, so that its saved results are out of
// date. See `formulas`.
bool waveDiffersFromOlderVersions(const HorizontalDocument &);

// The average properties of slab, insulation and soil down to the pipes, weighted by thickness.
struct SlabGround {
    double slabSoilConductivity, slabSoilDiffusivity;
};
SlabGround slabGround(const HorizontalDocument &);

double meanAirTemperature(const HorizontalDocument &); // °F, yearly mean above a slab
double meanPipeDepth(const HorizontalDocument &); // ft

// Returns the temperature of undisturbed ground at the depth of the pipes in °F, on the warmest and on the
// coldest day of the year.
Sides<double> designGroundTemp(const HorizontalDocument &);

// Returns the thermal resistance of the ground for each of the three pulses of heat, as an average of all
// pipes, in h·ft·°F/Btu.
modCalculations::Pulses groundResistance(const HorizontalDocument &, const Sides<int> &peakBlock, double years);

// Returns how much the other trenches of the field add to this resistance for each foot of pipe. Returns 0 for a slab,
// because groundResistance includes all its pipes.
modCalculations::Pulses resistanceOfOtherTrenches(const HorizontalDocument &, const Sides<int> &peakBlock,
                                                  double years);

// Return the thermal resistance between the fluid and the ground or slab, in h·ft·°F/Btu.
double calculatePipeResistance(const PipeInputs &);                       // of a straight pipe
double calculateEnergySlabThermalResistance(const HorizontalDocument &);  // of the slab with its pipe
double fluidResistance(const HorizontalDocument &);                       // of the document's pipe, coil or slab
