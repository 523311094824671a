#pragma once

#include "HybridShare.h"

#include "core/calc/ExtraPower.h"
#include "core/loads/Zone.h"

// Adds up the loads and heat pumps of a design's zones. Loads and capacities are in kBtu/h, power in kW.
//
// A cooling tower and a boiler can take a share of the loads off the ground loop. These functions add up the whole
// loads, before this share is taken off. `unreducedPeakLoad` is the peak of the whole loads, too.
namespace modCalculations {

using Zones = std::vector<Zone>;
using BlockValues = std::array<Sides<double>, 4>;

struct BlockLoads {
    BlockValues blockLoad{};
    Sides<double> peakLoad{};
    // Which of the four blocks of the design day has the peak load, from 0 to 3: the first of equal blocks, or 0 if
    // there is no load.
    Sides<int> peakBlock{};
};
BlockLoads SumZoneLoads(const Zones &);

struct PumpCapacities {
    // The power that the heat pumps draw in the block with the peak load. A heat pump draws half its full power if the
    // zone's load is half its capacity.
    Sides<double> peakDemand{};
    Sides<double> totalCapacity{}, pumpCOP{};
};
// Adds up the heat pumps of all zones. `peakBlock` says in which of the four blocks of the design day the building has
// its peak load.
PumpCapacities CalculatePumpCapacities(const Zones &, const Sides<int> &peakBlock);

struct DailyLoads {
    Sides<double> dailyLoad{};  // kBtu per day, see DailyLoad.h
    Sides<double> loadFactor{}; // mean load of the day divided by the peak load, at most 1
};
DailyLoads CalculateDailyLoadsAndLoadFactors(const Zones &, const Sides<double> &unreducedPeakLoad,
                                             double seasonalFactor);

struct SeasonalCOP {
    Sides<double> pumpCOP{}, systemCOP{};
};
// Calculates the COP of the heat pumps alone, and that of the whole system with its other pumps and fans. In spite of
// the name, these are values at the peak load, not means over the year. `peakDemand` is the power that the heat pumps
// draw for the load on the ground loop. It is smaller than the power for unreducedPeakLoad if tower or boiler take a
// share.
SeasonalCOP CalculateSeasonalCOP(const Zones &, const Sides<double> &unreducedPeakLoad, const Sides<double> &peakDemand,
                                 const ExtraPower &extraKW, const HybridShare &);

// Returns the annual load of each zone in ton-hours.
std::vector<Sides<double>> CalculateLoadTonHours(const Zones &);

}
