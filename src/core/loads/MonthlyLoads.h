#pragma once

#include "Zone.h"

inline constexpr std::array<int, 12> daysInMonth{31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};

// A month's load in kBtu over what a month at the peak, kBtu/h, would give; 0 without a peak.
double loadFactor(double load, double peak, int month);

// One side's monthly loads in kBtu, and the year's peak in kBtu/h.
struct YearOfLoads {
    double fullLoad = 0;
    std::array<double, 12> monthlyLoads{};

    double total() const;
    double eqvHours() const;   // hours at the peak that give the year's load
    int designMonth() const;   // the one with the most heat a day, whichever has the peak
    double loadFactor() const; // its load over what it would have at the peak
};

struct LoadFigures : YearOfLoads {
    double peakMax = 0; // Btu/h
    int peakMonth = 0;  // the later one of equal peaks
};
LoadFigures loadFigures(const MonthlyLoads &, int side);

// The four blocks of a day with the peak (kBtu/h) in one and the rest of the day's load spread over the others.
std::array<double, 4> designDay(double peak, double loadFactor, int side);

// What is known of the year of a zone's side.
struct KnownYear : YearOfLoads {
    double givenHours = 0; // at the peak; 0: those of the loads
    bool hasNoLoad = false;
};
// Of twelve months. Where a file or a pasted table has told them, a side without any has no load.
Sides<KnownYear> knownYears(const MonthlyLoads &, const Sides<bool> &told);

// Gives the zone the design day and full-load hours of these years. What isn't known stays: loads without a peak count
// with the zone's own, and a peak without loads scales the zone's day and leaves its hours. Days made of loads belong
// to a week of seven days; where the other side keeps its day, the days a week stay and have the whole week's load.
// Returns what is to be said of sides that have loads, but no peak at all.
QStringList setDesignLoads(Zone &, Sides<KnownYear>);
