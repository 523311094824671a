#include "Zone.h"

#include <algorithm>

void MiniPump::enterByHand()
{
    if (!customPump)
        flowRateFollows = plfFollows = {true, true};
    customPump = 1;
    mfgName.clear();
    seriesName.clear();
}

void MiniPump::typeCapacity(int side, double kBtuPerHour)
{
    enterByHand();
    if (capacity[side] == 0) { // the side had no pump
        flowRateFollows[side] |= flowRate[side] == 0;
        plfFollows[side] |= plf[side] == 0;
    }
    capacity[side] = kBtuPerHour;
    if (capacity[side] > 0 && watts[side] > 0)
        efficiency[side] = capacity[side] / (watts[side] * BtuPerWh);
}

void MiniPump::typePower(int side, double kW)
{
    enterByHand();
    if (kW == power(side))
        return; // the power may still be calculated from capacity and efficiency
    watts[side] = kW;
    typeCapacity(side, capacity[side]);
}

void MiniPump::typeEfficiency(int side, double COP)
{
    if (COP == calculated) {
        if (capacity[side] > 0 && watts[side] > 0)
            efficiency[side] = capacity[side] / (watts[side] * BtuPerWh);
        return;
    }
    enterByHand();
    efficiency[side] = COP;
    if (watts[side] > 0 && COP > 0)
        watts[side] = capacity[side] / (COP * BtuPerWh);
}

void MiniPump::typeFlowRate(int side, double gpm)
{
    if (gpm == calculated) {
        flowRateFollows[side] = true;
        return;
    }
    enterByHand();
    flowRate[side] = gpm;
    flowRateFollows[side] = false;
}

void MiniPump::typePartLoadFactor(int side, double factor)
{
    plfFollows[side] = factor == calculated;
    if (factor != calculated)
        plf[side] = factor;
}

bool MonthlyLoads::hasMonths(int side) const
{
    const auto loaded = [side](const Sides<double> &month) { return month[side] != 0; };
    return std::ranges::any_of(totalLoads, loaded) || std::ranges::any_of(peakLoads, loaded);
}

bool Zone::hasPeakAlone(int side) const
{
    for (int block = 0; block < int(gains.size()); ++block) {
        if (block != residentialBlock && gains[block][side] != 0)
            return false;
    }
    return true;
}

bool Zone::isPeakAndHours(int side) const
{
    return gains[residentialBlock][side] > 0 && hasPeakAlone(side) && !hasMonths(side);
}

Sides<double> designPeaks(const Zone &zone)
{
    Sides<double> peaks{};
    for (const Sides<double> &block : zone.gains) {
        for (int side : {cooling, heating})
            peaks[side] = std::max(peaks[side], block[side]);
    }
    return peaks;
}
