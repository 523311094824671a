#include "DesignDay.h"

#include <algorithm>
#include <cmath>

using namespace modCalculations;

namespace {

const Notice noLoads{Text::NotLinkedOrNoLoads, {}, Notice::Information};

constexpr double commercialLikeLoad = 120, residentialLimit = 200; // kBtu/h

double rest(const HybridShare &share, int side) { return 1 - share.hybridPercent[side] / 100; }

// Efficiencies and flow; returns the outlet temperatures.
Sides<double> rate(DesignDay &day, const DesignDocument &document, const HybridShare &share,
                   const std::vector<Zone> &zones, const Sides<double> &inletTemp)
{
    const SeasonalCOP efficiency =
        CalculateSeasonalCOP(zones, day.unreducedPeakLoad, day.peakDemand, document.extraKW, share);
    day.pumpCOP = efficiency.pumpCOP;
    day.systemCOP = efficiency.systemCOP;
    const LoopFlow flow =
        CalculateFlowAndOutletTemperatures(day.unreducedPeakLoad, document.flowRate, inletTemp, day.peakDemand,
                                           document.fluid.fluidDensity, document.fluid.specificHeat);
    day.systemFlowRate = flow.systemFlowRate;
    return flow.outletTemp;
}

}

bool sumDesignDay(DesignDay &day, const DesignDocument &document, bool residential, std::vector<Notice> &notices)
{
    if (document.ZoneList.empty()) {
        notices.push_back(noLoads);
        return false;
    }
    const BlockLoads loads = SumZoneLoads(document.ZoneList);
    const PumpCapacities pumps = CalculatePumpCapacities(document.ZoneList, loads.peakBlock);
    day.peakBlock = loads.peakBlock;
    day.peakLoad = loads.peakLoad;
    day.peakDemand = pumps.peakDemand;
    day.totalCapacity = pumps.totalCapacity;

    const double largest = std::max(day.peakLoad[cooling], day.peakLoad[heating]);
    if (residential && largest > commercialLikeLoad)
        notices.push_back({Text::LoadsNearResidentialLimit});
    if (residential && largest > residentialLimit) {
        notices.push_back({Text::LoadsExceedResidentialLimit});
        day.peakLoad = day.peakDemand = {};
    } else if (largest <= 0) {
        notices.push_back(noLoads);
        return false;
    }
    day.unreducedPeakLoad = day.peakLoad;
    return true;
}

Sides<double> balanceDesignDay(DesignDay &day, const DesignDocument &document, const HybridShare &share,
                               double coolingRange)
{
    for (int side : {cooling, heating}) {
        day.peakLoad[side] *= rest(share, side);
        day.peakDemand[side] *= rest(share, side);
    }
    const Sides<double> outletTemp = rate(day, document, share, document.ZoneList, document.inletTemp);
    day.loadFactor = CalculateLoadsByDays(document.ZoneList, day.unreducedPeakLoad).loadFactor;
    static_cast<HybridSystem &>(day) = CalculateHybridSystem(
        CalculateLoadTonHours(document.ZoneList),
        {day.peakLoad, day.unreducedPeakLoad, day.pumpCOP, share, coolingRange, document.fluid.fluidDensity,
         document.fluid.specificHeat});
    return outletTemp;
}

bool restoreFromZones(DesignDay &day, const std::vector<Zone> &zones)
{
    day.totalCapacity = CalculatePumpCapacities(zones, {}).totalCapacity;
    day.annualLoadTonHours = annualLoadTonHours(CalculateLoadTonHours(zones));
    return std::ranges::equal(SumZoneLoads(zones).peakLoad, day.unreducedPeakLoad,
                              [](double now, double then) { return std::abs(now - then) <= 0.05; });
}

Sides<double> rateDesignDay(DesignDay &day, const DesignDocument &document, const HybridShare &share,
                            const std::vector<Zone> &zones, const Sides<double> &inletTemp)
{
    const PumpCapacities pumps = CalculatePumpCapacities(zones, day.peakBlock);
    day.totalCapacity = pumps.totalCapacity;
    for (int side : {cooling, heating})
        day.peakDemand[side] = pumps.peakDemand[side] * rest(share, side);
    return rate(day, document, share, zones, inletTemp);
}
