#include "ZoneLoads.h"

#include "core/base/Arithmetic.h"
#include "core/loads/PumpSelection.h"

#include <algorithm>

using namespace modCalculations;

BlockLoads modCalculations::SumZoneLoads(const Zones &zones)
{
    BlockLoads sum;
    for (int side : {cooling, heating}) {
        for (int block = 0; block < 4; ++block) {
            for (const Zone &zone : zones)
                sum.blockLoad[block][side] += zone.gains[block][side];
            if (sum.blockLoad[block][side] > sum.peakLoad[side]) {
                sum.peakLoad[side] = sum.blockLoad[block][side];
                sum.peakBlock[side] = block;
            }
        }
    }
    return sum;
}

PumpCapacities modCalculations::CalculatePumpCapacities(const Zones &zones, const Sides<int> &peakBlock)
{
    PumpCapacities result;
    for (int side : {cooling, heating}) {
        double installedPower = 0;
        for (const Zone &zone : zones) {
            const double capacity = zone.pump.capacity[side];
            const double power = capacity > 0 ? zone.pump.power(side) : 0; // some may be typed beside a capacity of 0
            result.totalCapacity[side] += capacity;
            installedPower += power;
            result.peakDemand[side] +=
                power * std::min(quotientOrZero(zone.gains[peakBlock[side]][side], capacity), 1.0);
        }
        result.pumpCOP[side] = quotientOrZero(result.totalCapacity[side] / BtuPerWh, installedPower);
    }
    return result;
}

// kBtu a day. A peak alone says nothing of the day's other hours, but with the running time it gives the year's mean.
// In ordinary climates the coldest month has 1.8 to 2.7 times as much.
static double dailyLoad(const Zone &zone, int side)
{
    constexpr double blockHours[] = {4, 4, 4, 12}, designMonthOverYear = 2;
    double load = 0;
    for (int block = 0; block < 4; ++block)
        load += zone.gains[block][side] * blockHours[block] * zone.days / 7;
    if (!zone.isPeakAndHours(side))
        return load;
    const double loadFactor = std::min(designMonthOverYear * zone.hours[side] / hoursPerYear, 1.0);
    return std::max(load, 24 * zone.gains[Zone::residentialBlock][side] * loadFactor);
}

LoadsByDays modCalculations::CalculateLoadsByDays(const Zones &zones, const Sides<double> &unreducedPeakLoad)
{
    LoadsByDays result;
    for (int side : {cooling, heating}) {
        for (const Zone &zone : zones)
            result.dailyLoad[side] += dailyLoad(zone, side);
        result.loadFactor[side] = std::min(quotientOrZero(result.dailyLoad[side], 24 * unreducedPeakLoad[side]), 1.0);
    }
    return result;
}

SeasonalCOP modCalculations::CalculateSeasonalCOP(const Zones &zones, const Sides<double> &unreducedPeakLoad,
                                                  const Sides<double> &peakDemand, const ExtraPower &extraKW,
                                                  const HybridShare &share)
{
    SeasonalCOP result{.pumpCOP = CalculatePumpCapacities(zones, {}).pumpCOP};
    for (int side : {cooling, heating}) {
        double power = peakDemand[side] + extraKW[circulationPumps] + extraKW[additionalPower];
        if (side == cooling && share.hybridPercent[cooling] != 0)
            power += extraKW[towerPump] + extraKW[towerFan];
        result.systemCOP[side] = quotientOrZero(unreducedPeakLoad[side] / BtuPerWh, power);
    }
    return result;
}

std::vector<Sides<double>> modCalculations::CalculateLoadTonHours(const Zones &zones)
{
    std::vector<Sides<double>> tonHours;
    for (const Zone &zone : zones) {
        const Sides<double> peaks = designPeaks(zone);
        tonHours.push_back({zone.hours[cooling] * peaks[cooling] / 12, zone.hours[heating] * peaks[heating] / 12});
    }
    return tonHours;
}
