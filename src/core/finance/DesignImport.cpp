#include "DesignImport.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/design/ZoneLoads.h"

#include <algorithm>
#include <utility>

static int wholeHours(double hours)
{
    return std::clamp(clampInt16(hours), 0, FinanceInputs::mostHours);
}

// Returns the annual load of all zones together in kBtu. The annual load of a zone is its peak load multiplied by its
// full-load hours.
static double annualLoad(const std::vector<Zone> &zones, int side)
{
    double load = 0;
    for (const Zone &zone : zones)
        load += designPeaks(zone)[side] * zone.hours[side];
    return load;
}

// Returns the loads in kBtu/h that the cooling tower and the boiler take off the ground loop. The tower's capacity may
// be larger than its load, because the designer can choose a larger condenser. If the load of a tower that runs isn't
// known, its capacity is returned.
static Sides<double> hybridLoad(const SizingResults &results, const CoolingTower &tower)
{
    const bool isTowerUsed = tower.coolingTowerHours > 0, isLoadKnown = results.leastCondenserCapacity > 0;
    const double ofTower = isTowerUsed && !isLoadKnown ? tower.condenserCapacity : results.leastCondenserCapacity;
    return {std::max(ofTower, 0.0), std::max(results.boilerCapacity, 0.0)};
}

// Imports the heat pumps. They get the capacity that the tower and the boiler leave them.
//
// A tower or boiler that serves only the peak load supplies hardly any energy in a year. The heat pumps then keep the
// whole capacity, because their energy is calculated as capacity multiplied by full-load hours.
static void importHeatPumps(SystemDetails &system, const DesignDocument &design, const SizingResults &results,
                            const Sides<double> &peakLoad)
{
    const Sides<double> loadOfOthers = hybridLoad(results, design.tower);
    for (int side : {cooling, heating}) {
        const double takenOver = design.peakOnly[side] ? 0 : loadOfOthers[side];
        system.eqvFullLoadHours[side] = wholeHours(quotientOrZero(annualLoad(design.ZoneList, side), peakLoad[side]));
        system.installedCapacity[side] = std::max(peakLoad[side] - takenOver, 0.0);
        system.unitEfficiency[side] = results.seasonalCOP[side];
        system.circulationPumpPower[side] = design.extraKW[circulationPumpsShaft];
        system.circulationPumpMotorEfficiency[side] = design.pumpMotorEfficiency;
        system.annualAdditionalPower[side] = design.extraKW[additionalPower];
    }
}

// Imports the cooling tower and the boiler. Call this after importHeatPumps, because the boiler gets the heat pumps'
// hours.
//
// If a tower or boiler serves only the peak load, it uses hardly any energy in a year. It gets one full-load hour then,
// because the costs of equipment without hours would be ignored. At the next import of the same design it keeps its
// hours, which the user may have typed.
static void importTowerAndBoiler(FinanceDocument &document, const DesignDocument &design, const SizingResults &results,
                                 bool isSameDesign)
{
    constexpr double usualBoilerEfficiency = 0.8;
    constexpr int hoursAtPeakOnly = 1;
    const CoolingTower &tower = design.tower;
    const Sides<double> load = hybridLoad(results, tower);
    const bool hasTower = load[cooling] > 0;
    // The designer may have chosen a larger tower than the load requires. A smaller one couldn't serve the load.
    const double towerCapacity = hasTower ? std::max(tower.condenserCapacity, load[cooling]) : 0;
    const Sides<int> usualHours{wholeHours(tower.coolingTowerHours), document.geoSystem.eqvFullLoadHours[heating]};

    SystemDetails &hybrid = document.hybridSystem;
    hybrid.installedCapacity = {towerCapacity, load[heating]};
    for (int side : {cooling, heating}) {
        const bool peakOnly = load[side] > 0 && design.peakOnly[side];
        const bool wasPeakOnly = isSameDesign && document.importedPeakOnly[side];
        int &hours = hybrid.eqvFullLoadHours[side];
        if (load[side] == 0)
            hours = 0;
        else if (peakOnly)
            hours = wasPeakOnly ? hours : hoursAtPeakOnly; // the user may have typed the present hours
        else
            hours = usualHours[side];
        document.importedPeakOnly[side] = peakOnly;
    }
    hybrid.annualAdditionalPower[cooling] = hasTower ? design.extraKW[towerPump] + design.extraKW[towerFan] : 0;
    if (hybrid.unitEfficiency[heating] == 0)
        hybrid.unitEfficiency[heating] = usualBoilerEfficiency;
}

// Imports the capacity of a conventional system, which is the peak load. If the user has set one side to 0, because the
// system only heats or only cools, this side stays 0. Before the import, a side can also be 0 because the analysis had
// no load there. `formerPeakLoad` is the load of the analysis at that time.
static void importConventionalCapacity(SystemDetails &system, const Sides<double> &peakLoad,
                                       const Sides<double> &formerPeakLoad)
{
    const Sides<double> former = system.installedCapacity;
    const bool hadCapacity = former != Sides<double>{};
    for (const int side : {cooling, heating}) {
        const bool wasSetToZero = hadCapacity && former[side] == 0 && formerPeakLoad[side] > 0;
        system.installedCapacity[side] = wasSetToZero ? 0 : peakLoad[side];
    }
}

static void importLoop(FinanceDocument &document, const GroundLoop &loop)
{
    document.costByArea = false;
    document.totalPipeLength = loop.length;
    document.totalExcavatedArea = loop.area.value_or(document.totalExcavatedArea);
    const int years = std::min(clampInt16(loop.years.value_or(0)), FinanceInputs::mostYears);
    // A prediction time of one year is too short for an analysis, so the analysis keeps its own period.
    document.importedYears = years > 1 ? std::optional(years) : std::nullopt;
    document.importedPeriod = document.importedYears.has_value();
    document.numberOfYears = document.importedYears.value_or(document.numberOfYears);
}

// Copies the information on project and client from the design to the analysis. The analysis keeps its own comments,
// and the designer's phone number and e-mail address.
static void copyProjectButKeepContactAndComments(const ProjectInfo &design, ProjectInfo &analysis)
{
    ProjectInfo copied = design;
    copied.designerPhone = analysis.designerPhone;
    copied.designerEmail = analysis.designerEmail;
    copied.comments = analysis.comments;
    analysis = copied;
}

std::optional<Notice> importDesign(FinanceDocument &document, const DesignDocument &design,
                                   const SizingResults *results, const GroundLoop &loop, bool isSameDesign)
{
    if (design.ZoneList.empty())
        return Notice{Text::NotLinkedOrNoLoads, {}, Notice::Warning};
    if (!results)
        return Notice{Text::CalculateBeforeImport, {}, Notice::Warning};
    if (results->seasonalCOP == Sides<double>{})
        return Notice{Text::DesignWithoutPumps, {}, Notice::Warning};

    const Sides<double> peakLoad = modCalculations::SumZoneLoads(design.ZoneList).peakLoad;
    const Sides<double> formerPeakLoad = document.totalPeakCapacity(); // the import changes it
    importHeatPumps(document.geoSystem, design, *results, peakLoad);
    importTowerAndBoiler(document, design, *results, isSameDesign);
    // A conventional system only needs the capacity for the peak load. The geothermal system can have more, for example
    // with an oversized tower.
    for (SystemDetails &conventional : document.alternateSystem)
        importConventionalCapacity(conventional, peakLoad, formerPeakLoad);
    // Later, a change of other inputs sets hours and capacities to their defaults, except typed ones. So imported
    // values that differ from the defaults are marked as typed, too.
    document.markNonDefaultHoursAndCapacityAsTyped();
    importLoop(document, loop);
    document.importedKind = loop.fileKind; // such as "Borehole Design"
    // The price per length applies to one kind of loop, such as bores. Before the first import this kind isn't known,
    // so the price is assumed to be for the imported kind. A later import of another kind then brings a warning.
    if (document.kindOfPricedLoop.isEmpty())
        document.kindOfPricedLoop = loop.fileKind;
    copyProjectButKeepContactAndComments(design, document);
    return std::nullopt;
}

bool hasPriceOfOtherLoop(const FinanceDocument &document, const GroundLoop &loop)
{
    return document.subsurfaceCostPerLength != 0 && !document.kindOfPricedLoop.isEmpty()
           && loop.fileKind != document.kindOfPricedLoop && loop.fileKind != document.importedKind;
}
