#pragma once

#include "Zone.h"

#include <QStringList>

struct Loads;

// The size of a field depends on the peak load and on the load per day. The load per day is taken from the four blocks
// of the design day. But the user may have entered the blocks of a mild day, or only a peak. So a second value is
// estimated from the peak and the full-load hours of the year, and the larger value is used.

// The usual values of `seasonalFactor`, for bores and for trenches. This is the load per day in the season that decides
// the size of the field, divided by the mean load per day of the year. With 0, nothing is estimated from the year.
inline constexpr double designMonthFactor = 2; // 1.8 to 2.7 in ordinary climates
inline constexpr double coldestWeeksFactor = 3;

// Returns the load per day in kBtu with which a field is sized.
double dailyLoad(const Zone &, int side, double seasonalFactor);

// Returns whether the user has changed the monthly loads, but hasn't pressed Update yet.
bool hasUnappliedMonths(const Loads &);

// Returns the zones for sizing a field. Monthly loads that await Update are replaced by the former ones.
std::vector<Zone> zonesWithAppliedMonths(const Loads &);

// Returns the sides of zones with a peak load but without full-load hours, as in "Zone 2 (Heating)". They have no
// annual load.
QStringList sidesWithoutFullLoadHours(const std::vector<Zone> &);

// Returns a warning that names these sides. Residential windows call the full-load hours "running time".
QString missingHoursMessage(const QStringList &sides, bool asRunningTime);

// Returns whether the annual load needs more per day than the four blocks of the design day have.
bool annualLoadExceedsBlocks(const Zone &, int side, double seasonalFactor);
