#include "MonthlyLoads.h"

#include "PumpSelection.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"

#include <algorithm>
#include <numeric>

double loadFactor(double load, double peak, int month)
{
    return quotientOrZero(load, peak * 24 * daysInMonth[month]);
}

double YearOfLoads::total() const
{
    return std::accumulate(monthlyLoads.begin(), monthlyLoads.end(), 0.0);
}

double YearOfLoads::eqvHours() const
{
    return fullLoad > 0 ? total() / fullLoad : 0;
}

int YearOfLoads::designMonth() const
{
    int most = 0;
    for (int month = 1; month < 12; ++month) {
        if (monthlyLoads[month] / daysInMonth[month] > monthlyLoads[most] / daysInMonth[most])
            most = month;
    }
    return most;
}

double YearOfLoads::loadFactor() const
{
    const int month = designMonth();
    return fullLoad > 0 ? ::loadFactor(monthlyLoads[month], fullLoad, month) : 0;
}

LoadFigures loadFigures(const MonthlyLoads &loads, int side)
{
    LoadFigures result;
    for (int month = 0; month < 12; ++month) {
        result.monthlyLoads[month] = loads.totalLoads[month][side];
        if (loads.peakLoads[month][side] >= result.peakMax) {
            result.peakMax = loads.peakLoads[month][side];
            result.peakMonth = month;
        }
    }
    result.fullLoad = result.peakMax / 1000;
    return result;
}

std::array<double, 4> designDay(double peak, double loadFactor, int side)
{
    constexpr double peakAlone = 4 / 24.0; // the load factor of one block at the peak
    const double factor = std::min(loadFactor, 1.0);
    const double rest = factor > peakAlone ? (24 * peak * factor - 4 * peak) / 20 : 0;
    std::array<double, 4> blocks{rest, rest, rest, rest};
    blocks[side == cooling ? 1 : 0] = peak;
    return blocks;
}

void setDesignLoads(Zone &zone, int side, double peak, double eqvHours, double loadFactor)
{
    constexpr double wholeWeek = 7;
    if (zone.days == 0 || designPeaks(zone)[1 - side] == 0)
        zone.days = wholeWeek;
    const auto blocks = designDay(peak, loadFactor * wholeWeek / zone.days, side);
    for (int block = 0; block < 4; ++block)
        zone.gains[block][side] = blocks[block];
    zone.hours[side] = nearest16(std::min<double>(eqvHours, hoursPerYear));
}

void setMonthlyLoads(Zone &zone, const MonthlyLoads &loads, const Sides<double> &eqvHours)
{
    static_cast<MonthlyLoads &>(zone) = loads;
    zone.hourlyLoads.clear();
    zone.hourlyLoadsFile.clear();
    zone.gains = {};
    for (int side : {cooling, heating}) {
        const LoadFigures year = loadFigures(loads, side);
        setDesignLoads(zone, side, year.fullLoad, eqvHours[side], year.loadFactor());
    }
}

void updateFromMonthlyLoads(Zone &zone, const Zone &before)
{
    const auto fromMonths = [&](int side) { return zone.hasMonths(side) || before.hasMonths(side); };
    if (fromMonths(cooling) && fromMonths(heating))
        zone.gains = {}; // no loads are left for which the days a week were typed
    for (int side : {cooling, heating}) {
        const LoadFigures year = loadFigures(zone, side);
        if (fromMonths(side))
            setDesignLoads(zone, side, year.fullLoad, year.eqvHours(), year.loadFactor());
        else
            zone.hours[side] = before.hours[side]; // clearing the months empties them
    }
}
