#include "MonthlyLoads.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/base/TextLists.h"

#include <algorithm>
#include <numeric>

using modResource::GetResString;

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

YearSummary summariseYear(const MonthlyLoads &loads, int side)
{
    YearSummary result;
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

std::array<double, 4> makeDesignDay(double peak, double loadFactor, int side)
{
    constexpr double peakAlone = 4 / 24.0; // the load factor of a day on which only the block with the peak has a load
    const double factor = std::min(loadFactor, 1.0);
    const double rest = factor > peakAlone ? (24 * peak * factor - 4 * peak) / 20 : 0;
    std::array<double, 4> blocks{rest, rest, rest, rest};
    blocks[side == cooling ? 1 : 0] = peak;
    return blocks;
}

Sides<KnownYear> yearsFromMonths(const MonthlyLoads &loads, const Sides<bool> &givenSides)
{
    const auto year = [&](int side) {
        return KnownYear{summariseYear(loads, side), 0, givenSides[side] && !loads.hasMonths(side)};
    };
    return {year(cooling), year(heating)};
}

static void setDesignDay(Zone &zone, int side, const std::array<double, 4> &blocks)
{
    for (size_t block = 0; block < blocks.size(); ++block)
        zone.gains[block][side] = blocks[block];
}

static void scaleDesignDay(Zone &zone, int side, double former, double peak)
{
    for (Sides<double> &block : zone.gains)
        block[side] = block[side] == former ? peak : block[side] * peak / former;
}

// Returns the first month whose total is too large for the peak load: larger than the peak in all hours of the month.
// Up to 10 % more is accepted, because the peak may be rounded. Returns nothing if there is no such month.
static std::optional<int> firstMonthAbovePeak(const YearOfLoads &year)
{
    constexpr double mostFactor = 1.1;
    for (int month = 0; month < 12; ++month) {
        if (loadFactor(year.monthlyLoads[month], year.fullLoad, month) > mostFactor)
            return month;
    }
    return {};
}

QStringList setDesignLoads(Zone &zone, Sides<KnownYear> years)
{
    constexpr double wholeWeek = 7;
    const Sides<double> formerPeaks = designPeaks(zone);
    Sides<bool> makesDay{};
    for (int side : {cooling, heating}) {
        KnownYear &year = years[side];
        if (year.hasNoLoad)
            zone.hours[side] = 0;
        else if (year.fullLoad == 0)
            year.fullLoad = formerPeaks[side];
        makesDay[side] = year.fullLoad > 0 && year.total() > 0;
        if (year.hasNoLoad || makesDay[side])
            setDesignDay(zone, side, {});
    }
    const bool noDayStays = designPeaks(zone) == Sides<double>{};
    if ((makesDay[cooling] || makesDay[heating]) && (noDayStays || zone.days == 0))
        zone.days = wholeWeek;

    QStringList messages;
    for (int side : {cooling, heating}) {
        const KnownYear &year = years[side];
        const QString sideName = GetResString(textList::sides[side]);
        if (year.fullLoad == 0) {
            if (year.total() > 0)
                messages.append(GetResString(Text::SideWithoutPeak).arg(zone.name, sideName));
            continue;
        }
        if (const auto month = firstMonthAbovePeak(year)) {
            const QString monthName = GetResString(textList::months[*month]);
            messages.append(GetResString(Text::MonthlyTotalTooLarge).arg(zone.name, sideName, monthName));
        }
        if (makesDay[side])
            setDesignDay(zone, side, makeDesignDay(year.fullLoad, year.loadFactor() * wholeWeek / zone.days, side));
        else if (formerPeaks[side] == 0)
            setDesignDay(zone, side, makeDesignDay(year.fullLoad, 0, side));
        else if (year.fullLoad != formerPeaks[side])
            scaleDesignDay(zone, side, formerPeaks[side], year.fullLoad);
        if (const double hours = year.givenHours > 0 ? year.givenHours : year.eqvHours(); hours > 0)
            zone.hours[side] = clampInt16(std::min<double>(hours, hoursPerYear));
    }
    return messages;
}
