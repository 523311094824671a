/*
 * Sums the zones' loads per block of the day for one side, finds the peak block, and from it
 * derives the heat pumps' joint demand.
 */
#include "ZoneTotals.h"

ZoneTotals zoneTotals(const std::vector<Zone> &zones, int side)
{
    ZoneTotals totals;
    std::array<double, 4> blocks{};
    double watts = 0;
    for (const Zone &zone : zones) {
        for (int block = 0; block < 4; ++block)
            blocks[block] += zone.gains[block][side];
        totals.totalCapacity += zone.pump.capacity[side];
        watts += zone.pump.watts[side];
    }
    for (int block = 0; block < 4; ++block) {
        // On a tie the earlier block wins. Without a positive load, block 0 stays with a peak of
        // 0.
        if (blocks[block] > totals.peakLoad) {
            totals.peakLoad = blocks[block];
            totals.peakLoadPeriod = block;
        }
    }
    for (const Zone &zone : zones) {
        const double load = zone.gains[totals.peakLoadPeriod][side];
        // Power scales with part load: 3 kW at load 40 of capacity 60 adds 2 kW. Zero capacity
        // would divide by zero.
        if (zone.pump.capacity[side] != 0)
            totals.peakDemand += zone.pump.watts[side] * load / zone.pump.capacity[side];
    }
    if (watts != 0)
        totals.heatPumpCOP = totals.totalCapacity / BtuPerWh / watts;
    return totals;
}
