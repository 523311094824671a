#include "DesignImport.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/calc/ZoneLoads.h"
#include "core/design/LoadsTransfer.h"

#include <algorithm>

static int wholeHours(double hours)
{
    return std::clamp(nearest16(hours), 0, FinanceInputs::mostHours);
}

// kBtu a year: each zone at its own peak for its own hours.
static double yearlyLoad(const std::vector<Zone> &zones, int side)
{
    double load = 0;
    for (const Zone &zone : zones) {
        double peak = 0;
        for (const Sides<double> &block : zone.gains)
            peak = std::max(peak, block[side]);
        load += peak * zone.hours[side];
    }
    return load;
}

static void importHeatPumps(SystemDetails &system, const DesignDocument &design, const SizingResults &results,
                            const Sides<double> &hybridCapacity)
{
    const Sides<double> peakLoad = modCalculations::SumZoneLoads(design.ZoneList).peakLoad;
    for (int side : {cooling, heating}) {
        system.eqvFullLoadHours[side] = wholeHours(quotientOrZero(yearlyLoad(design.ZoneList, side), peakLoad[side]));
        system.installedCapacity[side] = std::max(peakLoad[side] - hybridCapacity[side], 0.0);
        system.unitEfficiency[side] = results.seasonalCOP[side];
        system.circulationPumpPower[side] = design.extraKW[circulationPumpsShaft];
        system.circulationPumpMotorEfficiency[side] = design.pumpMotorEfficiency;
        system.annualAdditionalPower[side] = design.extraKW[additionalPower];
    }
}

static void importHybrid(FinanceInputs &inputs, const DesignDocument &design, const SizingResults &results)
{
    constexpr double usualBoilerEfficiency = 0.8;
    SystemDetails &hybrid = inputs.hybridSystem;
    const bool tower = hybrid.installedCapacity[cooling] > 0, boiler = hybrid.installedCapacity[heating] > 0;
    hybrid.eqvFullLoadHours = {tower ? wholeHours(results.coolingTowerHours) : 0,
                               boiler ? inputs.geoSystem.eqvFullLoadHours[heating] : 0};
    hybrid.annualAdditionalPower[cooling] = tower ? design.extraKW[towerPump] + design.extraKW[towerFan] : 0;
    if (hybrid.unitEfficiency[heating] == 0)
        hybrid.unitEfficiency[heating] = usualBoilerEfficiency;
}

static void importLoop(FinanceInputs &inputs, const GroundLoop &loop)
{
    inputs.costByArea = false;
    inputs.totalPipeLength = loop.length;
    inputs.totalExcavatedArea = loop.area.value_or(inputs.totalExcavatedArea);
    inputs.importedPeriod = loop.years.has_value();
    if (loop.years)
        inputs.numberOfYears = std::clamp(nearest16(*loop.years), 1, FinanceInputs::mostYears);
}

std::optional<Notice> importDesign(FinanceDocument &document, const DesignDocument &design,
                                   const SizingResults &results, const GroundLoop &loop)
{
    if (design.ZoneList.empty())
        return Notice{Text::NotLinkedOrNoLoads, {}, Notice::Warning};
    if (results.seasonalCOP == Sides<double>{})
        return Notice{Text::CalculateBeforeImport, {}, Notice::Warning};

    Sides<double> &hybridCapacity = document.hybridSystem.installedCapacity;
    hybridCapacity = {std::max(results.condenserCapacity, 0.0), std::max(results.boilerCapacity, 0.0)};
    importHeatPumps(document.geoSystem, design, results, hybridCapacity);
    importHybrid(document, design, results);
    for (int side : {cooling, heating})
        document.sizeConventionalSystems(side);
    importLoop(document, loop);
    handOverProject(design, document);
    return std::nullopt;
}
