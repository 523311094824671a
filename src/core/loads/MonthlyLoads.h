#pragma once

#include "Zone.h"

inline constexpr std::array<int, 12> daysInMonth{31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};

// One side of twelve months.
struct LoadFigures {
    double yearTotal = 0;  // kBtu
    double peakMax = 0;    // Btu/h
    double eqvHours = 0;   // hours at the peak that give the year's load
    double loadFactor = 0; // of the governing month: its load over a month at the peak
    int month = 0;         // the governing month: the largest peak, then the largest total, then the later one
};
LoadFigures loadFigures(const MonthlyLoads &, int side);

// A month's load in kBtu over what a month at the peak, kBtu/h, would give; 0 without a peak.
double loadFactor(double load, double peak, int month);

// What the hours calculator works on: one side's monthly loads in kBtu and a peak in kBtu/h.
struct YearOfLoads {
    double fullLoad = 0;
    std::array<double, 12> monthlyLoads{};

    double eqvHours() const;
    double loadFactor() const; // of the month with the largest load
};

// The four blocks of a day with the peak (kBtu/h) in one and the rest of the day's load spread over the others.
std::array<double, 4> designDay(double peak, double loadFactor, double days, int side);

// Gives the zone one side's peak (kBtu/h), full-load hours and design day, for seven days a week.
void setDesignLoads(Zone &, int side, double peak, double eqvHours, double loadFactor);

// Replaces the zone's loads by monthly ones, hourly loads included.
void setMonthlyLoads(Zone &, const MonthlyLoads &, const Sides<double> &eqvHours);

// Turns the zone's own monthly loads into its design day and full-load hours; its days a week stay.
void updateFromMonthlyLoads(Zone &);
