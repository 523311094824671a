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

int YearOfLoads::monthOfLargestDailyLoad() const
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
    const int month = monthOfLargestDailyLoad();
    return fullLoad > 0 ? ::loadFactor(monthlyLoads[month], fullLoad, month) : 0;
}

YearSummary summariseYear(const MonthlyLoads &loads, int side)
{
    YearSummary result;
    for (int month = 0; month < 12; ++month) {
        result.monthlyLoads[month] = loads.totalLoads[month][side];
        if (loads.peakLoads[month][side] >= result.peakMax) { // so the last of several equal months is used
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
    constexpr size_t morning = 0, afternoon = 1; // the blocks that begin at 8 a.m. and at noon
    blocks[side == cooling ? afternoon : morning] = peak;
    return blocks;
}

Sides<KnownYear> yearsFromMonths(const MonthlyLoads &loads, const Sides<bool> &givenSides)
{
    Sides<KnownYear> years;
    for (int side : {cooling, heating}) {
        const YearSummary year = summariseYear(loads, side);
        years[side].fullLoad = year.fullLoad;
        years[side].monthlyLoads = year.monthlyLoads;
        for (int month = 0; month < 12; ++month)
            years[side].monthlyPeaks[month] = loads.peakLoads[month][side] / 1000; // from Btu/h to kBtu/h
        years[side].isZeroAllYear = givenSides[side] && !loads.hasMonths(side);
    }
    return years;
}

static void setDesignDay(Zone &zone, int side, const std::array<double, 4> &blocks)
{
    for (size_t block = 0; block < blocks.size(); ++block)
        zone.gains[block][side] = blocks[block];
}

static void removeLoad(Zone &zone, int side)
{
    setDesignDay(zone, side, {});
    zone.hours[side] = 0;
}

static void scaleDesignDay(Zone &zone, int side, double formerPeak, double peak)
{
    for (Sides<double> &block : zone.gains) {
        double &load = block[side];
        load = load == formerPeak ? peak : load * peak / formerPeak; // the peak itself mustn't be rounded
    }
}

// Returns the first month whose total load is impossibly large: more than the peak load would give if it lasted the
// whole month. Up to 10 % more is accepted, because the peak may be rounded. Returns nothing if there is no such month.
static std::optional<int> firstMonthAbovePeak(const YearOfLoads &year)
{
    constexpr double mostFactor = 1.1;
    for (int month = 0; month < 12; ++month) {
        if (loadFactor(year.monthlyLoads[month], year.fullLoad, month) > mostFactor)
            return month;
    }
    return {};
}

// Returns the total load of the month with the year's peak load. If several months have this peak, returns the largest
// of their totals. If the peaks of the months are unknown, returns the largest total of all months.
static double totalOfPeakMonth(const KnownYear &year)
{
    const double peak = std::ranges::max(year.monthlyPeaks);
    double largestTotal = 0;
    for (int month = 0; month < 12; ++month) {
        if (year.monthlyPeaks[month] == peak)
            largestTotal = std::max(largestTotal, year.monthlyLoads[month]);
    }
    return largestTotal;
}

// Returns whether the month with the peak load has an impossibly small total: less than this peak gives in one hour. Up
// to 25 % less is accepted, because both may be rounded. A total of 0 is accepted, too, because the user may know only
// the peaks.
static bool isTotalOfPeakMonthTooSmall(const KnownYear &year)
{
    constexpr double fewestHours = 0.75;
    const double total = totalOfPeakMonth(year);
    return total > 0 && total < fewestHours * year.fullLoad;
}

// Returns a warning if the year has monthly totals but no peak, or a monthly total that is impossibly large or small
// for the peak. Otherwise returns an empty text.
static QString warningAbout(const KnownYear &year, const QString &zoneName, int side)
{
    const QString sideName = GetResString(textList::sides[side]);
    if (year.fullLoad == 0)
        return year.total() > 0 ? GetResString(Text::SideWithoutPeak).arg(zoneName, sideName) : QString();
    if (const std::optional<int> month = firstMonthAbovePeak(year))
        return GetResString(Text::MonthlyTotalTooLarge).arg(zoneName, sideName, GetResString(textList::months[*month]));
    if (isTotalOfPeakMonthTooSmall(year))
        return GetResString(Text::MonthlyTotalTooSmall).arg(zoneName, sideName);
    return {};
}

static QStringList warningsAbout(const Sides<KnownYear> &years, const QString &zoneName)
{
    QStringList warnings;
    for (int side : {cooling, heating}) {
        if (const QString warning = warningAbout(years[side], zoneName, side); !warning.isEmpty())
            warnings.append(warning);
    }
    return warnings;
}

static bool hasPeakAndTotals(const KnownYear &year)
{
    return year.fullLoad > 0 && year.total() > 0;
}

// Sets on how many days a week the zone has its loads. Monthly totals include weekends, so a design day that is
// calculated from them is for seven days. But if the other side keeps its design day, the number of days stays, because
// this day was entered for it.
static void useFullWeekForNewLoads(Zone &zone, const Sides<KnownYear> &years, const Sides<double> &formerPeaks)
{
    const auto getsNewDay = [&](int side) { return hasPeakAndTotals(years[side]); };
    const auto keepsDay = [&](int side) {
        const bool hadLoad = formerPeaks[side] != 0, losesLoad = years[side].isZeroAllYear;
        return hadLoad && !losesLoad && !getsNewDay(side);
    };
    const bool isAnyDayNew = getsNewDay(cooling) || getsNewDay(heating);
    const bool isAnyDayKept = keepsDay(cooling) || keepsDay(heating), hasNumberOfDays = zone.days != 0;
    const bool mustStay = isAnyDayKept && hasNumberOfDays;
    if (isAnyDayNew && !mustStay)
        zone.days = 7;
}

// Calculates the side's design day and full-load hours from its loads in a year, whose peak load must be known. Without
// monthly totals, the zone's present design day is scaled from `presentPeak` to the new peak.
static void setDesignDayAndHours(Zone &zone, int side, const KnownYear &year, double presentPeak)
{
    const double peak = year.fullLoad;
    if (hasPeakAndTotals(year)) {
        constexpr double daysOfWeek = 7; // the fewer of them have loads, the larger is the load of each
        const double loadFactorOfDay = year.loadFactor() * daysOfWeek / zone.days; // the mean load divided by the peak
        setDesignDay(zone, side, makeDesignDay(peak, loadFactorOfDay, side));
    } else if (presentPeak == 0) { // there is no design day to scale
        constexpr double onlyPeak = 0; // a load factor with which only the block with the peak gets a load
        setDesignDay(zone, side, makeDesignDay(peak, onlyPeak, side));
    } else if (peak != presentPeak) {
        scaleDesignDay(zone, side, presentPeak, peak);
    }

    const double fullLoadHours = year.givenFullLoadHours > 0 ? year.givenFullLoadHours : year.eqvHours();
    if (fullLoadHours > 0) // they are 0 if they aren't given and there are no monthly totals; the zone keeps its hours
        zone.hours[side] = clampInt16(std::min<double>(fullLoadHours, hoursPerYear));
}

QStringList setDesignLoads(Zone &zone, Sides<KnownYear> years)
{
    const Sides<double> formerPeaks = designPeaks(zone);
    for (int side : {cooling, heating}) {
        double &peak = years[side].fullLoad;
        const bool isPeakUnknown = peak == 0 && !years[side].isZeroAllYear;
        if (isPeakUnknown) // if there are monthly totals, they are used with the zone's present peak
            peak = formerPeaks[side];
    }
    // Monthly totals include weekends, so a design day that is calculated from them is for seven days a week. This
    // number of days is needed below.
    useFullWeekForNewLoads(zone, years, formerPeaks);
    for (int side : {cooling, heating}) {
        const double peak = years[side].fullLoad;
        if (years[side].isZeroAllYear)
            removeLoad(zone, side);
        else if (peak > 0) // changes nothing if the side has its former peak and no monthly totals
            setDesignDayAndHours(zone, side, years[side], formerPeaks[side]);
    }
    return warningsAbout(years, zone.name);
}
