/*
 * Adds up zone loads for cooling and heating over four blocks of the day, and derives peak loads,
 * pump power, load factors, efficiencies and ton-hours. The block in which SumZoneLoads finds the
 * peak tells CalculatePumpCapacities which gains to use, and the demand summed there can go on to
 * CalculateSeasonalCOP. The functions share no state, so the caller passes results from one to the
 * next.
 */
#include "ZoneLoads.h"

#include "core/base/Arithmetic.h"

#include <algorithm>

using namespace modCalculations;

// Finds the peak of the summed zones, not the sum of their peaks: if one zone has 10 and 0 in two
// blocks and another has 0 and 8, the peak is 10, not 18.
BlockLoads modCalculations::SumZoneLoads(const Zones &zones)
{
    BlockLoads sum;
    for (int side : {cooling, heating}) {
        for (int block = 0; block < 4; ++block) {
            for (const Zone &zone : zones)
                sum.blockLoad[block][side] += zone.gains[block][side];
            // If two blocks tie, the earlier one stays the peak block.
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
    for (const Zone &zone : zones) {
        Sides<double> partLoad{}, power{};
        for (int side : {cooling, heating}) {
            const double capacity = zone.pump.capacity[side];
            // The gain is that of the peak block passed in, which may differ from the block of the
            // zone's own peak. A gain of 30 at a capacity of 40 gives 0.75. A gain of 50 is capped
            // at 1, so the power stops at the pump's full value.
            partLoad[side] = std::min(quotientOrZero(zone.gains[peakBlock[side]][side], capacity), 1.0);
            power[side] = zone.pump.watts[side] * partLoad[side];
            result.totalCapacity[side] += capacity;
            result.peakDemand[side] += power[side];
        }
        result.zonePartLoad.push_back(partLoad);
        result.zonePower.push_back(power);
    }
    return result;
}

LoadsByDays modCalculations::CalculateLoadsByDays(const Zones &zones, const Sides<double> &unreducedPeakLoad)
{
    constexpr double blockHours[] = {4, 4, 4, 12};
    LoadsByDays result;
    for (int side : {cooling, heating}) {
        for (int block = 0; block < 4; ++block) {
            // A gain of 70 on 5 days a week counts as 70 * 5 / 7 = 50 on each day.
            for (const Zone &zone : zones)
                result.weeklyBlockLoad[block][side] += zone.gains[block][side] * zone.days / 7;
            result.dailyLoad[side] += result.weeklyBlockLoad[block][side] * blockHours[block];
        }
        // The divisor is the load of a day on which the peak lasts for all 24 hours.
        result.loadFactor[side] = quotientOrZero(result.dailyLoad[side], 24 * unreducedPeakLoad[side]);
    }
    return result;
}

SeasonalCOP modCalculations::CalculateSeasonalCOP(const Zones &zones, const Sides<double> &unreducedPeakLoad,
                                                  const Sides<double> &peakDemand, const ExtraPower &extraKW,
                                                  const HybridShare &share)
{
    SeasonalCOP result;
    for (int side : {cooling, heating}) {
        double capacity = 0;
        for (const Zone &zone : zones) {
            capacity += zone.pump.capacity[side];
            result.installedPower[side] += zone.pump.watts[side];
        }
        // Dividing kBtu/h by Btu/Wh gives kW, the unit of the power below it.
        result.pumpCOP[side] = quotientOrZero(capacity / BtuPerWh, result.installedPower[side]);

        double power = peakDemand[side] + extraKW[circulationPumps] + extraKW[additionalPower];
        // The tower's power counts in full, whatever the hybrid percentage, as long as that isn't
        // 0.
        if (side == cooling && share.hybridPercent[cooling] != 0)
            power += extraKW[towerPump] + extraKW[towerFan];
        result.systemCOP[side] = quotientOrZero(unreducedPeakLoad[side] / BtuPerWh, power);
    }
    return result;
}

LoadTonHours modCalculations::CalculateLoadTonHours(const Zones &zones)
{
    LoadTonHours result;
    for (const Zone &zone : zones) {
        Sides<double> tons{}, tonHours{};
        for (int side : {cooling, heating}) {
            // Takes each zone's own peak, in whichever block it comes. A peak of 36 kBtu/h is 3
            // tons, and 1000 hours make 3000 ton-hours.
            for (const Sides<double> &gain : zone.gains)
                tons[side] = std::max(tons[side], gain[side] / 12);
            tonHours[side] = zone.hours[side] * tons[side];
        }
        result.zonePeakTons.push_back(tons);
        result.zoneLoadTonHours.push_back(tonHours);
    }
    return result;
}
