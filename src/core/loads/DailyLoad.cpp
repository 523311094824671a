#include "DailyLoad.h"

#include "MonthlyLoads.h"
#include "PumpSelection.h"

#include "core/base/Texts.h"

#include <algorithm>
#include <cmath>

static double loadOfBlocks(const Zone &zone, int side)
{
    constexpr double blockHours[] = {4, 4, 4, 12};
    double load = 0;
    for (int block = 0; block < 4; ++block)
        load += zone.gains[block][side] * blockHours[block] * zone.days / 7;
    return load;
}

// The most that a month has a day, over the mean of the year.
static double designMonthOver(const YearOfLoads &year)
{
    const int month = year.designMonth();
    return year.monthlyLoads[month] / daysInMonth[month] / (year.total() / 365);
}

static double loadOfYear(const Zone &zone, int side, double seasonOverYear)
{
    const double peak = designPeaks(zone)[side];
    if (seasonOverYear == 0 || peak == 0 || zone.hours[side] <= 0)
        return 0;
    double hours = zone.hours[side];
    if (const LoadFigures months = loadFigures(zone, side); months.total() > 0) {
        seasonOverYear = designMonthOver(months);
        if (const double exact = months.total() / peak; std::abs(exact - hours) <= 0.5) // the zone has them rounded
            hours = exact;
    }
    return 24 * peak * std::min(seasonOverYear * hours / hoursPerYear, 1.0);
}

double dailyLoad(const Zone &zone, int side, double seasonOverYear)
{
    return std::max(loadOfBlocks(zone, side), loadOfYear(zone, side, seasonOverYear));
}

bool exceedsItsBlocks(const Zone &zone, int side, double seasonOverYear)
{
    constexpr double rounding = 1 + 1e-6; // of files
    return loadOfYear(zone, side, seasonOverYear) > rounding * loadOfBlocks(zone, side);
}

bool awaitsUpdate(const Loads &loads)
{
    return loads.openMonths && !loads.ZoneList.front().MonthlyLoads::operator==(loads.openMonths->before);
}

std::vector<Zone> zonesOfDesignDay(const Loads &loads)
{
    std::vector<Zone> zones = loads.ZoneList;
    if (awaitsUpdate(loads))
        static_cast<MonthlyLoads &>(zones.front()) = loads.openMonths->before;
    return zones;
}

QStringList sidesWithoutHours(const std::vector<Zone> &zones)
{
    return loadedSides(zones, [](const Zone &zone, int side) { return zone.hours[side] == 0; });
}

QString withoutHoursMessage(const QStringList &sides, bool asRunningTime)
{
    const Text text = asRunningTime ? Text::ZonesWithoutRunningTime : Text::ZonesWithoutHours;
    return modResource::GetResString(text).arg(sides.join(", "));
}
