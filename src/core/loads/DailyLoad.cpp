#include "DailyLoad.h"

#include "MonthlyLoads.h"
#include "PumpSelection.h"

#include "core/base/Texts.h"

#include <algorithm>

static double loadOfBlocks(const Zone &zone, int side)
{
    constexpr double blockHours[] = {4, 4, 4, 12};
    double load = 0;
    for (int block = 0; block < 4; ++block)
        load += zone.gains[block][side] * blockHours[block] * zone.days / 7;
    return load;
}

// Estimates the load per day from the annual load: the mean over the year times `seasonOverYear`.
//
// Monthly loads give a better value: the mean day of the month with the most load per day, scaled to the zone's peak.
// But the monthly loads may belong to another building if the user typed new loads over imported ones. Then the zone's
// full-load hours differ from those of the months. If the zone has far more hours, the larger of both values is used.
// If it has far fewer, the smaller one is used.
static double loadOfYear(const Zone &zone, int side, double seasonOverYear)
{
    constexpr double fewestHours = 0.8, mostHours = 1.2; // the zone's hours divided by those of the months
    const double peak = designPeaks(zone)[side], hours = zone.hours[side];
    if (seasonOverYear == 0 || peak == 0 || hours <= 0)
        return 0;
    double load = seasonOverYear * 24 * peak * hours / hoursPerYear;
    if (const LoadFigures months = loadFigures(zone, side); months.total() > 0) {
        const double scale = months.fullLoad > 0 ? peak / months.fullLoad : 1;
        const int month = months.designMonth();
        const double heaviestDay = scale * months.monthlyLoads[month] / daysInMonth[month];
        const double hoursOfMonths = scale * months.total() / peak;
        if (hours >= fewestHours * hoursOfMonths)
            load = std::max(load, heaviestDay);
        if (hours <= mostHours * hoursOfMonths)
            load = std::min(load, heaviestDay);
    }
    return std::min(load, 24 * peak);
}

double dailyLoad(const Zone &zone, int side, double seasonOverYear)
{
    return std::max(loadOfBlocks(zone, side), loadOfYear(zone, side, seasonOverYear));
}

bool exceedsItsBlocks(const Zone &zone, int side, double seasonOverYear)
{
    constexpr double rounding = 1 + 1e-6; // files round the loads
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
