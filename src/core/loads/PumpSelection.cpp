#include "PumpSelection.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"

#include <algorithm>
#include <cmath>

QStringList loadedSideNames(const std::vector<Zone> &zones,
                            const std::function<bool(const Zone &, int side)> &condition)
{
    QStringList names;
    for (const Zone &zone : zones) {
        const Sides<double> peaks = designPeaks(zone);
        for (int side : {cooling, heating}) {
            if (peaks[side] > 0 && condition(zone, side))
                names.append(zone.name + " (" + modResource::GetResString(textList::sides[side]) + ')');
        }
    }
    return names;
}

Sides<double> designLoadTemp(const LoadsDocument &loads, int pumpType)
{
    return pumpType == waterToAir ? loads.inletLoadAirTemp : loads.inletLoadWaterTemp;
}

static bool isOfType(const MiniPump &pump, int pumpType)
{
    return (pump.pumpType == waterToAir) == (pumpType == waterToAir);
}

void applyDesignLoadTemp(LoadsDocument &loads)
{
    for (Zone &zone : loads.ZoneList)
        zone.pump.eltTyped.follow(zone.pump.elt, designLoadTemp(loads, zone.pump.pumpType));
}

// Rounds the nominal flow of a pump on the building's side: air to whole cfm, water to one decimal of a gpm.
static double roundedFlow(double flow, int pumpType)
{
    return pumpType == waterToAir ? clampInt16(flow) : std::round(flow * 10) / 10;
}

static double nominalFlow(const pump &unit)
{
    return roundedFlow(unit.nominalFlow, unit.pumpType);
}

// Calculates all values of the zone's heat pump that follow from its catalogue entry.
static void rateZonePump(Zone &zone, const pump &unit, const LoadsDocument &loads, RatingMethod method)
{
    MiniPump &pump = zone.pump;
    const double nominal = nominalFlow(unit);
    // If the nominal flow was changed in the catalogue, a zone that used the former nominal flow gets the new one.
    if (pump.nominalFlow != nominal) {
        const auto isNominal = [&pump](double flow) { return roundedFlow(flow, pump.pumpType) == pump.nominalFlow; };
        std::ranges::replace_if(pump.elf, isNominal, unit.nominalFlow);
    }
    const auto sides = ratePumps(unit, pump.number, designPeaks(zone), loads.ratingTemps(), loads.flowRate,
                                 {pump.elt, pump.elf}, method);
    pump.pumpType = unit.pumpType;
    pump.nominalFlow = nominal;
    pump.curves = checksumOfCurves(unit);
    for (int side : {cooling, heating}) {
        pump.capacity[side] = sides[side].capacity;
        pump.watts[side] = sides[side].watts;
        pump.efficiency[side] = sides[side].efficiency;
        pump.flowRate[side] = sides[side].flowRate;
        pump.plf[side] = sides[side].plf;
    }
}

// For a heat pump that was entered by hand: the values that are calculated from the zone's loads.
struct LoadDependent {
    double flowRate, plf;
};

static LoadDependent loadDependentValues(const Zone &zone, int side, const LoadsDocument &loads)
{
    const double capacity = zone.pump.capacity[side], load = capacity > 0 ? designPeaks(zone)[side] : 0;
    return {loads.flowRate * load / kBtuPerTon, quotientOrZero(load, capacity)};
}

static void updateFlowAndPartLoadFactor(Zone &zone, const LoadsDocument &loads)
{
    MiniPump &pump = zone.pump;
    for (int side : {cooling, heating}) {
        const LoadDependent now = loadDependentValues(zone, side, loads);
        if (pump.flowRateFollows[side])
            pump.flowRate[side] = now.flowRate;
        if (pump.plfFollows[side])
            pump.plf[side] = now.plf;
    }
}

void markTypedPumpValues(LoadsDocument &loads)
{
    const auto same = [](double inFile, double now) { return std::abs(inFile - now) <= 1e-12 * now; };
    for (Zone &zone : loads.ZoneList) {
        MiniPump &pump = zone.pump;
        pump.eltTyped.markDifferent(pump.elt, designLoadTemp(loads, pump.pumpType));
        for (int side : {cooling, heating}) {
            const LoadDependent now = loadDependentValues(zone, side, loads);
            pump.flowRateFollows[side] = pump.customPump && same(pump.flowRate[side], now.flowRate);
            pump.plfFollows[side] = pump.customPump && same(pump.plf[side], now.plf);
        }
        pump.ownRatings.exist = pump.customPump;
    }
}

void SetPumpValues(Zone &zone, const pump &unit, int number, const LoadsDocument &loads, const LoadSide &load,
                   RatingMethod method)
{
    MiniPump &pump = zone.pump;
    if (!isOfType(pump, unit.pumpType))
        pump.eltTyped = {};
    pump.name = unit.name;
    pump.mfgName = unit.mfgInfo.mfgName;
    pump.seriesName = unit.seriesInfo.seriesName;
    pump.number = number;
    pump.nominalFlow = nominalFlow(unit);
    pump.customPump = 0;
    pump.ownRatings.exist = false;
    pump.elt = load.elt;
    pump.elf = load.elf;
    std::ranges::replace(pump.elf, 0.0, unit.nominalFlow);
    rateZonePump(zone, unit, loads, method);
}

bool renamePumps(Loads &loads, const std::vector<RenamedSeries> &renamed)
{
    const auto isOf = [](const MiniPump &pump) {
        return [&pump](const RenamedSeries &series) {
            return series.former.maker == pump.mfgName && series.former.series == pump.seriesName;
        };
    };
    bool any = false;
    for (Zone &zone : loads.ZoneList) {
        const auto series = std::ranges::find_if(renamed, isOf(zone.pump));
        if (zone.pump.customPump || series == renamed.end())
            continue;
        zone.pump.mfgName = series->now.maker;
        zone.pump.seriesName = series->now.series;
        any |= series->now != series->former || series->models.contains(zone.pump.name);
        zone.pump.name = series->models.value(zone.pump.name, zone.pump.name);
    }
    const auto formerKey = [](const RenamedSeries &series) { return series.former.key(); };
    const auto active = std::ranges::find(renamed, loads.activeSeries, formerKey);
    if (active != renamed.end())
        loads.activeSeries = active->now.key();
    if (any)
        loads.renamedPumps.insert(loads.renamedPumps.end(), renamed.begin(), renamed.end());
    return any;
}

void clearPump(Zone &zone, const LoadsDocument &loads)
{
    zone.pump = {};
    zone.pump.elt = designLoadTemp(loads, zone.pump.pumpType);
}

static const pump *findPump(const std::vector<pump> *pumps, const QString &name)
{
    if (!pumps)
        return nullptr;
    const auto found = std::find_if(pumps->begin(), pumps->end(), [&](const pump &unit) { return unit.name == name; });
    return found == pumps->end() ? nullptr : &*found;
}

const pump *LOGetActivePump(const MiniPump &zonePump, PumpCache &pumpCache)
{
    return zonePump.customPump ? nullptr
                               : findPump(pumpCache.pumps(zonePump.mfgName, zonePump.seriesName), zonePump.name);
}

const pump *findCataloguePump(const MiniPump &zonePump, PumpCache &pumpCache)
{
    try {
        return LOGetActivePump(zonePump, pumpCache);
    } catch (const RuntimeError &) {
        return nullptr;
    }
}

// Finds the model that the user means with a typed name. An exact name comes first. Otherwise capitals, and blanks at
// the ends, are ignored.
static const pump *findTypedPump(const std::vector<pump> *pumps, const QString &typed)
{
    const QString name = typed.trimmed();
    for (const QString &exact : {typed, name}) {
        if (const pump *unit = findPump(pumps, exact))
            return unit;
    }
    if (!pumps || name.isEmpty())
        return nullptr;
    const auto found = std::ranges::find_if(*pumps, [&name](const pump &unit) {
        return unit.name.trimmed().compare(name, Qt::CaseInsensitive) == 0;
    });
    return found == pumps->end() ? nullptr : &*found;
}

// Looks for the model in the series of the zone's heat pump, and then in the series from which new pumps are chosen. A
// pump that was entered by hand has no series.
static const pump *findTypedPump(const MiniPump &present, const QString &typed, const LoadsDocument &loads,
                                 PumpCache &pumpCache)
{
    try {
        if (const pump *unit = findTypedPump(pumpCache.pumps(present.mfgName, present.seriesName), typed))
            return unit;
        return findTypedPump(pumpCache.pumpsOfKey(loads.activeSeries), typed);
    } catch (const RuntimeError &) { // thrown if the file of the series can't be read
        return nullptr;
    }
}

// Returns whether the user has described a heat pump of his own. A flow or a part-load factor alone describes none.
static bool isDescribedByHand(const MiniPump &pump)
{
    constexpr Sides<double> none{};
    return pump.customPump && pump.ownRatings.exist
           && (pump.capacity != none || pump.watts != none || pump.efficiency != none);
}

void switchToNamedPumpOrRename(Zone &zone, const QString &name, const LoadsDocument &loads, PumpCache &pumpCache,
                               RatingMethod method)
{
    MiniPump &present = zone.pump;
    if (name == present.name && !present.customPump)
        return;
    const pump *unit = isDescribedByHand(present) ? nullptr : findTypedPump(present, name, loads, pumpCache);
    if (unit)
        return SetPumpValues(zone, *unit, present.number, loads, loadSideWithPump(*unit, zone, loads), method);
    present.markAsEnteredByHand();
    present.name = name;
}

void rateZones(LoadsDocument &loads, PumpCache &pumpCache, RatingMethod method)
{
    for (Zone &zone : loads.ZoneList) {
        if (const pump *unit = findCataloguePump(zone.pump, pumpCache)) {
            if (isOfType(zone.pump, unit->pumpType))
                rateZonePump(zone, *unit, loads, method);
            else // the pump's type was corrected in the catalogue
                SetPumpValues(zone, *unit, zone.pump.number, loads, loadSideWithPump(*unit, zone, loads), method);
            continue;
        }
        zone.pump.curves.clear();
        if (zone.pump.customPump)
            updateFlowAndPartLoadFactor(zone, loads);
    }
}

LoadSide loadSideWithPump(const pump &unit, const Zone &zone, const LoadsDocument &loads)
{
    const MiniPump &present = zone.pump;
    const bool sameType = isOfType(present, unit.pumpType);
    return {sameType ? present.elt : designLoadTemp(loads, unit.pumpType),
            sameType && unit.name == present.name ? present.elf : Sides<double>{}};
}

static bool anyHasCapacity(const std::vector<pump> &pumps, int side)
{
    return std::ranges::any_of(pumps, [side](const pump &unit) {
        return std::ranges::any_of(unit.coefficients.capacity,
                                   [side](const Sides<double> &term) { return term[side] != 0; });
    });
}

std::optional<PumpChoice> AutoFindBestPump(const std::vector<pump> &pumps, const Zone &zone, const LoadsDocument &loads,
                                           const LoadSideOf &loadSide)
{
    Sides<double> peaks = designPeaks(zone);
    for (int side : {cooling, heating}) {
        if (!anyHasCapacity(pumps, side))
            peaks[side] = 0;
    }
    if (peaks == Sides<double>{0, 0})
        return {};
    for (int number = 1; number <= 100; ++number) {
        Sides<double> best{10000, 10000};
        int index = -1;
        for (int candidate = 0; candidate < int(pumps.size()); ++candidate) {
            const pump &unit = pumps[candidate];
            const LoadSide load = loadSide(unit);
            Sides<double> surplus{};
            bool better = true;
            for (int side : {cooling, heating}) {
                if (peaks[side] == 0)
                    continue;
                surplus[side] = capacitySurplus(unit, number, side, peaks[side], loads.ratingTemps()[side],
                                                loads.flowRate, load, RatingMethod::EachSide);
                better = better && surplus[side] > 0 && surplus[side] <= best[side];
            }
            if (better) {
                best = surplus;
                index = candidate;
            }
        }
        if (index >= 0)
            return PumpChoice{index, number};
    }
    return {};
}

static bool choosePumpIfAnyFits(Zone &zone, const std::vector<pump> &pumps, const LoadsDocument &loads,
                                const LoadSideOf &loadSide)
{
    const auto choice = AutoFindBestPump(pumps, zone, loads, loadSide);
    if (!choice)
        return false;
    const pump &unit = pumps[choice->index];
    SetPumpValues(zone, unit, choice->number, loads, loadSide(unit), RatingMethod::EachSide);
    return true;
}

bool autoSelectPump(Zone &zone, const std::vector<pump> &pumps, const LoadsDocument &loads)
{
    const bool chosen = choosePumpIfAnyFits(zone, pumps, loads, [&](const pump &unit) -> LoadSide {
        return {designLoadTemp(loads, unit.pumpType), {}};
    });
    if (chosen)
        zone.pump.eltTyped = {};
    return chosen;
}

// Replaces the zone's heat pump by the best number and model of its series. Returns false if no model fits.
static bool replaceByBestPump(Zone &zone, const std::vector<pump> &pumps, const LoadsDocument &loads)
{
    return choosePumpIfAnyFits(zone, pumps, loads,
                               [&](const pump &unit) { return loadSideWithPump(unit, zone, loads); });
}

QStringList updatePumps(LoadsDocument &loads, PumpCache &pumpCache, RatingMethod method)
{
    rateZones(loads, pumpCache, method);
    QStringList messages;
    for (Zone &zone : loads.ZoneList) {
        if (zone.pump.customPump || designPeaks(zone) == Sides<double>{})
            continue;
        try {
            const std::vector<pump> *pumps = pumpCache.pumps(zone.pump.mfgName, zone.pump.seriesName);
            const bool served = pumps
                                && (method == RatingMethod::EachSide ? replaceByBestPump(zone, *pumps, loads)
                                                                     : findPump(pumps, zone.pump.name) != nullptr);
            if (!served)
                messages.append(pumpNotFoundMessage(zone));
        } catch (const RuntimeError &error) { // thrown if the file of the series can't be read
            if (!messages.contains(error.message()))
                messages.append(error.message());
        }
    }
    return messages;
}

// Returns the former state of the zone at `place`. If the number of zones is unchanged, this is the zone at the same
// place, provided that it has the same title. Otherwise it is a zone with the same title and the same design day.
// Returns null if there is no such zone.
static const Zone *formerZone(const std::vector<Zone> &former, const std::vector<Zone> &zones, size_t place)
{
    const Zone &zone = zones[place];
    if (former.size() == zones.size() && former[place].title == zone.title)
        return &former[place];
    const auto same = std::ranges::find_if(
        former, [&zone](const Zone &other) { return other.title == zone.title && other.gains == zone.gains; });
    return same == former.end() ? nullptr : &*same;
}

void restoreOrReplacePumps(LoadsDocument &loads, const std::vector<Zone> &former, PumpCache &pumpCache,
                           RatingMethod method)
{
    rateZones(loads, pumpCache, method);
    for (size_t place = 0; place < loads.ZoneList.size(); ++place) {
        Zone &zone = loads.ZoneList[place];
        const Zone *before = formerZone(former, loads.ZoneList, place);
        if (const pump *unit = before ? findCataloguePump(before->pump, pumpCache) : nullptr)
            SetPumpValues(zone, *unit, before->pump.number, loads, loadSideWithPump(*unit, zone, loads), method);
        const pump *unit = findCataloguePump(zone.pump, pumpCache);
        if (method == RatingMethod::GoverningSide || !unit || (before && designPeaks(*before) == designPeaks(zone)))
            continue;
        const std::vector<pump> &series = *pumpCache.pumps(zone.pump.mfgName, zone.pump.seriesName);
        const auto isTooSmall = [&](int side) {
            return anyHasCapacity(series, side) && peakExceedsPumps(zone, side, unit, loads, method);
        };
        if (isTooSmall(cooling) || isTooSmall(heating))
            replaceByBestPump(zone, series, loads);
    }
}

bool updatePumpsIfAccepted(LoadsDocument &loads, PumpCache &pumpCache, RatingMethod method,
                           const std::function<bool(const LoadsDocument &)> &isAccepted)
{
    const auto chooseAt = [&](const std::optional<LoopTemperatures> &temperatures, bool forAll) {
        LoadsDocument chosen = loads;
        chosen.reached = temperatures;
        if (forAll)
            updatePumps(chosen, pumpCache, method);
        else
            restoreOrReplacePumps(chosen, {}, pumpCache, method);
        chosen.reached = loads.reached;
        rateZones(chosen, pumpCache, method);
        if (!isAccepted(chosen))
            return false;
        loads = std::move(chosen);
        return true;
    };
    const auto choose = [&](bool forAll) {
        // If the pumps were chosen before the user fixed the size of the field, they were chosen at the typed
        // temperatures. So these temperatures are tried, too.
        return chooseAt(loads.reached, forAll) || (loads.reached && chooseAt({}, forAll));
    };
    return choose(true) || choose(false);
}

QString pumpNotFoundMessage(const Zone &zone)
{
    return zone.name + ' ' + modResource::GetResString(Text::PumpNotInList);
}

bool isRatedForPresentLoads(const Zone &zone)
{
    const Sides<double> peaks = designPeaks(zone);
    const MiniPump &pump = zone.pump;
    const auto agrees = [&](int side) { return std::abs(pump.plf[side] * pump.capacity[side] - peaks[side]) <= 1e-6; };
    return agrees(cooling) && agrees(heating);
}

bool peakExceedsPumps(const Zone &zone, int side, const pump *unit, const LoadsDocument &loads, RatingMethod method)
{
    const double peak = designPeaks(zone)[side];
    const double surplus = unit ? capacitySurplus(*unit, zone.pump.number, side, peak, loads.ratingTemps()[side],
                                                  loads.flowRate, {zone.pump.elt, zone.pump.elf}, method)
                                : zone.pump.capacity[side] - peak;
    return surplus < -1e-3 * peak;
}
