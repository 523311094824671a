#include "DailyLoad.h"

#include "MonthlyLoads.h"
#include "PumpSelection.h"

#include "core/base/Texts.h"

#include <algorithm>

// Returns the load per day of the design day's four blocks, averaged over a week. With five days a week, this is five
// sevenths of the design day's load.
static double dailyLoadOfBlocks(const Zone &zone, int side)
{
    constexpr double blockHours[] = {4, 4, 4, 12}, daysOfWeek = 7;
    double load = 0;
    for (int block = 0; block < 4; ++block)
        load += zone.gains[block][side] * blockHours[block] * zone.days / daysOfWeek;
    return load;
}

// Estimates the load per day in the season that decides the size of the field, in kBtu. It is the mean load per day of
// the year, multiplied by `seasonalFactor`.
//
// If the zone has monthly loads, these give a better value: the mean load per day of the heaviest month, scaled to the
// zone's peak. But the user may have typed another building's loads over imported ones, so that the months no longer
// agree with the zone's full-load hours. Then the months only give a limit for the value from the annual load.
static double estimateDailyLoad(const Zone &zone, int side, double seasonalFactor)
{
    const double peak = designPeaks(zone)[side], hours = zone.hours[side];
    if (seasonalFactor == 0 || peak == 0 || hours <= 0)
        return 0;
    const double mostLoad = 24 * peak; // if the peak load lasts all day
    const double fromYear = seasonalFactor * 24 * peak * hours / hoursPerYear;
    const YearSummary months = summariseYear(zone, side);
    const bool hasMonthlyTotals = months.total() > 0;
    if (!hasMonthlyTotals)
        return std::min(fromYear, mostLoad);

    const double scale = months.fullLoad > 0 ? peak / months.fullLoad : 1; // from the months' peak to the zone's
    const int heaviest = months.monthOfLargestDailyLoad();
    const double fromMonths = scale * months.monthlyLoads[heaviest] / daysInMonth[heaviest];
    const double hoursOfMonths = scale * months.total() / peak;
    double load = fromMonths;
    if (hours > 1.2 * hoursOfMonths)
        load = std::max(fromYear, fromMonths); // a zone with more load than the months has at least their load per day
    else if (hours < 0.8 * hoursOfMonths)
        load = std::min(fromYear, fromMonths); // a zone with less load has at most theirs
    return std::min(load, mostLoad);
}

double dailyLoad(const Zone &zone, int side, double seasonalFactor)
{
    return std::max(dailyLoadOfBlocks(zone, side), estimateDailyLoad(zone, side, seasonalFactor));
}

bool annualLoadExceedsBlocks(const Zone &zone, int side, double seasonalFactor)
{
    constexpr double rounding = 1 + 1e-6; // a tolerance, because files round the loads
    return estimateDailyLoad(zone, side, seasonalFactor) > rounding * dailyLoadOfBlocks(zone, side);
}

bool hasUnappliedMonths(const Loads &loads)
{
    if (!loads.openMonths)
        return false;
    const MonthlyLoads &now = loads.ZoneList.front(), &before = loads.openMonths->before;
    return now != before;
}

std::vector<Zone> zonesWithoutUnappliedMonths(const Loads &loads)
{
    std::vector<Zone> zones = loads.ZoneList;
    if (hasUnappliedMonths(loads))
        zones.front().setMonthlyLoads(loads.openMonths->before);
    return zones;
}

QStringList sidesWithoutFullLoadHours(const std::vector<Zone> &zones)
{
    return namesOfLoadedZoneSides(zones, [](const Zone &zone, int side) { return zone.hours[side] == 0; });
}

QString missingHoursMessage(const QStringList &sides, bool asRunningTime)
{
    const Text text = asRunningTime ? Text::ZonesWithoutRunningTime : Text::ZonesWithoutHours;
    return modResource::GetResString(text).arg(sides.join(", "));
}
