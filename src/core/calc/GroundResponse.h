#pragma once

#include "core/base/Units.h"

// The ground's thermal response to pulses of heat. Times are in days, diffusivities in ft²/day and lengths in ft.
namespace modCalculations {

enum Pulse { annualPulse, monthlyPulse, peakPulse };
using Pulses = std::array<double, 3>; // indexed by Pulse

double GFactor(double fourier);
double ExponentialIntegral(double x); // returns ½·E1(x²), for a line source; throws Overflow if x is too large
double RaiseToPower(double x, int n);
double FourierNumber(double diffusivity, double time, double diameter);

// Returns the time from the start of each pulse to the end of the last one. The peak pulse lasts 4 hours, or 12 hours
// if cooling or heating has its peak load in the night block, which is number 3.
Pulses CalculateTimePulses(const Sides<int> &peakBlock, double years);

// Returns the ground's thermal resistance for each of the three pulses, in h·ft·°F/Btu.
Pulses CalculateGroundResistances(const Sides<int> &peakBlock, double diameter, double years, double diffusivity,
                                  double conductivity);

// The inputs for the temperature of undisturbed ground, which follows the seasons.
struct GroundWave {
    double meanTemperature;    // °F
    double surfaceSwing;       // °F, amplitude at the surface
    double surfaceOffset;      // °F, yearly mean at the surface minus meanTemperature
    double diffusivity;
    Sides<double> days;        // the day of the year for each side; if negative, its temperature isn't calculated
    double surfaceLag = 0;     // days by which the surface follows the air
};
// Calculates the temperatures at a depth on the warmest day of the year, for cooling, and on the coldest, for heating.
void CalculateGroundTemperatureAtDepth(Sides<double> &temperatures, double depth, const GroundWave &);

}
