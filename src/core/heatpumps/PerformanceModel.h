#pragma once

#include "HeatPump.h"

// Calculates the capacity of heat pumps, and the power that they draw, from the curves of the catalogue.
//
// For one unit, both are quadratic functions of the entering water temperature. Cubic functions correct them for the
// temperature and the flow on the building's side. With the water flow, they change along a straight line through their
// values at the two rating flows.
//
// The water can be milder than at any rating: warmer in heating, or colder in cooling. There a quadratic function may
// turn, so that milder water would make the pump worse. From this point on, capacity and power stay constant.

inline constexpr double kBtuPerTon = 12; // kBtu/h

// The conditions on the building's side of a heat pump, where it delivers heat or cold.
struct LoadSide {
    // The entering temperature in °F, and the flow in cfm or gpm. A flow of 0 stands for the nominal flow.
    Sides<double> elt{}, elf{};
};

// Ratings of one or several units together, for cooling or for heating.
struct SideRating {
    double capacity = 0, watts = 0; // kBtu/h, kW
    double efficiency = 0;          // COP
    double flowRate = 0;            // gpm
    double plf = 0;                 // part-load factor
    bool operator==(const SideRating &) const = default;
};

// The two ways to rate heat pumps.
enum class RatingMethod {
    // For a whole building as one zone. The governing side is cooling or heating, whichever has the larger peak load in
    // proportion to its capacity. If the pumps are too small for this load, the capacities for cooling and heating are
    // both raised. The flow on the building's side is ignored.
    WholeBuilding,
    // For single zones. Cooling and heating are rated separately, and corrected for the flow on the building's side.
    EachZone
};

// Returns the ratings of `unitCount` units together, for cooling and for heating. Peak loads are in kBtu/h,
// temperatures in °F, and `flowPerTon` is in gpm per ton.
Sides<SideRating> ratePumps(const pump &, int unitCount, const Sides<double> &peaks, const Sides<double> &inletTemp,
                            double flowPerTon, const LoadSide &, RatingMethod);

// Returns capacity, power and COP of one unit. The water flow is in gpm. `loadTemp` and `loadFlow` are the entering
// temperature and the flow on the building's side. If `loadFlow` is 0, there is no correction for this flow.
SideRating rateUnit(const pump &, int side, double inletTemp, double waterFlow, double loadTemp, double loadFlow);

// Returns the power that a pump draws for these cooling and heating loads: in kW for loads in kBtu/h, or in W for loads
// in Btu/h. Corrections for flows are left out. The result is 0 for a side on which the pump has no capacity.
Sides<double> LOGetWatts(const pump &, double fluidTemp, const Sides<double> &loads, const Sides<double> &elt);

// Returns by how much the capacity of `unitCount` units exceeds the peak load, in kBtu/h. The result is negative if the
// units are too small.
double capacitySurplus(const pump &, int unitCount, int side, double peak, double inletTemp, double flowPerTon,
                       const LoadSide &, RatingMethod);

// Returns a checksum of the coefficients and flows from which a pump's capacity and power are calculated. It shows
// whether the pump has changed in the catalogue. The temperatures of the ratings aren't included, because changing them
// changes the coefficients, too.
QString checksumOfCurves(const pump &);
