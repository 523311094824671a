/*
 * Keeps the ratings of a zone's heat pump consistent while the user types them, and answers
 * questions about the zone's loads. A typed capacity, power, efficiency or flow first passes
 * through turnIntoCustomPump, which cuts the pump's tie to the catalogue; a typed part-load factor
 * doesn't. The flags calculatesFlowRate and calculatesPlf record which values still follow from
 * the loads. The load queries change nothing.
 */
#include "Zone.h"

#include "core/base/Texts.h"

#include <algorithm>

// In a new zone, the name of the pump is "(Select)".
QString MiniPump::nameIfAny() const
{
    return name == modResource::GetResString(Text::SelectPlaceholder) ? QString() : name;
}

bool MiniPump::lacksCapacity(int side) const
{
    constexpr Sides<double> none{};
    const bool hasFigures = capacity != none || watts != none || efficiency != none;
    // A name alone counts only if neither side has a figure. So a named pump with only a heating
    // capacity isn't reported as lacking its cooling capacity.
    const bool isNamedOnly = !hasFigures && !nameIfAny().trimmed().isEmpty();
    return customPump && capacity[side] == 0 && (watts[side] > 0 || efficiency[side] > 0 || isNamedOnly);
}

void MiniPump::turnIntoCustomPump()
{
    // This must be tested before customPump is set. A pump that was already entered by hand keeps
    // its flags, and with them the flow and factor that the user typed.
    if (!customPump)
        calculatesFlowRate = calculatesPlf = {true, true};
    customPump = 1;
    mfgName.clear();
    seriesName.clear();
}

static void updateEfficiencyIfPowerIsKnown(MiniPump &pump, int side)
{
    // For example, 36 kBtu/h at 3 kW give a COP of about 3.5. If either value is 0, the former
    // efficiency stays, which also avoids a division by zero.
    if (pump.capacity[side] > 0 && pump.watts[side] > 0)
        pump.efficiency[side] = pump.capacity[side] / (pump.watts[side] * BtuPerWh);
}

void MiniPump::enterCapacityAndAdaptEfficiency(int side, double kBtuPerHour)
{
    turnIntoCustomPump();
    // If the side had no capacity until now, a flow or part-load factor of 0 wasn't typed. So it is calculated from now
    // on.
    if (capacity[side] == 0) {
        calculatesFlowRate[side] |= flowRate[side] == 0;
        calculatesPlf[side] |= plf[side] == 0;
    }
    capacity[side] = kBtuPerHour;
    ownRatings.exist = true;
    updateEfficiencyIfPowerIsKnown(*this, side);
}

void MiniPump::enterPowerAndAdaptEfficiency(int side, double kW)
{
    turnIntoCustomPump();
    // If the user confirms a power that is calculated from capacity and efficiency, it isn't stored as a typed one.
    if (kW == power(side))
        return;
    watts[side] = kW;
    ownRatings.exist = true;
    updateEfficiencyIfPowerIsKnown(*this, side);
}

void MiniPump::enterEfficiencyAndAdaptPower(int side, double COPOrCalculated)
{
    if (COPOrCalculated == calculated)
        return updateEfficiencyIfPowerIsKnown(*this, side);
    turnIntoCustomPump();
    ownRatings.exist = true;
    efficiency[side] = COPOrCalculated;
    // A power of 0 stays 0, so that power() goes on deriving it from capacity and efficiency.
    if (watts[side] > 0 && efficiency[side] > 0)
        watts[side] = capacity[side] / (efficiency[side] * BtuPerWh);
}

void MiniPump::enterFlowRate(int side, double gpmOrCalculated)
{
    if (gpmOrCalculated == calculated) {
        // The old flow remains in flowRate until the zones are rated again, and a catalogue pump
        // stays one.
        calculatesFlowRate[side] = true;
        return;
    }
    turnIntoCustomPump();
    ownRatings.exist = true;
    flowRate[side] = gpmOrCalculated;
    // Cleared last, because turnIntoCustomPump sets the flags of both sides if the pump came from
    // the catalogue.
    calculatesFlowRate[side] = false;
}

void MiniPump::enterPartLoadFactor(int side, double factorOrCalculated)
{
    calculatesPlf[side] = factorOrCalculated == calculated;
    if (calculatesPlf[side])
        return;
    plf[side] = factorOrCalculated;
    ownRatings.exist |= customPump != 0; // the factor of a catalogue pump is always calculated
}

bool MonthlyLoads::hasMonths(int side) const
{
    const auto loaded = [side](const Sides<double> &month) { return month[side] != 0; };
    return std::ranges::any_of(totalLoads, loaded) || std::ranges::any_of(peakLoads, loaded);
}

bool Zone::hasNoLoadBesidesPeak(int side) const
{
    for (int block = 0; block < int(gains.size()); ++block) {
        if (block != residentialBlock && gains[block][side] != 0)
            return false;
    }
    return true;
}

bool Zone::hasResidentialLoad(int side) const
{
    return gains[residentialBlock][side] > 0 && hasNoLoadBesidesPeak(side) && !hasMonths(side);
}

Sides<double> designPeaks(const Zone &zone)
{
    // The peaks start at 0, so a side with only negative loads gets 0. Each side is compared on
    // its own: cooling loads of 10, 40, 30 and 5 give 40, even if heating peaks in another block.
    Sides<double> peaks{};
    for (const Sides<double> &block : zone.gains) {
        for (int side : {cooling, heating})
            peaks[side] = std::max(peaks[side], block[side]);
    }
    return peaks;
}
