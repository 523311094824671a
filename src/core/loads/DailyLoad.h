#pragma once

#include "Zone.h"

#include <QStringList>

struct Loads;

// The size of a field depends on the peak load and on the load per day. The load per day is that of the four blocks of
// the design day, averaged over the week. But the user may have entered the blocks of a mild day, or only a peak. So a
// second value is estimated from the annual load, and the larger value is used.

// The estimate multiplies the year's mean load per day by a seasonal factor: the load per day in the season that
// decides the size of the field, divided by the mean of the year. In ordinary climates the factor of the design month
// is 1.8 to 2.7. A factor of 0 switches the estimate off.
inline constexpr double designMonthFactor = 2; // for bores
inline constexpr double coldestWeeksFactor = 3; // for trenches

// Returns the load per day in kBtu with which a field is sized: that of the design day's blocks, or the estimate from
// the annual load if this is larger.
double dailyLoad(const Zone &, int side, double seasonalFactor);

// Returns whether the user has changed the monthly loads, but hasn't pressed Update yet.
bool hasUnappliedMonths(const Loads &);

// Returns the zones with which a field is sized. If the user has changed monthly loads, but hasn't pressed Update yet,
// these zones have the former monthly loads.
std::vector<Zone> zonesWithoutUnappliedMonths(const Loads &);

// Returns the names of all sides that have a peak load but no full-load hours, such as "Zone 2 (Heating)". The annual
// load of these sides is 0, so the user should be warned.
QStringList sidesWithoutFullLoadHours(const std::vector<Zone> &);

// Returns a warning that these sides have no full-load hours. Pass true as `asRunningTime` for a Residential window,
// which calls the full-load hours "running time".
QString missingHoursMessage(const QStringList &sides, bool asRunningTime);

// Returns whether the annual load gives a larger load per day than the four blocks of the design day.
bool annualLoadExceedsBlocks(const Zone &, int side, double seasonalFactor);
