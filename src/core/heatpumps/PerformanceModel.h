#pragma once

#include "HeatPump.h"

// Calculates the capacity of heat pumps from the catalogue, and the power that they draw.
//
// For one unit, both are quadratic functions of the entering water temperature. They are corrected for the temperature
// and the flow on the building's side by cubic functions, and for the water flow by a straight line through the two
// rating flows.
//
// The water may be milder than at any rating: warmer in heating, or colder in cooling. There a quadratic function can
// turn, so that milder water would make the pump worse. From this point on, capacity and power stay constant.

inline constexpr double kBtuPerTon = 12; // kBtu/h

// The conditions on the building's side of a heat pump, where it delivers heat or cold.
struct LoadSide {
    Sides<double> elt{}, elf{}; // entering temperature in °F; flow in cfm or gpm, 0: the nominal flow
};

// The values of all units together.
struct SideRating {
    double capacity = 0, watts = 0; // kBtu/h, kW
    double efficiency = 0;          // COP
    double flowRate = 0;            // gpm
    double plf = 0;                 // part-load factor
    bool operator==(const SideRating &) const = default;
};

// How the heat pumps of a zone are rated.
enum class RatingMethod {
    // For a whole building as one zone. If the pumps are too small for the governing side, both sides are rated with
    // more capacity. The flow on the building's side is ignored.
    GoverningSide,
    // For single zones. Each side is rated by itself and corrected for the flow on the building's side.
    EachSide
};

// Returns the ratings of a number of units under the peak loads in kBtu/h, at these entering water temperatures.
Sides<SideRating> ratePumps(const pump &, int number, const Sides<double> &peaks, const Sides<double> &inletTemp,
                            double flowPerTon, const LoadSide &, RatingMethod);

// Returns capacity, power and COP of one unit at any conditions. The water flow is in gpm.
SideRating rateUnit(const pump &, int side, double inletTemp, double waterFlow, double elt, double elf);

// Returns the power that the pump draws for the loads of a time step: in kW for loads in kBtu/h, in W for loads in
// Btu/h. Flows are ignored. The result is 0 for a side on which the pump has no capacity.
Sides<double> LOGetWatts(const pump &, double fluidTemp, const Sides<double> &loads, const Sides<double> &elt);

// Returns the capacity of a number of units minus the peak load, in kBtu/h. The result is negative if the units are too
// small.
double capacitySurplus(const pump &, int number, int side, double peak, double inletTemp, double flowPerTon,
                       const LoadSide &, RatingMethod);

// Returns a checksum of the coefficients and flows that the functions above use. It shows whether a pump was changed in
// the catalogue. The temperatures of the ratings aren't included, because a change of them changes the coefficients.
QString checksumOfCurves(const pump &);
