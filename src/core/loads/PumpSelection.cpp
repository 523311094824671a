#include "PumpSelection.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"

#include <algorithm>
#include <cmath>

QString nameOfSide(const Zone &zone, int side)
{
    return zone.name + " (" + modResource::GetResString(textList::sides[side]) + ')';
}

QStringList namesOfLoadedZoneSides(const std::vector<Zone> &zones,
                                   const std::function<bool(const Zone &, int side)> &condition)
{
    QStringList names;
    for (const Zone &zone : zones) {
        const Sides<double> peaks = designPeaks(zone);
        for (int side : {cooling, heating}) {
            if (peaks[side] > 0 && condition(zone, side))
                names.append(nameOfSide(zone, side));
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

// Rounds a flow on the building's side as zones store their pump's nominal flow: air to whole cfm, at most 32767, and
// water to one decimal of a gpm.
static double roundedFlow(double flow, int pumpType)
{
    return pumpType == waterToAir ? clampInt16(flow) : std::round(flow * 10) / 10;
}

static double roundedNominalFlow(const pump &unit)
{
    return roundedFlow(unit.nominalFlow, unit.pumpType);
}

// If the nominal flow was changed in the catalogue, a zone that used the former nominal flow gets the new one.
static void replaceFormerNominalFlow(MiniPump &zonePump, const pump &unit)
{
    const double former = zonePump.nominalFlow, present = roundedNominalFlow(unit);
    const auto isFormer = [&](double flow) { return roundedFlow(flow, zonePump.pumpType) == former; };
    if (former != present)
        std::ranges::replace_if(zonePump.elf, isFormer, unit.nominalFlow);
    zonePump.nominalFlow = present;
}

// Calculates all values of the zone's heat pump that follow from its catalogue entry.
static void rateZonePump(Zone &zone, const pump &unit, const LoadsDocument &loads, RatingMethod method)
{
    MiniPump &zonePump = zone.pump;
    replaceFormerNominalFlow(zonePump, unit);
    zonePump.pumpType = unit.pumpType;
    zonePump.curves = checksumOfCurves(unit);
    const Sides<SideRating> ratings = ratePumps(unit, zonePump.number, designPeaks(zone), loads.ratingTemps(),
                                                loads.flowRate, {zonePump.elt, zonePump.elf}, method);
    for (int side : {cooling, heating}) {
        zonePump.capacity[side] = ratings[side].capacity;
        zonePump.watts[side] = ratings[side].watts;
        zonePump.efficiency[side] = ratings[side].efficiency;
        zonePump.flowRate[side] = ratings[side].flowRate;
        zonePump.plf[side] = ratings[side].plf;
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
        if (pump.calculatesFlowRate[side])
            pump.flowRate[side] = now.flowRate;
        if (pump.calculatesPlf[side])
            pump.plf[side] = now.plf;
    }
}

void guessWhichPumpValuesWereTyped(LoadsDocument &loads)
{
    const auto areEqual = [](double inFile, double calculated) {
        return std::abs(inFile - calculated) <= 1e-12 * calculated;
    };
    for (Zone &zone : loads.ZoneList) {
        MiniPump &pump = zone.pump;
        if (pump.exists()) // for a zone without a heat pump, no temperature can be typed
            pump.eltTyped.markDifferent(pump.elt, designLoadTemp(loads, pump.pumpType), quantity::temperature);
        for (int side : {cooling, heating}) {
            const LoadDependent calculated = loadDependentValues(zone, side, loads);
            pump.calculatesFlowRate[side] = pump.customPump && areEqual(pump.flowRate[side], calculated.flowRate);
            pump.calculatesPlf[side] = pump.customPump && areEqual(pump.plf[side], calculated.plf);
        }
        pump.ownRatings.exist = pump.customPump; // all ratings of a pump that was entered by hand
    }
}

void SetPumpValues(Zone &zone, const pump &unit, int number, const LoadsDocument &loads, const LoadSide &buildingSide,
                   RatingMethod method)
{
    MiniPump &zonePump = zone.pump;
    // eltTyped marks the temperatures in `elt` that the user typed. Those for air don't apply to a pump for water.
    if (!isOfType(zonePump, unit.pumpType))
        zonePump.eltTyped = {};
    zonePump.name = unit.name;
    zonePump.mfgName = unit.mfgInfo.mfgName;
    zonePump.seriesName = unit.seriesInfo.seriesName;
    zonePump.pumpType = unit.pumpType;
    zonePump.nominalFlow = roundedNominalFlow(unit);
    zonePump.number = number;
    zonePump.customPump = 0;
    zonePump.ownRatings.exist = false;
    zonePump.elt = buildingSide.elt; // the entering temperatures
    zonePump.elf = buildingSide.elf; // the entering flows
    std::ranges::replace(zonePump.elf, 0.0, unit.nominalFlow); // a flow of 0 stands for the nominal flow
    rateZonePump(zone, unit, loads, method);
}

bool renamePumps(Loads &loads, const std::vector<RenamedSeries> &editedSeries)
{
    bool isAnyRenamed = false;
    for (Zone &zone : loads.ZoneList) {
        MiniPump &zonePump = zone.pump;
        const RenamedSeries::Names present{zonePump.mfgName, zonePump.seriesName};
        const auto series = std::ranges::find(editedSeries, present, &RenamedSeries::former);
        if (zonePump.customPump || series == editedSeries.end())
            continue;
        const bool isModelRenamed = series->models.contains(zonePump.name),
                   isSeriesRenamed = series->now != series->former;
        isAnyRenamed |= isModelRenamed || isSeriesRenamed;
        zonePump.mfgName = series->now.maker;
        zonePump.seriesName = series->now.series;
        if (isModelRenamed)
            zonePump.name = series->models[zonePump.name];
    }
    const auto formerKey = [](const RenamedSeries &series) { return series.former.key(); };
    const auto active = std::ranges::find(editedSeries, loads.activeSeries, formerKey);
    if (active != editedSeries.end())
        loads.activeSeries = active->now.key();
    // The zones' file still has the former names. With this list, they can be compared with the present ones later.
    if (isAnyRenamed)
        loads.renamedPumps.insert(loads.renamedPumps.end(), editedSeries.begin(), editedSeries.end());
    return isAnyRenamed;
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
    const auto findInSeries = [&typed](const auto &readSeries) -> const pump * {
        try {
            return findTypedPump(readSeries(), typed);
        } catch (const RuntimeError &) { // the file of the series can't be read
            return nullptr;
        }
    };
    if (const pump *unit = findInSeries([&] { return pumpCache.pumps(present.mfgName, present.seriesName); }))
        return unit;
    return findInSeries([&] { return pumpCache.pumpsOfKey(loads.activeSeries); });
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
    present.turnIntoCustomPump();
    present.name = name;
}

void rateZones(LoadsDocument &loads, PumpCache &pumpCache, RatingMethod method)
{
    for (Zone &zone : loads.ZoneList) {
        const pump *unit = findCataloguePump(zone.pump, pumpCache);
        if (!unit) {
            zone.pump.curves.clear(); // without catalogue data, there are no curves that could change there
            if (zone.pump.customPump)
                updateFlowAndPartLoadFactor(zone, loads);
        } else if (isOfType(zone.pump, unit->pumpType)) {
            rateZonePump(zone, *unit, loads, method);
        } else { // the pump's type was corrected in the catalogue
            SetPumpValues(zone, *unit, zone.pump.number, loads, loadSideWithPump(*unit, zone, loads), method);
        }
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

// Returns the index of the model that covers both peak loads with the least surplus capacity if the zone has `number`
// units of it. Returns nothing if no model covers them. A later model replaces an earlier one only if its surplus isn't
// larger on either side. So if one of them fits cooling better and the other one heating, the first one is chosen.
static std::optional<int> findBestModel(const std::vector<pump> &pumps, int number, const Sides<double> &peaks,
                                        const LoadsDocument &loads, const LoadSideOf &loadSide)
{
    std::optional<int> best;
    Sides<double> leastSurplus{10000, 10000}; // kBtu/h; models with a larger surplus are never chosen
    for (int candidate = 0; candidate < int(pumps.size()); ++candidate) {
        const pump &unit = pumps[candidate];
        const LoadSide load = loadSide(unit);
        Sides<double> surplus{};
        bool isBetter = true;
        for (int side : {cooling, heating}) {
            if (peaks[side] == 0)
                continue;
            surplus[side] = capacitySurplus(unit, number, side, peaks[side], loads.ratingTemps()[side], loads.flowRate,
                                            load, RatingMethod::EachZone);
            isBetter = isBetter && surplus[side] > 0 && surplus[side] <= leastSurplus[side];
        }
        if (isBetter) {
            best = candidate;
            leastSurplus = surplus;
        }
    }
    return best;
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
        if (const std::optional<int> model = findBestModel(pumps, number, peaks, loads, loadSide))
            return PumpChoice{*model, number};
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
    SetPumpValues(zone, unit, choice->number, loads, loadSide(unit), RatingMethod::EachZone);
    return true;
}

bool autoSelectPump(Zone &zone, const std::vector<pump> &pumps, const LoadsDocument &loads)
{
    return choosePumpIfAnyFits(zone, pumps, loads, [&](const pump &unit) {
        LoadSide loadSide{loadSideWithPump(unit, zone, loads).elt, {}}; // without a flow, the nominal one is used
        zone.pump.eltTyped.follow(loadSide.elt, designLoadTemp(loads, unit.pumpType));
        return loadSide;
    });
}

// Replaces the zone's heat pump by the best number and model of its series. Returns false if no model fits.
static bool replaceByBestPump(Zone &zone, const std::vector<pump> &pumps, const LoadsDocument &loads)
{
    return choosePumpIfAnyFits(zone, pumps, loads,
                               [&](const pump &unit) { return loadSideWithPump(unit, zone, loads); });
}

QStringList rateOrReplacePumps(LoadsDocument &loads, PumpCache &pumpCache, RatingMethod method)
{
    rateZones(loads, pumpCache, method); // also for the zones that keep their pumps below
    const bool doesUserChooseModels = method == RatingMethod::WholeBuilding;
    QStringList messages;
    for (Zone &zone : loads.ZoneList) {
        const bool hasLoad = designPeaks(zone) != Sides<double>{};
        if (zone.pump.customPump || !hasLoad)
            continue;
        try {
            const std::vector<pump> *series = pumpCache.pumps(zone.pump.mfgName, zone.pump.seriesName);
            bool isAdapted = false;
            if (doesUserChooseModels)
                isAdapted = findPump(series, zone.pump.name) != nullptr; // then rateZones has calculated its ratings
            else
                isAdapted = series && replaceByBestPump(zone, *series, loads);
            if (!isAdapted)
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

// Chooses the best pump of the same series if the zone's peak load exceeds the capacity of its catalogue pump. If no
// model fits, the zone keeps its pump.
static void replacePumpIfTooSmall(Zone &zone, const LoadsDocument &loads, PumpCache &pumpCache)
{
    const pump *unit = findCataloguePump(zone.pump, pumpCache);
    if (!unit)
        return;
    const std::vector<pump> &series = *pumpCache.pumps(zone.pump.mfgName, zone.pump.seriesName);
    const auto isTooSmall = [&](int side) {
        return anyHasCapacity(series, side) && peakExceedsPumps(zone, side, unit, loads, RatingMethod::EachZone);
    };
    if (isTooSmall(cooling) || isTooSmall(heating))
        replaceByBestPump(zone, series, loads);
}

void restorePumpsOrReplaceTooSmall(LoadsDocument &loads, const std::vector<Zone> &former, PumpCache &pumpCache,
                                   RatingMethod method)
{
    rateZones(loads, pumpCache, method);
    const bool ratesWholeBuilding = method == RatingMethod::WholeBuilding; // then only the user chooses models
    for (size_t place = 0; place < loads.ZoneList.size(); ++place) {
        Zone &zone = loads.ZoneList[place];
        const Zone *before = formerZone(former, loads.ZoneList, place);
        if (const pump *unit = before ? findCataloguePump(before->pump, pumpCache) : nullptr)
            SetPumpValues(zone, *unit, before->pump.number, loads, loadSideWithPump(*unit, zone, loads), method);
        const bool hasFormerLoads = before && designPeaks(*before) == designPeaks(zone);
        if (!ratesWholeBuilding && !hasFormerLoads)
            replacePumpIfTooSmall(zone, loads, pumpCache);
    }
}

static void replacePumpsThatAreTooSmall(LoadsDocument &loads, PumpCache &pumpCache, RatingMethod method)
{
    const std::vector<Zone> noFormerZones; // so no pumps are restored
    restorePumpsOrReplaceTooSmall(loads, noFormerZones, pumpCache, method);
}

bool tryPumpsUntilAccepted(LoadsDocument &loads, PumpCache &pumpCache, RatingMethod method,
                           const std::function<bool(const LoadsDocument &)> &isAccepted)
{
    const std::optional<LoopTemperatures> fieldTemps = loads.givenFieldTemps; // empty if the field has no fixed size
    const std::optional<LoopTemperatures> typedTemps; // empty, which stands for the temperatures that the user typed
    std::vector<std::optional<LoopTemperatures>> possibleTemps{fieldTemps};
    if (fieldTemps)
        possibleTemps.push_back(typedTemps);
    for (const bool onlyTooSmallPumps : {false, true}) {
        for (const std::optional<LoopTemperatures> &temps : possibleTemps) {
            LoadsDocument chosen = loads;
            chosen.givenFieldTemps = temps;
            if (onlyTooSmallPumps)
                replacePumpsThatAreTooSmall(chosen, pumpCache, method);
            else
                rateOrReplacePumps(chosen, pumpCache, method);
            chosen.givenFieldTemps = fieldTemps; // whatever they were chosen for, the pumps work at these temperatures
            rateZones(chosen, pumpCache, method);
            if (isAccepted(chosen)) {
                loads = std::move(chosen);
                return true;
            }
        }
    }
    return false;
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
    const double tolerated = 1e-3 * peak;
    return surplus < -tolerated;
}
