#pragma once

#include "HybridShare.h"

#include "core/calc/ExtraPower.h"
#include "core/loads/Zone.h"

// What the zones of a design add up to. Loads and capacities in kBtu/h, power in kW.
//
// A cooling tower and a boiler may take a share of the peaks. `unreducedPeakLoad` is the peak before that share,
// `peakLoad` and `peakDemand` are what is left for the loop; without a share both peaks are the same.
namespace modCalculations {

using Zones = std::vector<Zone>;
using BlockValues = std::array<Sides<double>, 4>;

struct BlockLoads {
    BlockValues blockLoad{};
    Sides<double> peakLoad{};
    Sides<int> peakBlock{}; // the first of equal ones; 0 on a side without load
};
BlockLoads SumZoneLoads(const Zones &);

struct PumpCapacities {
    Sides<double> peakDemand{}; // in the peak block; no pump draws more than at its full capacity
    Sides<double> totalCapacity{}, pumpCOP{};
};
PumpCapacities CalculatePumpCapacities(const Zones &, const Sides<int> &peakBlock);

struct LoadsByDays {
    Sides<double> dailyLoad{};  // kBtu/day, see DailyLoad.h
    Sides<double> loadFactor{}; // at most 1
};
LoadsByDays CalculateLoadsByDays(const Zones &, const Sides<double> &unreducedPeakLoad, double seasonOverYear);

struct SeasonalCOP {
    Sides<double> pumpCOP{}, systemCOP{};
};
SeasonalCOP CalculateSeasonalCOP(const Zones &, const Sides<double> &unreducedPeakLoad, const Sides<double> &peakDemand,
                                 const ExtraPower &extraKW, const HybridShare &);

std::vector<Sides<double>> CalculateLoadTonHours(const Zones &); // of each zone in a year

}
