#include "PumpSelection.h"

#include "core/base/Numbers.h"
#include "core/base/Texts.h"

#include <algorithm>
#include <cmath>

Sides<double> designPeaks(const Zone &zone)
{
    Sides<double> peaks{};
    for (const Sides<double> &block : zone.gains) {
        for (int side : {cooling, heating})
            peaks[side] = std::max(peaks[side], block[side]);
    }
    return peaks;
}

Sides<double> designLoadTemp(const LoadsHost &host, int pumpType)
{
    return pumpType == waterToAir ? host.inletLoadAirTemp : host.inletLoadWaterTemp;
}

void SetPumpValues(Zone &zone, const pump &unit, int number, const LoadsHost &host, const LoadSide &load, Ending ending)
{
    const auto sides = ratePumps(unit, number, designPeaks(zone), host.inletTemp, host.flowRate, load, ending);
    MiniPump &pump = zone.pump;
    pump.name = unit.name;
    pump.mfgName = unit.mfgInfo.mfgName;
    pump.seriesName = unit.seriesInfo.seriesName;
    pump.pumpType = unit.pumpType;
    pump.nominalFlow = nearest16(unit.nominalFlow);
    pump.number = number;
    pump.customPump = 0;
    pump.elt = load.elt;
    for (int side : {cooling, heating}) {
        pump.elf[side] = load.elf[side] == 0 ? unit.nominalFlow : load.elf[side];
        pump.capacity[side] = sides[side].capacity;
        pump.watts[side] = sides[side].watts;
        pump.efficiency[side] = sides[side].efficiency;
        pump.flowRate[side] = sides[side].flowRate;
        pump.plf[side] = sides[side].plf;
    }
}

void clearPump(MiniPump &pump)
{
    pump = {};
    pump.elt = {67, 70};
}

static const pump *findPump(const std::vector<pump> *pumps, const QString &name)
{
    if (!pumps)
        return nullptr;
    const auto found = std::find_if(pumps->begin(), pumps->end(), [&](const pump &unit) { return unit.name == name; });
    return found == pumps->end() ? nullptr : &*found;
}

const pump *LOGetActivePump(const MiniPump &zonePump, SeriesShelf &shelf)
{
    return zonePump.customPump ? nullptr : findPump(shelf.pumps(zonePump.mfgName, zonePump.seriesName), zonePump.name);
}

std::optional<Choice> AutoFindBestPump(const std::vector<pump> &pumps, const Zone &zone, const LoadsHost &host,
                                       const Sides<double> &loadTemp)
{
    const Sides<double> peaks = designPeaks(zone);
    if (peaks == Sides<double>{0, 0})
        return {};
    for (int number = 1; number <= 100; ++number) {
        Sides<double> best{10000, 10000};
        int index = -1;
        for (int candidate = 0; candidate < int(pumps.size()); ++candidate) {
            Sides<double> surplus{};
            bool better = true;
            for (int side : {cooling, heating}) {
                if (peaks[side] == 0)
                    continue;
                surplus[side] = capacitySurplus(pumps[candidate], number, side, peaks[side], host.inletTemp[side],
                                                host.flowRate, loadTemp[side]);
                better = better && surplus[side] > 0 && surplus[side] <= best[side];
            }
            if (better) {
                best = surplus;
                index = candidate;
            }
        }
        if (index >= 0)
            return Choice{index, number};
    }
    return {};
}

bool autoSelectPump(Zone &zone, const std::vector<pump> &pumps, const LoadsHost &host)
{
    if (pumps.empty())
        return false;
    const auto choice = AutoFindBestPump(pumps, zone, host, designLoadTemp(host, pumps.front().pumpType));
    if (!choice)
        return false;
    const pump &unit = pumps[choice->index];
    SetPumpValues(zone, unit, choice->number, host, {designLoadTemp(host, unit.pumpType), {}}, Ending::EachSide);
    return true;
}

static bool updatePump(Zone &zone, const std::vector<pump> *pumps, const LoadsHost &host, Ending ending)
{
    LoadSide load{zone.pump.elt, zone.pump.elf};
    const pump *unit = nullptr;
    int number = zone.pump.number;
    if (ending == Ending::GoverningSide) {
        unit = findPump(pumps, zone.pump.name);
    } else if (const auto choice = pumps ? AutoFindBestPump(*pumps, zone, host, load.elt) : std::nullopt) {
        unit = &(*pumps)[choice->index];
        number = choice->number;
        if (unit->name != zone.pump.name)
            load.elf = {};
    }
    if (!unit)
        return false;
    SetPumpValues(zone, *unit, number, host, load, ending);
    return true;
}

bool ratedForItsLoads(const Zone &zone)
{
    const Sides<double> peaks = designPeaks(zone);
    const MiniPump &pump = zone.pump;
    const auto agrees = [&](int side) { return std::abs(pump.plf[side] * pump.capacity[side] - peaks[side]) <= 1e-6; };
    return pump.customPump || (agrees(cooling) && agrees(heating));
}

QStringList updatePumps(std::vector<Zone> &zones, SeriesShelf &shelf, const LoadsHost &host, Ending ending,
                        PumpsToRate which)
{
    QStringList messages;
    for (Zone &zone : zones) {
        if (zone.pump.customPump || (which == PumpsToRate::WithNewLoads && ratedForItsLoads(zone)))
            continue;
        try {
            if (!updatePump(zone, shelf.pumps(zone.pump.mfgName, zone.pump.seriesName), host, ending))
                messages.append(pumpNotFound(zone));
        } catch (const RuntimeError &error) { // the series' file cannot be read
            if (!messages.contains(error.message()))
                messages.append(error.message());
        }
    }
    return messages;
}

QString pumpNotFound(const Zone &zone)
{
    return zone.name + ' ' + modResource::GetResString(Text::PumpNotInList);
}

bool exceedsItsPumps(const Zone &zone, const pump &unit, const LoadsHost &host)
{
    const Sides<double> peaks = designPeaks(zone);
    return std::ranges::any_of(std::array{cooling, heating}, [&](int side) {
        return capacitySurplus(unit, zone.pump.number, side, peaks[side], host.inletTemp[side], host.flowRate,
                               zone.pump.elt[side]) < -1e-3 * peaks[side];
    });
}
