#pragma once

#include "Zone.h"

inline constexpr std::array<int, 12> daysInMonth{31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};

// Returns a month's mean load divided by the peak load, or 0 without a peak. The load is in kBtu, the peak in kBtu/h.
double loadFactor(double load, double peak, int month);

// The loads of a year, for cooling or for heating.
struct YearOfLoads {
    double fullLoad = 0; // the peak load, kBtu/h
    std::array<double, 12> monthlyLoads{}; // kBtu

    double total() const;
    double eqvHours() const;   // equivalent full-load hours: the annual load divided by the peak load
    int designMonth() const;   // the month with the most load per day; the peak may be in another month
    double loadFactor() const; // of the design month
};

struct YearSummary : YearOfLoads {
    double peakMax = 0; // Btu/h
    int peakMonth = 0;  // the last month with this peak
};
YearSummary summariseYear(const MonthlyLoads &, int side);

// Returns the loads of the four blocks of a design day, in kBtu/h. One block has the peak load. The others share the
// rest of the day's load, so that the day's mean is peak * loadFactor.
std::array<double, 4> makeDesignDay(double peak, double loadFactor, int side);

// What is known about a zone's cooling or heating loads of a year. Without a peak and months, nothing is known.
struct KnownYear : YearOfLoads {
    double givenHours = 0; // full-load hours; if 0, they are calculated from the loads
    bool hasNoLoad = false;
};

// Returns what these monthly loads tell about each side. `givenSides` says whether a file or a pasted table gave the side's
// months. If so, a side without any load in them is known to have none.
Sides<KnownYear> yearsFromMonths(const MonthlyLoads &, const Sides<bool> &givenSides);

// Calculates the zone's design day and full-load hours from the loads of these years. If only the monthly totals are
// known, the zone's own peak is used. If only the peak is known, the zone's design day is scaled to this peak, and the
// hours stay.
//
// Monthly totals contain all days, so the zone gets seven days a week. But if the other side keeps its own design day,
// the days a week stay, and each of these days gets a larger part of the week's load.
//
// Returns warnings for the user: of a side that has monthly totals but no peak at all, and of a total that is larger
// than the peak can give in the whole month.
QStringList setDesignLoads(Zone &, Sides<KnownYear>);
