#pragma once

#include "core/base/Units.h"

// How the ground answers pulses of heat. Times in days, diffusivity in ft²/day, lengths in ft.
namespace modCalculations {

enum Pulse { annualPulse, monthlyPulse, peakPulse };
using Pulses = std::array<double, 3>; // by Pulse

double GFactor(double fourier);
double ExponentialIntegral(double x); // ½·E1(x²), the line source; error 6 where it is too small for a number
double RaiseToPower(double x, int n);
double FourierNumber(double diffusivity, double time, double diameter);

// From the start of each pulse to the end of all. The peak lasts 12 hours when one of the sides has its largest load in
// the night block (3), else 4.
Pulses CalculateTimePulses(const Sides<int> &peakBlock, double years);

// Effective resistances of the three pulses, h·ft·°F/Btu.
Pulses CalculateGroundResistances(const Sides<int> &peakBlock, double diameter, double years, double diffusivity,
                                  double conductivity);

// Undisturbed ground at a depth on the warmest and on the coldest day of the year.
struct GroundWave {
    double meanTemperature;    // °F
    double surfaceSwing;       // °F, amplitude at the surface
    double surfaceOffset;      // °F, by which the surface's mean lies above that of the ground
    double diffusivity;
    Sides<double> days;        // day of the year; below 0: the side keeps its temperature
    double surfaceLag = 0;     // days, of the surface behind the air
};
void CalculateGroundTemperatureAtDepth(Sides<double> &temperatures, double depth, const GroundWave &);

}
