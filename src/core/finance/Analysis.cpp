#include "Analysis.h"

#include "AnnualAmounts.h"
#include "PresentValues.h"
#include "RateOfReturn.h"

#include "core/base/Arithmetic.h"

#include <algorithm>

namespace {

using SalvageOf = PresentValues::SalvageOf;

// A cost that recurs every year, for cooling or for heating.
struct RecurringCost {
    double annual;             // at today's prices
    double AnnualCosts::*line; // the line of the cost tables to which the cost is added
    double escalationRate = 0; // percent a year
    int freeYears = 0;         // the number of years before the cost begins
};

double recurringTotal(const AnnualCosts &costs)
{
    return costs.Energy + costs.CO2Emissions + costs.Maintenance + costs.MechanicalRoomLease + costs.Water;
}

// Calculates the costs of the geothermal system, and compares the conventional systems with it. A SystemResults has the
// costs for cooling and for heating, and a CostSummary the totals of a whole system, to which each part adds its costs.
class Analysis
{
public:
    explicit Analysis(const FinanceInputs &inputs)
        : m_inputs(inputs), m_present(inputs.discountRate, inputs.numberOfYears)
    {
    }

    FinanceResults calculateGeothermal() const;
    Comparison compareWithGeothermal(const SystemDetails &conventional, const FinanceResults &) const;

private:
    void addInstallationOfHeatPumps(SystemResults &, LifeCycleCosts &) const;
    SystemResults addCostsOfHeatPumps(CostSummary &) const;
    SystemResults addCostsOfHybridComponent(CostSummary &) const;
    Comparison conventionalCosts(const SystemDetails &conventional) const;

    SystemResults annualConsumptionAndCosts(const SystemDetails &) const;
    bool anySystemServes(int side, const SystemDetails &conventional) const;
    bool needsEquipment(int side, const SystemDetails &conventional) const;
    double rentOf(const SystemDetails &, int side) const;
    void addEquipmentAndRoomCosts(const SystemDetails &, int side, SalvageOf, SystemResults &,
                                  LifeCycleCosts &) const;
    double addRecurringCost(const RecurringCost &, CostSummary &) const;
    void addRecurringCosts(const SystemDetails &, SystemResults &, CostSummary &) const;
    void addTaxIncentives(FinanceResults &) const;
    void calculateHeatIncentive(FinanceResults &) const;
    void clearSalvageIfDisabledOrNegative(CostSummary &, std::initializer_list<SystemResults *> parts) const;
    double taxSaved(double writtenOff) const { return writtenOff * m_inputs.taxData.percentageTaxRate / 100; }

    const FinanceInputs &m_inputs;
    const PresentValues m_present;
};

// Returns the electricity, fuel and water that a system uses in a year, its emissions, and what all this costs at
// today's prices.
SystemResults Analysis::annualConsumptionAndCosts(const SystemDetails &system) const
{
    SystemResults results{annualAmounts(system, m_inputs.co2Data)};
    for (int side : {cooling, heating}) {
        const auto price = [&](Fuel fuel) { return m_inputs.utility[fuel].cost[side]; };
        results.annualPowerCost[side] = price(Fuel::Electricity) * results.annualPower[side];
        results.annualOtherEnergyCost[side] = price(system.fuelType[side]) * results.annualFuelAmount[side];
        results.annualWaterCost[side] = price(Fuel::Water) * results.annualWaterAmount[side];
        results.annualCO2Cost[side] = m_inputs.co2Data.cost * results.annualCO2Amount[side];
    }
    return results;
}

// Returns the yearly rent of the room for the equipment of one side. If this side has no capacity, it needs no room. So
// the rent is 0 then, even if the user has entered an area.
double Analysis::rentOf(const SystemDetails &system, int side) const
{
    return system.installedCapacity[side] == 0 ? 0 : m_inputs.leaseRate * system.installationArea[side];
}

// Calculates the costs of installing and replacing the equipment of one side, its salvage value and its yearly rent.
// Stores them in `results`, and adds all except the rent to the life-cycle costs of the whole system.
void Analysis::addEquipmentAndRoomCosts(const SystemDetails &system, int side, SalvageOf salvaged,
                                        SystemResults &results, LifeCycleCosts &lifecycle) const
{
    const EquipmentCosts costs = m_inputs.costsOf(system, side);
    const double installation
        = costs.installationCost * m_inputs.floorSpace + system.installationArea[side] * m_inputs.buildingCost;
    const double controls = costs.controlsCost * m_inputs.floorSpace;
    const double replacement = m_present.replacement(installation, costs.replacementPeriod);
    const double salvage = m_present.salvage(installation, costs.replacementPeriod, salvaged);

    results.annualMechanicalRoomLeaseCost[side] = rentOf(system, side);
    results.lifecycleInstallationCost[side] = installation;
    results.lifeCycleControlsCost[side] = controls;
    results.lifeCycleReplacementCost[side] = replacement;
    results.lifeCycleSalvageCost[side] = salvage;

    lifecycle.Installation += installation;
    lifecycle.controlsInstallationCost += controls;
    lifecycle.replacementCost += replacement;
    lifecycle.Salvage += salvage;
}

// Adds a cost that recurs every year to the tables of its system. Returns its present value over the whole period. The
// yearly table gets the same present values year by year, so that the years add up to the life-cycle cost.
double Analysis::addRecurringCost(const RecurringCost &cost, CostSummary &summary) const
{
    double lifecycleCost = 0;
    int year = 0; // years[0] is the installation, so the first value belongs to years[1]
    for (const double presentValue : m_present.escalating(cost.annual, cost.escalationRate, cost.freeYears)) {
        ++year;
        summary.years[year].*cost.line += presentValue;
        lifecycleCost += presentValue;
    }
    summary.annual.*cost.line += cost.annual;
    summary.lifecycle.*cost.line += lifecycleCost;
    return lifecycleCost;
}

// Calculates the life-cycle costs for energy, water, emissions, maintenance and rent from the annual costs in
// `results`, and stores them there, too. Also adds all these costs to `summary`, the cost tables of the whole system.
void Analysis::addRecurringCosts(const SystemDetails &system, SystemResults &results, CostSummary &summary) const
{
    const auto inflation = [this](Fuel fuel) { return m_inputs.utility[fuel].inflationRate; };
    const auto add = [&](const RecurringCost &cost) { return addRecurringCost(cost, summary); };
    summary.years.resize(1 + m_inputs.numberOfYears); // the first entry is for the installation
    for (int side : {cooling, heating}) {
        results.lifecyclePowerCost[side] = add({.annual = results.annualPowerCost[side], .line = &AnnualCosts::Energy,
                                                .escalationRate = inflation(Fuel::Electricity)});
        results.lifecycleOtherEnergyCost[side]
            = add({.annual = results.annualOtherEnergyCost[side], .line = &AnnualCosts::Energy,
                   .escalationRate = inflation(system.fuelType[side])});
        results.lifecycleWaterCost[side] = add({.annual = results.annualWaterCost[side], .line = &AnnualCosts::Water,
                                                .escalationRate = inflation(Fuel::Water)});
        results.lifecycleCO2Cost[side] = add({.annual = results.annualCO2Cost[side], .line = &AnnualCosts::CO2Emissions,
                                              .freeYears = m_inputs.co2Data.delay});
        results.lifeCycleMaintenanceCost[side]
            = add({.annual = results.annualMaintenanceCost[side], .line = &AnnualCosts::Maintenance,
                   .escalationRate = m_inputs.maintenanceInflationRate});
        results.lifeCycleMechanicalRoomLeaseCost[side]
            = add({.annual = results.annualMechanicalRoomLeaseCost[side], .line = &AnnualCosts::MechanicalRoomLease});
    }
}

// Returns the side whose area is that of the heat pumps' room. Cooling and heating share this room, so if the user has
// entered an area for each of them, the larger one applies.
int sideWithLargerRoom(const SystemDetails &heatPumps)
{
    const Sides<double> &area = heatPumps.installationArea;
    return area[cooling] >= area[heating] ? cooling : heating;
}

// Adds the costs of installing and replacing the heat pumps, and their salvage value, to the life-cycle costs of the
// geothermal system. Also stores in `results` how these costs are divided between cooling and heating.
void Analysis::addInstallationOfHeatPumps(SystemResults &results, LifeCycleCosts &lifecycle) const
{
    const SystemDetails &system = m_inputs.geoSystem;
    const EquipmentCosts prices = m_inputs.costsOf(system, cooling); // the same for both sides
    const Sides<double> &roomArea = system.installationArea;
    const double machines = prices.installationCost * m_inputs.floorSpace;
    const double machinesAndRoom = machines + roomArea[sideWithLargerRoom(system)] * m_inputs.buildingCost;
    // Only the machines are replaced. But for the salvage value, the room is treated as a part of them.
    const double salvage = m_present.salvage(machinesAndRoom, prices.replacementPeriod, SalvageOf::LastReplacement);
    lifecycle.Installation += machinesAndRoom;
    lifecycle.controlsInstallationCost += prices.controlsCost * m_inputs.floorSpace;
    lifecycle.replacementCost += m_present.replacement(machines, prices.replacementPeriod);
    lifecycle.Salvage += salvage;
    for (int side : {cooling, heating}) {
        // The same machines cool and heat, so each side gets half of their costs. The room isn't halved: each side gets
        // the area that the user has entered for it. These installation costs aren't shown, and no total uses them.
        results.lifecycleInstallationCost[side] = machines / 2 + roomArea[side] * m_inputs.buildingCost;
        results.lifeCycleSalvageCost[side] = salvage / 2;
    }
}

// Adds the costs of the heat pumps to `summary`, the cost tables of the geothermal system. Returns what the heat pumps
// use in a year, and their costs for cooling and for heating.
SystemResults Analysis::addCostsOfHeatPumps(CostSummary &summary) const
{
    const SystemDetails &system = m_inputs.geoSystem;
    SystemResults results = annualConsumptionAndCosts(system);
    addInstallationOfHeatPumps(results, summary.lifecycle);
    const bool haveCapacity = total(system.installedCapacity) != 0, usePower = total(results.annualPower) != 0;
    if (haveCapacity) { // otherwise no room is rented
        const int side = sideWithLargerRoom(system); // cooling and heating share one room
        results.annualMechanicalRoomLeaseCost[side] = m_inputs.leaseRate * system.installationArea[side];
    }
    if (usePower) { // otherwise the heat pumps need no maintenance
        const double maintenance = m_inputs.costsOf(system, cooling).maintenanceCost * m_inputs.floorSpace;
        results.annualMaintenanceCost.fill(maintenance / 2); // the same machines cool and heat
    }
    addRecurringCosts(system, results, summary);
    return results;
}

// Calculates the costs of the cooling tower and the boiler. Equipment without capacity or without hours is neither
// bought nor maintained.
SystemResults Analysis::addCostsOfHybridComponent(CostSummary &summary) const
{
    const SystemDetails &system = m_inputs.hybridSystem;
    SystemResults results = annualConsumptionAndCosts(system);
    for (int side : {cooling, heating}) {
        const bool isUsed = system.installedCapacity[side] != 0 && system.eqvFullLoadHours[side] != 0;
        if (isUsed) {
            results.annualMaintenanceCost[side] = m_inputs.costsOf(system, side).maintenanceCost * m_inputs.floorSpace;
            addEquipmentAndRoomCosts(system, side, SalvageOf::LastReplacement, results, summary.lifecycle);
        }
    }
    addRecurringCosts(system, results, summary);
    return results;
}

// Returns whether any of the systems cools the building, or heats it if `side` is heating. If none does, the building
// is assumed not to need it.
bool Analysis::anySystemServes(int side, const SystemDetails &conventional) const
{
    const auto serves = [side](const SystemDetails &system) {
        return system.eqvFullLoadHours[side] != 0 && system.installedCapacity[side] != 0;
    };
    return serves(m_inputs.geoSystem) || serves(m_inputs.hybridSystem) || serves(conventional);
}

// Returns whether the conventional system needs equipment for this side. It doesn't if only the other side has a load,
// or if the user has given only the other side a capacity. In a new analysis neither side has any, and both need
// equipment.
bool Analysis::needsEquipment(int side, const SystemDetails &conventional) const
{
    const int otherSide = 1 - side;
    const Sides<double> &capacity = conventional.installedCapacity;
    const bool onlyOtherSideHasLoad = !anySystemServes(side, conventional) && anySystemServes(otherSide, conventional);
    const bool onlyOtherSideHasCapacity = capacity[side] == 0 && capacity[otherSide] != 0;
    return !onlyOtherSideHasLoad && !onlyOtherSideHasCapacity;
}

// Sets the salvage value of a system to 0 if the user has switched off salvage values, or if it is negative. `parts`
// are the results of the system's components, whose salvage values then become 0, too.
void Analysis::clearSalvageIfDisabledOrNegative(CostSummary &summary,
                                                std::initializer_list<SystemResults *> parts) const
{
    if (m_inputs.salvageCheck && finiteValue(summary.lifecycle.Salvage) > 0)
        return;
    summary.lifecycle.Salvage = 0;
    for (SystemResults *part : parts)
        part->lifeCycleSalvageCost = {};
}

// Calculates the totals of a system from its costs. Throws Overflow if a cost isn't finite.
void calculateTotals(CostSummary &summary)
{
    LifeCycleCosts &lifecycle = summary.lifecycle;
    for (AnnualCosts &year : summary.years)
        year.Total = finiteValue(recurringTotal(year));
    summary.years[0].Total = lifecycle.totalInstall();
    summary.annual.Total = finiteValue(recurringTotal(summary.annual));
    lifecycle.Total = finiteValue(recurringTotal(lifecycle) + lifecycle.totalInstall() + lifecycle.replacementCost
                                  - lifecycle.totalTaxCredit - lifecycle.depreciation - lifecycle.Salvage);
}

// Calculates the tax credit for the geothermal system, and the tax that its depreciation saves. Call this when the
// costs of the whole installation are known.
//
// A part of the cost, the bonus, can be depreciated at once. The rest is depreciated over several years.
void Analysis::addTaxIncentives(FinanceResults &results) const
{
    const TaxIncentives &tax = m_inputs.taxData;
    LifeCycleCosts &lifecycle = results.geo.lifecycle;
    const double installation = lifecycle.totalInstall();
    lifecycle.totalTaxCredit
        = tax.fixedTaxCredit != 0 ? tax.fixedTaxCredit : installation * tax.percentageTaxCredit / 100;

    // Half of the tax credit can't be depreciated.
    const double basis = std::max(installation - lifecycle.totalTaxCredit / 2, 0.0);
    const double bonusPercent = tax.firstYearPercentageTaxCredit; // despite its name, this isn't a tax credit
    const double bonus = basis * bonusPercent / 100;
    const double rest = basis - bonus;
    const double presentValueOfRest = m_inputs.macrsCheck // MACRS are the US rules for depreciation in unequal parts
                                          ? m_present.acceleratedRecovery(rest)
                                          : m_present.straightLine(rest, tax.geothermalDepreciationSchedule);
    results.geoFirstYearBonusDep = taxSaved(bonus);
    lifecycle.depreciation = taxSaved(bonus + presentValueOfRest);
}

// Calculates the renewable heat incentive. It is paid for the heating load divided by the heat pumps' efficiency.
void Analysis::calculateHeatIncentive(FinanceResults &results) const
{
    const SystemDetails &system = m_inputs.geoSystem;
    const double heatingLoad = system.eqvFullLoadHours[heating] * system.installedCapacity[heating];
    const double subsidised = quotientOrZero(heatingLoad, system.unitEfficiency[heating]);
    results.annualRHI = subsidised * m_inputs.taxData.renewableHeatIncentive;
    results.npvRHI = finiteValue(m_present.ofYearlyPayment(results.annualRHI));
}

// Returns the results of the geothermal system. Those of the conventional systems are still missing.
FinanceResults Analysis::calculateGeothermal() const
{
    FinanceResults results;
    LifeCycleCosts &lifecycle = results.geo.lifecycle;
    results.geoSystem = addCostsOfHeatPumps(results.geo);
    results.hybridSystem = addCostsOfHybridComponent(results.geo);
    lifecycle.SubsurfaceEquipmentCost = m_inputs.subsurfaceCost();
    lifecycle.Salvage += m_present.groundLoopSalvage(lifecycle.SubsurfaceEquipmentCost);
    addTaxIncentives(results);
    clearSalvageIfDisabledOrNegative(results.geo, {&results.geoSystem, &results.hybridSystem});
    calculateTotals(results.geo);
    calculateHeatIncentive(results);
    return results;
}

// Returns the rate of return of the geothermal system's higher price, in percent, or one of the two special values of
// Comparison::irr. The yearly tables contain discounted costs, so the result is only the part of the rate that exceeds
// the discount rate. The tables don't include tax credits, depreciation, replacement and salvage, so the rate ignores
// them, too.
double rateOfReturnOrSpecialValue(const CostSummary &geothermal, const CostSummary &conventional)
{
    // The second year of operation decides whether the conventional system has yearly costs. years[0] is the
    // installation, and an analysis of one year has only years[1] after it.
    const size_t decidingYear = std::min<size_t>(2, conventional.years.size() - 1);
    if (conventional.years[decidingYear].Total == 0)
        return Comparison::noComparison;
    std::vector<double> savings;
    for (size_t year = 0; year < conventional.years.size(); ++year)
        savings.push_back(conventional.years[year].Total - geothermal.years[year].Total);
    return internalRateOfReturn(std::move(savings)).value_or(Comparison::noRate);
}

// Returns a comparison that has only the costs of the conventional system. compareWithGeothermal then fills in what the
// geothermal system saves.
Comparison Analysis::conventionalCosts(const SystemDetails &system) const
{
    SystemResults sides = annualConsumptionAndCosts(system); // the costs for cooling and for heating
    CostSummary whole;                                       // the costs of both together
    for (int side : {cooling, heating}) {
        const bool isRunning = sides.annualPower[side] != 0 || sides.annualFuelAmount[side] != 0;
        if (isRunning) // otherwise the equipment needs no maintenance
            sides.annualMaintenanceCost[side] = m_inputs.costsOf(system, side).maintenanceCost * m_inputs.floorSpace;
        // In conventional systems, every replacement has a salvage value. In the geothermal one, only the last has.
        if (needsEquipment(side, system))
            addEquipmentAndRoomCosts(system, side, SalvageOf::AllReplacements, sides, whole.lifecycle);
    }
    addRecurringCosts(system, sides, whole);
    const int depreciationYears = m_inputs.taxData.conventionalDepreciationSchedule;
    whole.lifecycle.depreciation
        = taxSaved(m_present.straightLine(whole.lifecycle.totalInstall(), depreciationYears));
    clearSalvageIfDisabledOrNegative(whole, {&sides});
    calculateTotals(whole);
    return {whole, sides};
}

// Returns the costs of a conventional system, and what the geothermal system saves in comparison with it. `results`
// must already contain the geothermal system.
Comparison Analysis::compareWithGeothermal(const SystemDetails &conventional, const FinanceResults &results) const
{
    Comparison compared = conventionalCosts(conventional);
    const CostSummary &geo = results.geo;
    // The geothermal system consists of heat pumps and a hybrid component: cooling tower and boiler.
    const double geothermalCO2 = total(results.hybridSystem.annualCO2Amount) + total(results.geoSystem.annualCO2Amount);
    const double taxSavedAtOnce = results.geoFirstYearBonusDep;
    const double extraFirstCost = geo.lifecycle.totalInstall() - geo.lifecycle.totalTaxCredit - taxSavedAtOnce
                                  - compared.lifecycle.totalInstall();
    compared.annualSavings = finiteValue(compared.annual.Total - geo.annual.Total);
    compared.lifecycleSavings = finiteValue(compared.lifecycle.Total - geo.lifecycle.Total);
    compared.annualCO2Reduction = total(compared.system.annualCO2Amount) - geothermalCO2;
    compared.totalCO2Reduction = finiteValue(m_inputs.numberOfYears * compared.annualCO2Reduction);
    compared.simplePayback = std::max(0.0, finiteValue(quotientOrZero(extraFirstCost, compared.annualSavings)));
    compared.irr = rateOfReturnOrSpecialValue(geo, compared);
    return compared;
}

}

FinanceResults RecalculateAll(const FinanceInputs &inputs)
{
    const Analysis analysis(inputs);
    FinanceResults results = analysis.calculateGeothermal();
    for (int index = 0; index < numberOfAlternateSystems; ++index)
        results.alternates[index] = analysis.compareWithGeothermal(inputs.conventionalSystem(index), results);
    return results;
}
