#pragma once

#include "Zone.h"

inline constexpr std::array<int, 12> daysInMonth{31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};

// Returns the mean load of a month divided by the peak load. `load` is the month's total in kBtu, `peak` is in kBtu/h.
// Returns 0 if the peak is 0.
double loadFactor(double load, double peak, int month);

// The loads of a year, for cooling or for heating.
struct YearOfLoads {
    double fullLoad = 0;                   // the year's peak load, kBtu/h
    std::array<double, 12> monthlyLoads{}; // the total of each month, kBtu

    double total() const;
    double eqvHours() const;             // equivalent full-load hours: the annual load divided by the peak load
    int monthOfLargestDailyLoad() const; // counted from 0; the peak load may be in another month
    double loadFactor() const;           // the mean load of this month, divided by the peak load
};

struct YearSummary : YearOfLoads {
    double peakMax = 0; // the same peak load as fullLoad, but in Btu/h
    int peakMonth = 0;  // the month with the peak load; the last one if several months have it
};
YearSummary summariseYear(const MonthlyLoads &, int side);

// Returns the loads of the four blocks of a design day, in kBtu/h. One block has the peak load. The others have equal
// loads, so that the mean load of the day is peak * loadFactor. The other blocks have no load if the peak alone gives a
// larger mean.
std::array<double, 4> makeDesignDay(double peak, double loadFactor, int side);

// What is known about the cooling or heating loads of a zone in a year. If there is neither a peak nor a monthly load,
// the loads are unknown, unless isZeroAllYear is true.
struct KnownYear : YearOfLoads {
    double givenFullLoadHours = 0;         // from a file; if 0, these hours are calculated from the loads
    bool isZeroAllYear = false;            // whether the side is known to have no load
    std::array<double, 12> monthlyPeaks{}; // the peak load of each month, kBtu/h; all are 0 if they are unknown
};

// Returns what these monthly loads say about each side. `givenSides` says whether a file or a pasted table gave the
// side's months. If so, empty months mean that the side has no load. Otherwise they mean that its loads are unknown.
Sides<KnownYear> yearsFromMonths(const MonthlyLoads &, const Sides<bool> &givenSides);

// Calculates the zone's design day and full-load hours from these loads, for cooling and for heating. A side keeps both
// if its loads are unknown. Returns warnings for the user about monthly totals that have no peak load, or that are too
// large or too small for it.
[[nodiscard]] QStringList setDesignLoads(Zone &, Sides<KnownYear>);
