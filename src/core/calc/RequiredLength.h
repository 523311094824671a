#pragma once

#include "GroundResponse.h"

// The sizing equation of a closed ground loop and the long-term temperature penalty of its field.
namespace modCalculations {

struct LengthInputs {
    double boreholeResistance;      // or the pipe's, between fluid and ground, h·ft·°F/Btu
    double shortCircuitFactor = 1;
    Sides<double> peakLoad;         // kBtu/h
    Sides<double> peakDemand;       // kW
    Sides<double> loadFactor;
    double annualGroundLoad;        // kBtu/h
    Pulses groundResistance;        // h·ft·°F/Btu
    Sides<double> groundTemperature, inletTemp, outletTemp; // °F
};

// Length of heat exchanger for each side, ft. Error 11 when the fluid has the temperature of the ground.
Sides<double> CalculateRequiredLength(const LengthInputs &, const Sides<double> &temperaturePenalty);

// Bores of a pattern by their number of direct neighbours.
std::array<int, 5> ClassifyPatternBoreholes(int rowsAcross, int rowsDown);

struct FieldInputs {
    double separation;              // between neighbours, ft
    double radiationLimit;          // ft
    int rowsAcross, rowsDown;
    double diffusivity;             // ft²/day
    double conductivity;            // Btu/(h·ft·°F)
    double years;
    double annualGroundLoad;        // kBtu/h
};

// °F by line sources; positive when the field grows colder. The lengths are those of all bores, ft.
Sides<double> CalculateTemperaturePenalty(const FieldInputs &, const Sides<double> &totalLength);

}
