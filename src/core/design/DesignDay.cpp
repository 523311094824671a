#include "DesignDay.h"

#include "core/base/Arithmetic.h"

#include <algorithm>
#include <cmath>

using namespace modCalculations;

namespace {

constexpr double commercialLikeLoad = 120, residentialLimit = 200; // kBtu/h

// Subtracts the share of cooling tower and boiler from the peak loads, and calculates the load factor of what is left.
void reducePeaksAndSetLoadFactors(DesignDay &day, const DesignDocument &document, const HybridShare &share)
{
    // Of all values, only the load per day depends on monthly loads.
    const DailyLoads loads = CalculateDailyLoadsAndLoadFactors(zonesWithoutUnappliedMonths(document),
                                                               day.unreducedPeakLoad, document.seasonalFactor);
    for (int side : {cooling, heating}) {
        day.peakLoad[side] = day.unreducedPeakLoad[side] * share.peakShareOnLoop(side);
        // A tower or boiler that takes only peak loads makes the peak smaller, but not the mean load of the day.
        const double dailyLoadAtPeak = 24 * day.peakLoad[side]; // if the peak lasted all day
        day.loadFactor[side] = share.peakOnly[side]
            ? std::min(quotientOrZero(loads.dailyLoad[side], dailyLoadAtPeak), 1.0)
            : loads.loadFactor[side];
    }
}

// Calculates the annual loads, and the sizes of cooling tower and boiler. Call this when the peak loads and the COP are
// known.
void calculateAnnualLoadsTowerAndBoiler(DesignDay &day, const std::vector<Zone> &zones, const HybridShare &share)
{
    const HybridSystem system = CalculateHybridSystem(
        CalculateLoadTonHours(zones), {day.peakLoad, day.unreducedPeakLoad, day.pumpCOP, share});
    day.annualLoadTonHours = system.annualLoadTonHours;
    day.annualGroundLoad = system.annualGroundLoad;
    day.leastCondenserCapacity = system.leastCondenserCapacity;
    day.boilerCapacity = system.boilerCapacity;
}

// Calculates power, COP and flow. Returns the temperatures in °F at which the fluid leaves the heat pumps.
Sides<double> calculatePowerCopFlowAndOutletTemps(DesignDay &day, const DesignDocument &document,
                                                  const HybridShare &share, const std::vector<Zone> &zones,
                                                  const Sides<double> &inletTemp)
{
    for (int side : {cooling, heating})
        day.peakDemand[side] = day.unreducedPeakDemand[side] * share.peakShareOnLoop(side);
    const SeasonalCOP efficiency =
        CalculateSeasonalCOP(zones, day.unreducedPeakLoad, day.peakDemand, document.extraKW, share);
    day.pumpCOP = efficiency.pumpCOP;
    day.systemCOP = efficiency.systemCOP;
    const LoopFlow flow =
        CalculateFlowAndOutletTemperatures(day.unreducedPeakLoad, document.flowRate, inletTemp, day.unreducedPeakDemand,
                                           document.fluid.fluidDensity, document.fluid.specificHeat);
    day.systemFlowRate = flow.systemFlowRate;
    return flow.outletTemp;
}

}

bool exceedsResidentialLimit(const Sides<double> &peakLoad)
{
    return std::max(peakLoad[cooling], peakLoad[heating]) > residentialLimit;
}

bool sumLoadsAndPumpsOrNotify(DesignDay &day, const std::vector<Zone> &zones, std::vector<Notice> &notices)
{
    const BlockLoads loads = SumZoneLoads(zones);
    const PumpCapacities pumps = CalculatePumpCapacities(zones, loads.peakBlock);
    day.peakBlock = loads.peakBlock;
    day.unreducedPeakLoad = loads.peakLoad;
    day.unreducedPeakDemand = pumps.peakDemand;
    day.totalCapacity = pumps.totalCapacity;

    const bool hasLoad = loads.peakLoad[cooling] > 0 || loads.peakLoad[heating] > 0;
    if (!hasLoad)
        notices.push_back({Text::NotLinkedOrNoLoads, {}, Notice::Information});
    return hasLoad;
}

std::optional<Notice> noticeOfLargeResidentialLoad(const Sides<double> &peakLoad)
{
    if (exceedsResidentialLimit(peakLoad))
        return Notice{Text::LoadsExceedResidentialLimit};
    if (std::max(peakLoad[cooling], peakLoad[heating]) > commercialLikeLoad)
        return Notice{Text::LoadsNearResidentialLimit};
    return {};
}

Sides<double> applyShareAndCompleteDay(DesignDay &day, const DesignDocument &document, const HybridShare &share)
{
    reducePeaksAndSetLoadFactors(day, document, share);
    const Sides<double> outletTemp =
        calculatePowerCopFlowAndOutletTemps(day, document, share, document.ZoneList, document.ratingTemps());
    calculateAnnualLoadsTowerAndBoiler(day, document.ZoneList, share);
    return outletTemp;
}

bool canPumpsHeatOrNotify(const std::vector<Zone> &zones, std::vector<Notice> &notices)
{
    // An electric heater draws as much power as it delivers heat. The tolerance avoids a warning if the user entered
    // rounded values.
    constexpr double rounding = 1.01;
    QStringList names;
    for (const Zone &zone : zones) {
        const double heat = zone.pump.capacity[heating], power = zone.pump.power(heating) * BtuPerWh;
        if (designPeaks(zone)[heating] > 0 && heat > 0 && power > rounding * heat)
            names.append(zone.name);
    }
    if (!names.isEmpty())
        notices.push_back({Text::PumpPowerAboveHeat, {}, Notice::Warning, names.join(", ") + ": "});
    return names.isEmpty();
}

void restoreCapacityAndAnnualLoad(DesignDay &day, const std::vector<Zone> &zones)
{
    day.totalCapacity = CalculatePumpCapacities(zones, {}).totalCapacity;
    day.annualLoadTonHours = annualLoadTonHours(CalculateLoadTonHours(zones));
}

Sides<double> rerateDayAndCalculateOutletTemps(DesignDay &day, const DesignDocument &document, const HybridShare &share,
                                               const std::vector<Zone> &zones, const Sides<double> &inletTemp)
{
    const PumpCapacities pumps = CalculatePumpCapacities(zones, day.peakBlock);
    day.totalCapacity = pumps.totalCapacity;
    day.unreducedPeakDemand = pumps.peakDemand;
    return calculatePowerCopFlowAndOutletTemps(day, document, share, zones, inletTemp);
}
