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
// be larger than its load, because the designer can choose a larger condenser.
static Sides<double> hybridLoad(const SizingResults &results, const CoolingTower &tower)
{
    const bool requirementKnown = results.leastCondenserCapacity > 0 || tower.coolingTowerHours <= 0;
    return {std::max(requirementKnown ? results.leastCondenserCapacity : tower.condenserCapacity, 0.0),
            std::max(results.boilerCapacity, 0.0)};
}

static void importHeatPumps(SystemDetails &system, const DesignDocument &design, const SizingResults &results,
                            const TowerAndBoiler &shared, const Sides<double> &peakLoad)
{
    for (int side : {cooling, heating}) {
        const double takenOver = shared.peakOnly[side] ? 0 : hybridLoad(results, shared.tower)[side];
        system.eqvFullLoadHours[side] = wholeHours(quotientOrZero(annualLoad(design.ZoneList, side), peakLoad[side]));
        system.installedCapacity[side] = std::max(peakLoad[side] - takenOver, 0.0);
        system.unitEfficiency[side] = results.seasonalCOP[side];
        system.circulationPumpPower[side] = design.extraKW[circulationPumpsShaft];
        system.circulationPumpMotorEfficiency[side] = design.pumpMotorEfficiency;
        system.annualAdditionalPower[side] = design.extraKW[additionalPower];
    }
}

// Imports the cooling tower and the boiler. If they serve only the peak load, they use hardly any energy in a year.
// They get one full-load hour then, because the costs of equipment without hours would be ignored.
static void importTowerAndBoiler(FinanceDocument &document, const DesignDocument &design, const SizingResults &results,
                                 const TowerAndBoiler &shared, bool isSameDesign)
{
    constexpr double usualBoilerEfficiency = 0.8;
    constexpr int atPeakOnly = 1;
    SystemDetails &hybrid = document.hybridSystem;
    const Sides<double> load = hybridLoad(results, shared.tower);
    const bool tower = load[cooling] > 0;
    hybrid.installedCapacity = {tower ? std::max(shared.tower.condenserCapacity, load[cooling]) : 0, load[heating]};
    const Sides<int> hours{wholeHours(shared.tower.coolingTowerHours), document.geoSystem.eqvFullLoadHours[heating]};
    for (int side : {cooling, heating}) {
        int &ofHybrid = hybrid.eqvFullLoadHours[side];
        const bool peakOnly = load[side] > 0 && shared.peakOnly[side];
        const bool keepsHours = std::exchange(document.importedPeakOnly[side], peakOnly) && isSameDesign;
        if (load[side] == 0)
            ofHybrid = 0;
        else if (!peakOnly)
            ofHybrid = hours[side];
        else if (!keepsHours)
            ofHybrid = atPeakOnly;
    }
    hybrid.annualAdditionalPower[cooling] = tower ? design.extraKW[towerPump] + design.extraKW[towerFan] : 0;
    if (hybrid.unitEfficiency[heating] == 0)
        hybrid.unitEfficiency[heating] = usualBoilerEfficiency;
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
static void copyProjectToAnalysis(const ProjectInfo &design, ProjectInfo &document)
{
    ProjectInfo handed = design;
    handed.designerPhone = document.designerPhone;
    handed.designerEmail = document.designerEmail;
    handed.comments = document.comments;
    document = handed;
}

std::optional<Notice> importDesign(FinanceDocument &document, const DesignDocument &design,
                                   const SizingResults *results, const TowerAndBoiler &shared, const GroundLoop &loop,
                                   bool isSameDesign)
{
    if (design.ZoneList.empty())
        return Notice{Text::NotLinkedOrNoLoads, {}, Notice::Warning};
    if (!results)
        return Notice{Text::CalculateBeforeImport, {}, Notice::Warning};
    if (results->seasonalCOP == Sides<double>{})
        return Notice{Text::DesignWithoutPumps, {}, Notice::Warning};

    const Sides<double> peakLoad = modCalculations::SumZoneLoads(design.ZoneList).peakLoad;
    importHeatPumps(document.geoSystem, design, *results, shared, peakLoad);
    importTowerAndBoiler(document, design, *results, shared, isSameDesign);
    for (SystemDetails &system : document.alternateSystem)
        system.installedCapacity = peakLoad;
    document.markTypedHoursAndCapacity();
    importLoop(document, loop);
    document.importedKind = loop.fileKind;
    if (document.pricedKind.isEmpty())
        document.pricedKind = loop.fileKind;
    copyProjectToAnalysis(design, document);
    return std::nullopt;
}

bool hasPriceOfOtherLoop(const FinanceDocument &document, const GroundLoop &loop)
{
    return document.subsurfaceCostPerLength != 0 && !document.pricedKind.isEmpty()
           && loop.fileKind != document.pricedKind && loop.fileKind != document.importedKind;
}
