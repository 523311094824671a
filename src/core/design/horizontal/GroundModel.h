#pragma once

#include "HorizontalDocument.h"

// The ground around the pipes of a trench or an energy slab.

// How the temperature at the surface of the ground changes over the year. Above a slab, this is calculated from the
// monthly temperatures of the air.
struct SurfaceWave {
    double airTemperatureSwing;          // °F between the yearly mean and the warmest or coldest day
    Sides<double> extremeTemperatureDay; // the warmest and the coldest day, counted from 1 January
    double slabTemperatureOffset;        // °F by which the yearly mean at the surface is higher than in the ground
};
// Returns how the temperature at the surface of the ground changes over the year, like a wave with its highest point in
// summer and its lowest in winter. The user types this wave for trenches. Above an energy slab, it follows from the
// monthly temperatures of the air.
SurfaceWave surfaceWave(const HorizontalDocument &);
// Returns whether earlier versions calculated this slab with other temperatures at the surface: they took the warmest
// month for the warmest time, and the insulation for soil. Its saved results are then out of date, see `formulas`.
bool slabTemperatureWaveDiffersFromOlderVersions(const HorizontalDocument &);

// The average properties of slab, insulation and soil down to the pipes, weighted by thickness.
struct SlabGround {
    double slabSoilConductivity, slabSoilDiffusivity;
};
SlabGround averageSlabGround(const HorizontalDocument &);

double meanAirTemperature(const HorizontalDocument &); // yearly mean above a slab, °F
double meanPipeDepth(const HorizontalDocument &); // ft

// Returns the temperature of undisturbed ground at the depth of the pipes in °F, on the warmest and on the
// coldest day of the year.
Sides<double> designGroundTemp(const HorizontalDocument &);

// Returns the thermal resistance of the ground in h·ft·°F/Btu, as an average for all pipes of a trench or slab. There
// is one value for each of the three pulses of heat: over the years, over a month and during the peak.
modCalculations::Pulses groundResistance(const HorizontalDocument &, const Sides<int> &peakBlock, double years);

// Returns how much the other trenches of the field add to the thermal resistance of the ground around a trench, for
// each foot of pipe. There is one value for each of three pulses of heat, which follow each other: the first lasts for
// years, the second for a month, and the last for the hours of the peak load. Returns 0 for a slab, because
// groundResistance already includes all pipes of a slab.
modCalculations::Pulses resistanceOfOtherTrenches(const HorizontalDocument &, const Sides<int> &peakBlock,
                                                  double years);

// Returns the thermal resistance between the fluid and the outside of a straight pipe, in h·ft·°F/Btu.
double calculatePipeResistance(const PipeInputs &);
// Returns the thermal resistance of a pipe together with the slab around it, in h·ft·°F/Btu.
double calculateEnergySlabThermalResistance(const HorizontalDocument &);
// Returns the thermal resistance between the fluid and the ground for this design, in h·ft·°F/Btu. The pipe of a slinky
// coil has half the resistance of a straight pipe.
double fluidResistance(const HorizontalDocument &);
