#pragma once

#include "core/base/Units.h"

// How the ground's temperature responds to pulses of heat, which are periods of constant heat flow. Times are in days,
// diffusivities in ft²/day and lengths in ft.
namespace modCalculations {

enum Pulse { annualPulse, monthlyPulse, peakPulse };
using Pulses = std::array<double, 3>; // indexed by Pulse

// Returns the G-factor of a cylindrical heat source, from which the ground's thermal resistance follows. Returns 0.13
// if the Fourier number isn't positive.
double GFactor(double fourier);

// Returns ½·E1(x²) for the root x, which describes the temperature around a line source. E1 is the exponential
// integral. Returns 0 if the root isn't positive. Throws Overflow if it is too large.
double ExponentialIntegral(double rootOfArgument);

double RaiseToPower(double x, int positivePower);
double FourierNumber(double diffusivity, double time, double diameter);

// Returns how many days pass from the start of each pulse to the end of the last one. The annual pulse lasts the given
// number of years, and then the monthly pulse lasts 30 days. The peak pulse lasts 4 hours, or 12 hours if cooling or
// heating has its peak load in the night. `peakBlock` is the block of the day with the peak load, from 0 to 3, where 3
// is the night.
Pulses CalculateTimePulses(const Sides<int> &peakBlock, double years);

// Returns the ground's thermal resistance to each of the three pulses, in h·ft·°F/Btu. `peakBlock` is the block of the
// day with the peak load, from 0 to 3.
Pulses CalculateGroundResistances(const Sides<int> &peakBlock, double diameter, double years, double diffusivity,
                                  double conductivity);

// How the temperature at the ground's surface changes over the year. The undisturbed ground below the surface follows
// this change.
struct GroundWave {
    double meanTemperature; // °F
    double surfaceSwing;    // °F, half the difference between the warmest and the coldest day at the surface
    double surfaceOffset;   // °F, by how much the surface's annual mean is above meanTemperature
    double diffusivity;

    // The days of the year with the warmest air, for cooling, and with the coldest air, for heating. If a day is
    // negative, the temperature for this side isn't calculated.
    Sides<double> days;

    double surfaceLag = 0; // by how many days the surface lags behind the air
};
// Calculates the temperatures at this depth on the warmest day of the year, for cooling, and on the coldest day, for
// heating.
void CalculateGroundTemperatureAtDepth(Sides<double> &temperatures, double depth, const GroundWave &);

}
