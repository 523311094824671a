#pragma once

#include "GroundResponse.h"

// The sizing equation of a closed ground loop and the long-term temperature penalty of its field.
namespace modCalculations {

struct SizingInputs {
    Sides<double> resistance;       // between fluid and ground, h·ft·°F/Btu
    double shortCircuitFactor = 1;
    Sides<double> peakLoad;         // kBtu/h
    Sides<double> peakDemand;       // kW
    Sides<double> loadFactor;
    double annualGroundLoad;        // kBtu/h
    Pulses groundResistance;        // h·ft·°F/Btu
};

// How far the fluid of a side, as a mean of inlet and outlet, lies below the undisturbed ground at the end of the years,
// times the length of the heat exchanger: °F·ft, negative in cooling. The year's pulse and the field's penalty, also
// times its length, count for the side alone that they work against: the other has its peak in the first year too.
double CalculateTemperatureDrop(int side, const SizingInputs &, double fieldPenalty);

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

// °F by line sources; positive when the field grows colder. The length is that of all bores, ft.
double CalculateTemperaturePenalty(const FieldInputs &, double totalLength);

}
