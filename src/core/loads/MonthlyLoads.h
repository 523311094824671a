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

// Gives the zone one side's peak (kBtu/h), full-load hours and design day. They are those of a week of seven days; if
// the other side has loads, its days a week stay, and these days have the whole week's load.
void setDesignLoads(Zone &, int side, double peak, double eqvHours, double loadFactor);

// Replaces the zone's loads by monthly ones, hourly loads included.
void setMonthlyLoads(Zone &, const MonthlyLoads &, const Sides<double> &eqvHours);

// Turns the zone's own monthly loads into its design day and full-load hours. A side that has none now and had none
// before keeps what was typed.
void updateFromMonthlyLoads(Zone &, const Zone &before);
