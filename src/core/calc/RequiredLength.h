#pragma once

#include "GroundResponse.h"

// Calculates the length that a closed ground loop needs, and the temperature penalty of its bore field.
namespace modCalculations {

struct SizingInputs {
    Sides<double> resistance;       // thermal resistance between fluid and ground, h·ft·°F/Btu
    double shortCircuitFactor = 1;
    Sides<double> peakLoad;         // kBtu/h
    Sides<double> peakDemand;       // kW
    Sides<double> loadFactor;
    double annualGroundLoad;        // kBtu/h; the mean over the year, positive if heat is taken from the ground
    Pulses groundResistance;        // h·ft·°F/Btu
};

// Returns how much colder the fluid is than the undisturbed ground at the end of the prediction time, multiplied by the
// length of the heat exchanger, in °F·ft. Dividing the result by the permitted difference gives the required length.
// The fluid's temperature is the mean of inlet and outlet. In cooling the fluid is warmer than the ground, so the
// result is negative.
//
// fieldPenalty says how much colder neighbouring bores make the ground over the years, also multiplied by the length.
// It is negative if they make it warmer. The penalty and the annual load are only added for the side that needs a
// longer loop because of them. The other side is sized for its peak load in the first year.
double degreeFeetNeeded(int side, const SizingInputs &, double fieldPenalty);

using BoresByNeighbours = std::array<int, 5>; // the numbers of bores with 0, 1, 2, 3 and 4 direct neighbours

// Counts the bores of a rectangular pattern by the number of their direct neighbours.
BoresByNeighbours ClassifyPatternBoreholes(int rowsAcross, int rowsDown);

struct FieldInputs {
    double separation;              // ft, the distance between neighbouring bores
    double radiationLimit;          // ft, the distance up to which bores affect each other
    int rowsAcross, rowsDown;
    double diffusivity;             // ft²/day
    double conductivity;            // Btu/(h·ft·°F)
    double years;
    double annualGroundLoad;        // kBtu/h
};

// Returns the temperature penalty of a field in °F. It is positive if the ground gets colder over the years.
// `totalLength` is the length of all bores together, in ft.
double CalculateTemperaturePenalty(const FieldInputs &, double totalLength);

}
