/*
 * Turns the zones of a design into totals for the building, separately for cooling and heating.
 * SumZoneLoads finds the block with the peak load, and CalculatePumpCapacities needs that block to
 * tell how hard each heat pump works at that time. The peak load is then the reference for the
 * load factors and the COP of the system. The functions share no state and pass everything through
 * arguments and results.
 */
#include "ZoneLoads.h"

#include "core/base/Arithmetic.h"
#include "core/loads/DailyLoad.h"

#include <algorithm>

using namespace modCalculations;

BlockLoads modCalculations::SumZoneLoads(const Zones &zones)
{
    BlockLoads sum;
    for (int side : {cooling, heating}) {
        for (int block = 0; block < 4; ++block) {
            for (const Zone &zone : zones)
                sum.blockLoad[block][side] += zone.gains[block][side];
            // The zones are added up before blocks are compared, so the peaks of different zones
            // don't simply add up. If two zones have 30 and 5 in one block and 10 and 28 in the
            // next, the peak is 38, not 58.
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
            const double power = capacity > 0 ? zone.pump.power(side) : 0; // power without a capacity is ignored
            // This is the zone's load when the building peaks, which can be less than the zone's
            // own peak.
            const double loadAtPeak = zone.gains[peakBlock[side]][side];
            const double usedShare = std::min(quotientOrZero(loadAtPeak, capacity), 1.0); // at most the full capacity
            result.totalCapacity[side] += capacity;
            installedPower += power;
            // A pump with a capacity of 40 kBtu/h and 3 kW, in a zone with a load of 30, adds 3 *
            // 0.75 = 2.25 kW.
            result.peakDemand[side] += power * usedShare;
        }
        // Dividing the sums gives large pumps more weight than a mean of the single COPs would. It
        // uses the full power, not peakDemand, so the result doesn't depend on peakBlock.
        result.pumpCOP[side] = quotientOrZero(result.totalCapacity[side] / BtuPerWh, installedPower);
    }
    return result;
}

DailyLoads modCalculations::CalculateDailyLoadsAndLoadFactors(const Zones &zones,
                                                              const Sides<double> &unreducedPeakLoad,
                                                              double seasonalFactor)
{
    DailyLoads result;
    for (int side : {cooling, heating}) {
        for (const Zone &zone : zones)
            result.dailyLoad[side] += dailyLoad(zone, side, seasonalFactor);
        // A daily load of 480 kBtu with a peak of 40 kBtu/h gives 480 / 960 = 0.5. A side without
        // a peak load gets 0.
        result.loadFactor[side] = std::min(quotientOrZero(result.dailyLoad[side], 24 * unreducedPeakLoad[side]), 1.0);
    }
    return result;
}

SeasonalCOP modCalculations::CalculateSeasonalCOP(const Zones &zones, const Sides<double> &unreducedPeakLoad,
                                                  const Sides<double> &peakDemand, const ExtraPower &extraKW,
                                                  const HybridShare &share)
{
    // The peak blocks can be left at 0 here, because only peakDemand depends on them and it isn't
    // used.
    SeasonalCOP result{.pumpCOP = CalculatePumpCapacities(zones, {}).pumpCOP};
    for (int side : {cooling, heating}) {
        double power = peakDemand[side] + extraKW[circulationPumps] + extraKW[additionalPower];
        // The tower's pump and fan count only for cooling, and only if the tower takes a share.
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
        const Sides<double> peaks = designPeaks(zone); // kBtu/h; a ton is 12 kBtu/h
        // For example, 1000 hours at a peak of 36 kBtu/h are 3000 ton-hours. The results keep the
        // order of the zones.
        tonHours.push_back({zone.hours[cooling] * peaks[cooling] / 12, zone.hours[heating] * peaks[heating] / 12});
    }
    return tonHours;
}
