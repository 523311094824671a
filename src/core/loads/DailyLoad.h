#pragma once

#include "Zone.h"

#include <QStringList>

struct Loads;

// The load of a zone's design day stands for the mean of the time that sizes a field. The blocks may be those of a mild
// day, or hold a peak alone. With its full-load hours the peak gives the year's mean, and that the least load of the
// time with the most. So more load, hours or days a week never make a day with less.

// That time's load over the year's, where no months tell it.
inline constexpr double designMonthOverYear = 2; // in ordinary climates 1.8 to 2.7
inline constexpr double coldestWeeksOverYear = 3;

double dailyLoad(const Zone &, int side, double seasonOverYear); // kBtu

// Months that are being edited count from Update on. Until then the design day goes by the former ones.
bool awaitsUpdate(const Loads &);
std::vector<Zone> zonesOfDesignDay(const Loads &);

// With a peak load but no full-load hours: of these the year has no heat.
QStringList sidesWithoutHours(const std::vector<Zone> &);
QString withoutHoursMessage(const QStringList &sides, bool asRunningTime);

// The year has more than the blocks say.
bool exceedsItsBlocks(const Zone &, int side, double seasonOverYear);
