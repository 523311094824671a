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

// Estimates the load per day in kBtu from the zone's monthly loads: the mean load per day of the heaviest month.
//
// But the user may have typed another building's peak and full-load hours over imported ones. So the months are scaled
// to the zone's peak. If their full-load hours still differ from the zone's by more than 20 %, they only give a limit
// for `fromYear`, the estimate from the annual load.
static double estimateFromMonths(const YearSummary &months, double zonePeak, double zoneHours, double fromYear)
{
    const double peakOfMonths = months.fullLoad;
    const double scale = peakOfMonths > 0 ? zonePeak / peakOfMonths : 1;
    const int heaviest = months.monthOfLargestDailyLoad();
    const double fromMonths = scale * months.monthlyLoads[heaviest] / daysInMonth[heaviest];
    const double fullLoadHoursOfMonths = scale * months.total() / zonePeak;
    if (zoneHours > 1.2 * fullLoadHoursOfMonths)
        return std::max(fromYear, fromMonths); // a zone with more load than the months has at least their load per day
    if (zoneHours < 0.8 * fullLoadHoursOfMonths)
        return std::min(fromYear, fromMonths); // a zone with less load has at most theirs
    return fromMonths;
}

// Estimates the load per day in the season that decides the size of the field, in kBtu. It is the mean load per day of
// the year, multiplied by `seasonalFactor`, or a better value from the monthly loads if the zone has any. Returns 0 if
// `seasonalFactor` is 0, which switches the estimate off.
static double estimateDailyLoad(const Zone &zone, int side, double seasonalFactor)
{
    const double peak = designPeaks(zone)[side], fullLoadHours = zone.hours[side];
    if (seasonalFactor == 0 || peak == 0 || fullLoadHours <= 0)
        return 0;
    const double fromYear = seasonalFactor * 24 * peak * fullLoadHours / hoursPerYear;
    const YearSummary months = summariseYear(zone, side);
    const bool hasMonthlyTotals = months.total() > 0;
    const double load = hasMonthlyTotals ? estimateFromMonths(months, peak, fullLoadHours, fromYear) : fromYear;
    const double mostLoad = 24 * peak; // if the peak load lasts all day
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
