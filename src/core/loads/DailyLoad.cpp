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

// The year's mean times the season. Months tell that better by their heaviest day, scaled to the zone's own peak. But
// they may be those of another building, over which this one was typed: the zone's hours say so.
static double loadOfYear(const Zone &zone, int side, double seasonOverYear)
{
    constexpr double fewestHours = 0.8, mostHours = 1.2; // over those of the months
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
