#pragma once

#include "Zone.h"

#include <QStringList>

// The load of a zone's design day stands for the mean of the time that sizes a field. The blocks may be those of a mild
// day, or hold a peak alone. With its full-load hours the peak gives the year's mean, and that the least load of the
// time with the most.

// That time's load over the year's.
inline constexpr double designMonthOverYear = 2; // in ordinary climates 1.8 to 2.7
inline constexpr double coldestWeeksOverYear = 3;

double dailyLoad(const Zone &, int side, double seasonOverYear); // kBtu

// With a peak load but no full-load hours on a side: of these the year has no heat.
QStringList zonesWithoutHours(const std::vector<Zone> &);
QString withoutHoursMessage(const QStringList &zones);

// The year has more than the blocks say.
bool exceedsItsBlocks(const Zone &, int side, double seasonOverYear);
