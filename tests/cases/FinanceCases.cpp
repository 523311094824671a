/*
 * Runs a finance case: it reads the inputs, imports a borehole design if the case asks for it,
 * recalculates, and writes inputs and results. The members of each struct are listed once, in an
 * overload of members(), and the generic read and write both go through these lists, so an input
 * added there is handled in both directions. Fuels and equipment appear in the JSON by name.
 */
#include "Cases.h"
#include "Json.h"

#include "core/base/RuntimeError.h"
#include "core/design/borehole/BoreholeDocument.h"
#include "core/finance/Analysis.h"
#include "core/finance/DesignImport.h"

// Turns a name into the choice that find returns for it. An unknown name throws, and the case then
// fails with this error instead of running with a wrong choice.
template <class Choice> static Choice named(const QJsonValue &json, std::optional<Choice> find(const QString &))
{
    if (const std::optional<Choice> found = find(json.toString()))
        return *found;
    throw RuntimeError(RuntimeError::TypeMismatch, json.toString());
}

// With these overloads a fuel or an equipment is read and written like a plain value, so the lists
// of members need no exception for them.
static void read(const QJsonValue &json, Fuel &fuel) { fuel = named(json, fuelNamed); }
static void read(const QJsonValue &json, Equipment &equipment) { equipment = named(json, equipmentNamed); }
static QJsonValue write(Fuel fuel) { return nameOf(fuel); }
static QJsonValue write(Equipment equipment) { return nameOf(equipment); }

// These functions call `visit` with the name and the value of each member, to read a struct from JSON or to write it.
#define MEMBER(name) visit(#name, object.name)

// MEMBER uses the name of the member as its name in the JSON, so renaming a member also changes
// what the case files must contain.
static void members(SystemDetails &object, auto visit)
{
    MEMBER(equipmentName), MEMBER(fuelType), MEMBER(eqvFullLoadHours), MEMBER(installedCapacity);
    MEMBER(unitEfficiency), MEMBER(circulationPumpPower), MEMBER(circulationPumpMotorEfficiency);
    MEMBER(annualAdditionalPower), MEMBER(installationArea), MEMBER(waterUsage);
}

static void members(UtilityCostInfo &object, auto visit) { MEMBER(cost), MEMBER(nightCost), MEMBER(inflationRate); }
static void members(CO2Emissions &object, auto visit) { MEMBER(rate), MEMBER(cost), MEMBER(delay); }

static void members(EquipmentCosts &object, auto visit)
{
    MEMBER(installationCost), MEMBER(controlsCost), MEMBER(maintenanceCost), MEMBER(replacementPeriod);
}

static void members(TaxIncentives &object, auto visit)
{
    MEMBER(percentageTaxCredit), MEMBER(fixedTaxCredit), MEMBER(conventionalDepreciationSchedule);
    MEMBER(geothermalDepreciationSchedule), MEMBER(firstYearPercentageTaxCredit), MEMBER(percentageTaxRate);
    MEMBER(renewableHeatIncentive);
}

static void members(FinanceInputs &object, auto visit)
{
    MEMBER(numberOfYears), MEMBER(importedPeriod), MEMBER(geoSystem), MEMBER(hybridSystem), MEMBER(alternateSystem);
    MEMBER(costByArea), MEMBER(totalPipeLength), MEMBER(totalExcavatedArea), MEMBER(subsurfaceCostPerLength);
    MEMBER(subsurfaceCostPerArea), MEMBER(discountRate), MEMBER(maintenanceInflationRate), MEMBER(co2Data);
    MEMBER(floorSpace), MEMBER(buildingCost), MEMBER(leaseRate), MEMBER(taxData), MEMBER(macrsCheck);
    MEMBER(salvageCheck);
}

static void members(SystemResults &object, auto visit)
{
    MEMBER(annualPower), MEMBER(annualFuelAmount), MEMBER(annualWaterAmount), MEMBER(annualPowerCO2Amount);
    MEMBER(annualOtherEnergyCO2Amount), MEMBER(annualCO2Amount), MEMBER(annualPowerCost), MEMBER(annualOtherEnergyCost);
    MEMBER(annualWaterCost), MEMBER(annualCO2Cost), MEMBER(annualMaintenanceCost);
    MEMBER(annualMechanicalRoomLeaseCost), MEMBER(lifecyclePowerCost), MEMBER(lifecycleOtherEnergyCost);
    MEMBER(lifecycleWaterCost), MEMBER(lifecycleCO2Cost), MEMBER(lifeCycleMaintenanceCost);
    MEMBER(lifeCycleMechanicalRoomLeaseCost), MEMBER(lifecycleInstallationCost), MEMBER(lifeCycleControlsCost);
    MEMBER(lifeCycleReplacementCost), MEMBER(lifeCycleSalvageCost);
}

static void members(AnnualCosts &object, auto visit)
{
    MEMBER(Energy), MEMBER(CO2Emissions), MEMBER(Water), MEMBER(Maintenance), MEMBER(MechanicalRoomLease);
    MEMBER(Total);
}

static void members(LifeCycleCosts &object, auto visit)
{
    // Lists the members of the base first. The cast picks the overload for AnnualCosts; without it
    // the function would call itself without end.
    members(static_cast<AnnualCosts &>(object), visit);
    MEMBER(Installation), MEMBER(SubsurfaceEquipmentCost), MEMBER(controlsInstallationCost), MEMBER(replacementCost);
    MEMBER(Salvage);
    // The result of a function and not a member, so it can be written but not read. LifeCycleCosts
    // is therefore a Result and not an Input.
    visit("totalInstall", object.totalInstall());
}

// Some parts have other names in the JSON than in the struct, and the depreciation is lifted out
// of the life cycle costs to stand beside them.
static void members(Comparison &object, auto visit)
{
    visit("alternateSystem", object.system), visit("altAnnualCosts", object.annual);
    visit("altLifecycleCosts", object.lifecycle), visit("altDepreciation", object.lifecycle.depreciation);
    MEMBER(years), MEMBER(annualSavings), MEMBER(lifecycleSavings), MEMBER(annualCO2Reduction);
    MEMBER(totalCO2Reduction), MEMBER(simplePayback), MEMBER(irr);
}

// The parts of geo stand directly in the result instead of in an object of their own, so its years
// appear as the years of the whole result.
static void members(FinanceResults &object, auto visit)
{
    visit("geoAnnualCosts", object.geo.annual), visit("geoLifecycleCosts", object.geo.lifecycle);
    visit("totalTaxCredit", object.geo.lifecycle.totalTaxCredit), visit("years", object.geo.years);
    visit("geoDepreciation", object.geo.lifecycle.depreciation);
    MEMBER(geoSystem), MEMBER(hybridSystem), MEMBER(alternates), MEMBER(geoFirstYearBonusDep), MEMBER(annualRHI);
    MEMBER(npvRHI);
}

template <class Object, class... Known> constexpr bool isOneOf = (std::same_as<Object, Known> || ...);
// The structs that can be both read and written. A new struct needs an overload of members() and
// an entry here or in Result before the templates below accept it.
template <class Object>
concept Input
    = isOneOf<Object, SystemDetails, UtilityCostInfo, CO2Emissions, EquipmentCosts, TaxIncentives, FinanceInputs>;
// These structs are written but never read, so their lists may also visit calculated values.
template <class Object>
concept Result = isOneOf<Object, SystemResults, AnnualCosts, LifeCycleCosts, Comparison, FinanceResults>;

// The visitor takes each value by reference, so that the member of the object itself is filled.
template <Input Object> static void read(const QJsonValue &json, Object &object)
{
    members(object, [&](const char *name, auto &value) { read(json, name, value); });
}

// Takes a copy, because members() needs an object that it could change, while callers also pass
// constant and temporary ones.
template <class Object> requires Input<Object> || Result<Object> static QJsonValue write(Object object)
{
    QJsonObject json;
    members(object, [&](const char *name, const auto &value) { json[name] = write(value); });
    return json;
}

// Numbers the rows from 0 under "year". The comparison finds rows by this number, so a case can
// list just some of the years.
static QJsonValue write(const std::vector<AnnualCosts> &years)
{
    QJsonArray rows;
    for (const AnnualCosts &costs : years) {
        QJsonObject row = write(costs).toObject();
        row["year"] = rows.size();
        rows.append(row);
    }
    return rows;
}

static FinanceDocument documentOf(const QJsonValue &in)
{
    FinanceDocument document;
    // The cast to the base is needed, because Input accepts FinanceInputs but not FinanceDocument.
    read(in, static_cast<FinanceInputs &>(document));
    for (const QJsonValue &entry : in["utility"].toArray())
        read(entry, document.utility[named(entry["name"], fuelNamed)]);
    // These costs are kept by equipment and by fuel, so an entry needs both names to find its
    // place.
    for (const QJsonValue &entry : in["systemTypeCosts"].toArray())
        read(entry,
             document.systemTypeCosts[named(entry["name"], equipmentNamed)][named(entry["fuelType"], fuelNamed)]);
    return document;
}

// Makes a design whose results come from the case and not from a calculation, so that the import
// can be tested by itself. Values that are not read here stay as in a new document.
static BoreholeDocument designOf(const QJsonValue &json)
{
    BoreholeDocument design;
    for (const QJsonValue &entry : json["zones"].toArray()) {
        Zone &zone = design.ZoneList.emplace_back();
        read(entry, "gains", zone.gains);
        read(entry, "hours", zone.hours);
    }
    read(json, "numberOfYears", design.numberOfYears);
    read(json, "extraKW", design.extraKW);
    read(json, "pumpMotorEfficiency", design.pumpMotorEfficiency);
    read(json, "condenserCapacity", design.tower.condenserCapacity);
    read(json, "coolingTowerHours", design.tower.coolingTowerHours);
    BoreholeResults results;
    read(json, "seasonalCOP", results.seasonalCOP);
    read(json, "boilerCapacity", results.boilerCapacity);
    read(json, "totalLength", results.totalLength);
    read(json, "heatCoolIndex", results.heatCoolIndex);
    design.replaceResults(results);
    return design;
}

QJsonObject runFinanceCase(const Case &example)
{
    FinanceDocument document = documentOf(example.in);
    // Only this function imports a design. For RecalculateAll, "imported" shows the inputs as the
    // case gave them.
    if (example.function == "btnFinanceImport_Click") {
        const BoreholeDocument design = designOf(example.in["design"]);
        importDesign(document, design, &design.results, groundLoop(design));
    }
    // Written before the recalculation, so it shows the inputs as the import left them. The copy
    // as FinanceInputs leaves out the rest of the document, for which there is no list of members.
    QJsonObject imported = write(FinanceInputs(document)).toObject();
    QJsonArray capacities;
    // Gathers the capacities of the alternate systems in one short list, so a case can check them
    // without the other details.
    for (const SystemDetails &system : document.alternateSystem)
        capacities.append(write(system.installedCapacity));
    imported["alternateCapacity"] = capacities;

    QJsonObject out = write(RecalculateAll(document)).toObject();
    out["imported"] = imported;
    return out;
}
