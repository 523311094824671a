#pragma once

#include "HybridShare.h"

#include "core/calc/ExtraPower.h"
#include "core/loads/Zone.h"

// Adds up the loads and heat pumps of a design's zones. Loads and capacities are in kBtu/h, power in kW.
//
// A cooling tower and a boiler can take a share of the peak loads. `unreducedPeakLoad` is the peak load before they do.
// `peakLoad` and `peakDemand` are what remains for the ground loop. Without a share, both peak loads are equal.
namespace modCalculations {

using Zones = std::vector<Zone>;
using BlockValues = std::array<Sides<double>, 4>;

struct BlockLoads {
    BlockValues blockLoad{};
    Sides<double> peakLoad{};
    Sides<int> peakBlock{}; // the block with the peak load; the first of equal ones; 0 without load
};
BlockLoads SumZoneLoads(const Zones &);

struct PumpCapacities {
    Sides<double> peakDemand{}; // kW in the peak block; each heat pump draws at most its full power
    Sides<double> totalCapacity{}, pumpCOP{};
};
PumpCapacities CalculatePumpCapacities(const Zones &, const Sides<int> &peakBlock);

struct LoadsByDays {
    Sides<double> dailyLoad{};  // kBtu/day, see DailyLoad.h
    Sides<double> loadFactor{}; // at most 1
};
LoadsByDays CalculateLoadsByDays(const Zones &, const Sides<double> &unreducedPeakLoad, double seasonalFactor);

struct SeasonalCOP {
    Sides<double> pumpCOP{}, systemCOP{};
};
SeasonalCOP CalculateSeasonalCOP(const Zones &, const Sides<double> &unreducedPeakLoad, const Sides<double> &peakDemand,
                                 const ExtraPower &extraKW, const HybridShare &);

std::vector<Sides<double>> CalculateLoadTonHours(const Zones &); // ton-hours of each zone in a year

}
