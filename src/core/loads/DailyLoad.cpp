#include "DailyLoad.h"

#include "LoadsQuantities.h"
#include "MonthlyLoads.h"

#include "core/base/Texts.h"

#include <algorithm>
#include <cmath>

static bool nearlyEqual(double a, double b)
{
    return std::abs(a - b) <= 1e-6 * std::abs(b); // files round
}

// The design day was made of the months, and these still are the zone's: nobody typed another peak.
static bool isFromMonths(const Zone &zone, int side, double peak)
{
    const LoadFigures months = loadFigures(zone, side);
    if (months.total() == 0)
        return false;
    const auto shown = [&](Units units) { return quantity::blockLoad.rounded(months.fullLoad, units); };
    return months.fullLoad == 0 || nearlyEqual(peak, months.fullLoad) || nearlyEqual(peak, shown(Units::English))
        || nearlyEqual(peak, shown(Units::Metric));
}

static double loadOfBlocks(const Zone &zone, int side)
{
    constexpr double blockHours[] = {4, 4, 4, 12};
    double load = 0;
    for (int block = 0; block < 4; ++block)
        load += zone.gains[block][side] * blockHours[block] * zone.days / 7;
    return load;
}

static double loadOfYear(const Zone &zone, int side, double seasonOverYear)
{
    const auto &[morning, noon, afternoon, night] = zone.gains;
    const double peakByDay = std::max({morning[side], noon[side], afternoon[side]});
    const double peak = std::max(peakByDay, night[side]);
    if (seasonOverYear == 0 || peak <= 0 || zone.hours[side] <= 0 || isFromMonths(zone, side, peak))
        return 0;
    // The more hours of the day are known, the less of the load is left for other days.
    const double restOfDay = morning[side] + noon[side] + afternoon[side] - peakByDay;
    const double overYear = night[side] > peakByDay ? 1 : std::max(seasonOverYear - restOfDay / peak, 1.0);
    return 24 * peak * std::min(overYear * zone.hours[side] / hoursPerYear, 1.0);
}

double dailyLoad(const Zone &zone, int side, double seasonOverYear)
{
    return std::max(loadOfBlocks(zone, side), loadOfYear(zone, side, seasonOverYear));
}

bool exceedsItsBlocks(const Zone &zone, int side, double seasonOverYear)
{
    const double ofBlocks = loadOfBlocks(zone, side), load = dailyLoad(zone, side, seasonOverYear);
    return !nearlyEqual(load, ofBlocks);
}

QStringList zonesWithoutHours(const std::vector<Zone> &zones)
{
    QStringList names;
    for (const Zone &zone : zones) {
        const Sides<double> peaks = designPeaks(zone);
        const auto lacksHours = [&](int side) { return peaks[side] > 0 && zone.hours[side] == 0; };
        if (lacksHours(cooling) || lacksHours(heating))
            names.append(zone.name);
    }
    return names;
}

QString withoutHoursMessage(const QStringList &zones)
{
    return modResource::GetResString(Text::ZonesWithoutHours).arg(zones.join(", "));
}
