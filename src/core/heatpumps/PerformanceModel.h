#pragma once

#include "HeatPump.h"

// What catalogue pumps deliver and draw. One unit's capacity and power are quadratics in the entering water
// temperature, corrected by cubics in the load's temperature and flow, and linear in the water flow between the two
// rating flows. In milder water than at any rating a quadratic that turns the wrong way ends there, and both stay.

inline constexpr double kBtuPerTon = 12; // an hour of it

struct LoadSide {
    Sides<double> elt{}, elf{}; // entering load temperature, °F; load flow, cfm or gpm, 0 = the nominal flow
};

struct SideRating { // all units together
    double capacity = 0, watts = 0; // kBtu/h, kW
    double efficiency = 0;          // COP
    double flowRate = 0;            // gpm
    double plf = 0;                 // part-load factor
    bool operator==(const SideRating &) const = default;
};

enum class Ending {
    GoverningSide, // fits the pumps to the side with the larger load; the load flow plays no part
    EachSide       // each side as it is, corrected for the load flow
};

// The pumps at the design temperatures and peak loads (kBtu/h).
Sides<SideRating> ratePumps(const pump &, int number, const Sides<double> &peaks, const Sides<double> &inletTemp,
                            double flowPerTon, const LoadSide &, Ending);

// Capacity, power and COP of one unit at any conditions, the water flow in gpm.
SideRating rateUnit(const pump &, int side, double inletTemp, double waterFlow, double elt, double elf);

// The power that the loads of a time step take, without flow corrections: kW for kBtu/h, W for Btu/h. 0 where the pump
// has no data.
Sides<double> LOGetWatts(const pump &, double fluidTemp, const Sides<double> &loads, const Sides<double> &elt);

// Surplus capacity (kBtu/h) of so many units over the peak load, before they are fitted to the governing side.
double capacitySurplus(const pump &, int number, int side, double peak, double inletTemp, double flowPerTon,
                       const LoadSide &, Ending);

// Sums up what the functions above take from a pump, to tell whether its curves have changed since. The temperatures of
// its ratings don't count: they change the curves.
QString sumOfCurves(const pump &);
