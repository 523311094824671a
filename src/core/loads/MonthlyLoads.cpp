#include "MonthlyLoads.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"

#include <algorithm>
#include <cmath>
#include <numeric>

// Of the months with the largest peak the one with the largest total, then the later one. January stays while no such
// month reaches atLeast.
static int governingMonth(const MonthlyLoads &loads, int side, double peakMax, double atLeast)
{
    int governing = 0;
    for (int month = 0; month < 12; ++month) {
        if (loads.peakLoads[month][side] == peakMax && loads.totalLoads[month][side] >= atLeast) {
            governing = month;
            atLeast = loads.totalLoads[month][side];
        }
    }
    return governing;
}

double loadFactor(double load, double peak, int month)
{
    return quotientOrZero(load, peak * 24 * daysInMonth[month]);
}

static LoadFigures figures(const MonthlyLoads &loads, int side, double atLeast)
{
    LoadFigures result;
    for (int month = 0; month < 12; ++month) {
        result.yearTotal += loads.totalLoads[month][side];
        result.peakMax = std::max(result.peakMax, loads.peakLoads[month][side]);
    }
    result.month = governingMonth(loads, side, result.peakMax, atLeast);
    if (result.peakMax > 0) {
        const double peak = result.peakMax / 1000;
        result.eqvHours = result.yearTotal / peak;
        result.loadFactor = loadFactor(loads.totalLoads[result.month][side], peak, result.month);
    }
    return result;
}

LoadFigures loadFigures(const MonthlyLoads &loads, int side)
{
    return figures(loads, side, 0);
}

double YearOfLoads::eqvHours() const
{
    return fullLoad > 0 ? std::accumulate(monthlyLoads.begin(), monthlyLoads.end(), 0.0) / fullLoad : 0;
}

double YearOfLoads::loadFactor() const
{
    const auto largest = std::max_element(monthlyLoads.begin(), monthlyLoads.end());
    return fullLoad > 0 ? ::loadFactor(*largest, fullLoad, int(largest - monthlyLoads.begin())) : 0;
}

std::array<double, 4> designDay(double peak, double loadFactor, double days, int side)
{
    const double factor = std::min(loadFactor, 1.0);
    const double rest = factor > days * 4 / 168 ? std::max(0.0, (24 * peak * factor - 4 * peak) / 20) : 0;
    std::array<double, 4> blocks{rest, rest, rest, rest};
    blocks[side == cooling ? 1 : 0] = peak;
    return blocks;
}

static void setSide(Zone &zone, int side, double peak, double eqvHours, double loadFactor)
{
    const auto blocks = designDay(peak, loadFactor, zone.days, side);
    for (int block = 0; block < 4; ++block)
        zone.gains[block][side] = blocks[block];
    zone.hours[side] = nearest16(std::min<double>(eqvHours, hoursPerYear));
}

void setDesignLoads(Zone &zone, int side, double peak, double eqvHours, double loadFactor)
{
    zone.days = 7;
    setSide(zone, side, peak, eqvHours, loadFactor);
}

void setMonthlyLoads(Zone &zone, const MonthlyLoads &loads, const Sides<double> &eqvHours)
{
    static_cast<MonthlyLoads &>(zone) = loads;
    zone.hourlyLoads.clear();
    zone.hourlyLoadsFile.clear();
    for (int side : {cooling, heating}) {
        const LoadFigures figures = loadFigures(loads, side);
        setDesignLoads(zone, side, figures.peakMax / 1000, eqvHours[side], figures.loadFactor);
    }
}

void updateFromMonthlyLoads(Zone &zone)
{
    for (int side : {cooling, heating}) {
        const LoadFigures month = figures(zone, side, zone.totalLoads[0][side]);
        setSide(zone, side, month.peakMax / 1000, month.eqvHours, month.loadFactor);
    }
}
