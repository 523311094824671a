#include "Analysis.h"

#include "AnnualAmounts.h"
#include "PresentValues.h"
#include "RateOfReturn.h"

#include "core/base/Arithmetic.h"

#include <algorithm>

namespace {

using Cycles = PresentValues::Cycles;
using SideCosts = Sides<double> SystemResults::*;

// A cost that recurs every year: the members that store its amounts, how fast it grows, and when it begins.
struct RecurringCost {
    SideCosts annual, lifecycle;
    double AnnualCosts::*line;
    double escalationRate = 0;
    int firstYearPaid = 0;
};

double recurringTotal(const AnnualCosts &costs)
{
    return costs.Energy + costs.CO2Emissions + costs.Maintenance + costs.MechanicalRoomLease + costs.Water;
}

class Analysis
{
public:
    explicit Analysis(const FinanceInputs &inputs)
        : m_inputs(inputs), m_present(inputs.discountRate, inputs.numberOfYears)
    {
    }

    void calculateGeothermal(FinanceResults &) const;
    Comparison compareWithGeothermal(const SystemDetails &conventional, const FinanceResults &) const;

private:
    SystemResults addCostsOfHeatPumps(CostSummary &) const;
    SystemResults addCostsOfHybridComponent(CostSummary &) const;
    SystemResults conventionalSystem(const SystemDetails &, CostSummary &) const;

    SystemResults annualConsumptionAndCosts(const SystemDetails &) const;
    bool hasLoad(int side, const SystemDetails &conventional) const;
    double rentOf(const SystemDetails &, int side) const;
    void addInstallationAndReplacement(const SystemDetails &, int side, Cycles, SystemResults &,
                                       LifeCycleCosts &) const;
    void addRecurringCosts(const SystemDetails &, SystemResults &, CostSummary &) const;
    void calculateTotals(CostSummary &, std::initializer_list<SystemResults *> parts) const;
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
void Analysis::addInstallationAndReplacement(const SystemDetails &system, int side, Cycles cycles,
                                             SystemResults &results, LifeCycleCosts &sum) const
{
    const EquipmentCosts costs = m_inputs.costsOf(system, side);
    const double cost
        = costs.installationCost * m_inputs.floorSpace + system.installationArea[side] * m_inputs.buildingCost;
    results.annualMechanicalRoomLeaseCost[side] = rentOf(system, side);
    sum.Installation += results.lifecycleInstallationCost[side] = cost;
    sum.controlsInstallationCost += results.lifeCycleControlsCost[side] = costs.controlsCost * m_inputs.floorSpace;
    sum.replacementCost += results.lifeCycleReplacementCost[side]
        = m_present.replacement(cost, costs.replacementPeriod);
    sum.Salvage += results.lifeCycleSalvageCost[side] = m_present.salvage(cost, costs.replacementPeriod, cycles);
}

// Adds the costs that recur every year to the yearly table and to the life-cycle costs. Both get the same values, so
// that the years in the table add up to the life-cycle cost.
void Analysis::addRecurringCosts(const SystemDetails &system, SystemResults &results, CostSummary &summary) const
{
    using Side = SystemResults;
    const auto inflation = [this](Fuel fuel) { return m_inputs.utility[fuel].inflationRate; };
    summary.years.resize(m_inputs.numberOfYears + 1);
    for (int side : {cooling, heating}) {
        const RecurringCost costs[]{
            {&Side::annualPowerCost, &Side::lifecyclePowerCost, &AnnualCosts::Energy, inflation(Fuel::Electricity)},
            {&Side::annualOtherEnergyCost, &Side::lifecycleOtherEnergyCost, &AnnualCosts::Energy,
             inflation(system.fuelType[side])},
            {&Side::annualWaterCost, &Side::lifecycleWaterCost, &AnnualCosts::Water, inflation(Fuel::Water)},
            {&Side::annualCO2Cost, &Side::lifecycleCO2Cost, &AnnualCosts::CO2Emissions, 0, m_inputs.co2Data.delay},
            {&Side::annualMaintenanceCost, &Side::lifeCycleMaintenanceCost, &AnnualCosts::Maintenance,
             m_inputs.maintenanceInflationRate},
            {&Side::annualMechanicalRoomLeaseCost, &Side::lifeCycleMechanicalRoomLeaseCost,
             &AnnualCosts::MechanicalRoomLease}};
        for (const RecurringCost &cost : costs) {
            const double amount = (results.*cost.annual)[side];
            double &lifecycle = (results.*cost.lifecycle)[side];
            int year = 0;
            for (const double value : m_present.escalating(amount, cost.escalationRate, cost.firstYearPaid)) {
                summary.years[++year].*cost.line += value;
                lifecycle += value;
            }
            summary.annual.*cost.line += amount;
            summary.lifecycle.*cost.line += lifecycle;
        }
    }
}

// Calculates the costs of the heat pumps. The same machines serve cooling and heating, so each side gets half of their
// costs. They need only one room. So if the user has entered an area for both sides, only the larger one is built and
// rented.
SystemResults Analysis::addCostsOfHeatPumps(CostSummary &summary) const
{
    const SystemDetails &system = m_inputs.geoSystem;
    const EquipmentCosts costs = m_inputs.costsOf(system, cooling);
    const double floorSpace = m_inputs.floorSpace, equipment = costs.installationCost * floorSpace;
    const int roomSide = system.installationArea[cooling] >= system.installationArea[heating] ? cooling : heating;
    const double installation = equipment + system.installationArea[roomSide] * m_inputs.buildingCost;
    const double salvage = m_present.salvage(installation, costs.replacementPeriod, Cycles::Last);

    SystemResults results = annualConsumptionAndCosts(system);
    if (total(system.installedCapacity) != 0)
        results.annualMechanicalRoomLeaseCost[roomSide] = m_inputs.leaseRate * system.installationArea[roomSide];
    for (int side : {cooling, heating}) {
        if (total(results.annualPower) != 0)
            results.annualMaintenanceCost[side] = costs.maintenanceCost * floorSpace / 2;
        results.lifecycleInstallationCost[side] = equipment / 2 + system.installationArea[side] * m_inputs.buildingCost;
        results.lifeCycleSalvageCost[side] = salvage / 2;
    }
    addRecurringCosts(system, results, summary);
    summary.lifecycle.Installation += installation;
    summary.lifecycle.controlsInstallationCost += costs.controlsCost * floorSpace;
    summary.lifecycle.replacementCost += m_present.replacement(equipment, costs.replacementPeriod);
    summary.lifecycle.Salvage += salvage;
    return results;
}

SystemResults Analysis::addCostsOfHybridComponent(CostSummary &summary) const
{
    const SystemDetails &system = m_inputs.hybridSystem;
    SystemResults results = annualConsumptionAndCosts(system);
    for (int side : {cooling, heating}) {
        if (system.installedCapacity[side] == 0 || system.eqvFullLoadHours[side] == 0)
            continue;
        results.annualMaintenanceCost[side] = m_inputs.costsOf(system, side).maintenanceCost * m_inputs.floorSpace;
        addInstallationAndReplacement(system, side, Cycles::Last, results, summary.lifecycle);
    }
    addRecurringCosts(system, results, summary);
    return results;
}

// Returns whether any of the systems cools the building, or heats it if `side` is heating. If none does, the building
// is assumed not to need it.
bool Analysis::hasLoad(int side, const SystemDetails &conventional) const
{
    const auto serves = [side](const SystemDetails &system) {
        return system.eqvFullLoadHours[side] != 0 && system.installedCapacity[side] != 0;
    };
    return serves(m_inputs.geoSystem) || serves(m_inputs.hybridSystem) || serves(conventional);
}

SystemResults Analysis::conventionalSystem(const SystemDetails &system, CostSummary &summary) const
{
    SystemResults results = annualConsumptionAndCosts(system);
    for (int side : {cooling, heating}) {
        if (results.annualPower[side] != 0 || results.annualFuelAmount[side] != 0)
            results.annualMaintenanceCost[side] = m_inputs.costsOf(system, side).maintenanceCost * m_inputs.floorSpace;
        const bool unneeded = (!hasLoad(side, system) && hasLoad(1 - side, system))
                              || (system.installedCapacity[side] == 0 && system.installedCapacity[1 - side] != 0);
        // If the user hasn't entered any loads yet, the equipment of both sides is included.
        if (!unneeded)
            addInstallationAndReplacement(system, side, Cycles::All, results, summary.lifecycle);
    }
    addRecurringCosts(system, results, summary);
    return results;
}

// Calculates the totals of a system from its costs in `summary`. Throws Overflow if a cost isn't finite. `parts` are
// the results of the system's components. If the user has switched off salvage values, these become 0 in `summary` and
// in `parts`.
void Analysis::calculateTotals(CostSummary &summary, std::initializer_list<SystemResults *> parts) const
{
    LifeCycleCosts &lifecycle = summary.lifecycle;
    if (!m_inputs.salvageCheck || finiteValue(lifecycle.Salvage) <= 0) {
        lifecycle.Salvage = 0;
        for (SystemResults *part : parts)
            part->lifeCycleSalvageCost = {};
    }
    for (AnnualCosts &year : summary.years)
        year.Total = finiteValue(recurringTotal(year));
    summary.years[0].Total = lifecycle.totalInstall();
    summary.annual.Total = finiteValue(recurringTotal(summary.annual));
    lifecycle.Total = finiteValue(recurringTotal(lifecycle) + lifecycle.totalInstall() + lifecycle.replacementCost
                                  - lifecycle.totalTaxCredit - lifecycle.depreciation - lifecycle.Salvage);
}

void Analysis::calculateGeothermal(FinanceResults &results) const
{
    const TaxIncentives &tax = m_inputs.taxData;
    LifeCycleCosts &lifecycle = results.geo.lifecycle;
    results.geoSystem = addCostsOfHeatPumps(results.geo);
    results.hybridSystem = addCostsOfHybridComponent(results.geo);
    lifecycle.SubsurfaceEquipmentCost = m_inputs.subsurfaceCost();
    lifecycle.Salvage += m_present.groundLoopSalvage(lifecycle.SubsurfaceEquipmentCost);
    lifecycle.totalTaxCredit
        = tax.fixedTaxCredit != 0 ? tax.fixedTaxCredit : lifecycle.totalInstall() * tax.percentageTaxCredit / 100;

    // Half of the tax credit can't be depreciated.
    const double basis = std::max(lifecycle.totalInstall() - lifecycle.totalTaxCredit / 2, 0.0);
    const double bonus = basis * tax.firstYearPercentageTaxCredit / 100;
    const double later = m_inputs.macrsCheck
                             ? m_present.acceleratedRecovery(basis - bonus)
                             : m_present.straightLine(basis - bonus, tax.geothermalDepreciationSchedule);
    results.geoFirstYearBonusDep = taxSaved(bonus);
    lifecycle.depreciation = taxSaved(bonus + later);
    calculateTotals(results.geo, {&results.geoSystem, &results.hybridSystem});

    const SystemDetails &system = m_inputs.geoSystem;
    const double heatInput = quotientOrZero(system.eqvFullLoadHours[heating] * system.installedCapacity[heating],
                                            system.unitEfficiency[heating]);
    results.annualRHI = heatInput * tax.renewableHeatIncentive;
    results.npvRHI = finiteValue(m_present.constant(results.annualRHI));
}

// Returns the rate of return of the geothermal system's higher price, in percent. The yearly tables contain discounted
// costs, so the result is only the part of the rate that exceeds the discount rate. The tables don't include tax
// credits, depreciation, replacement and salvage, so the rate ignores them, too.
double rateOfReturn(const CostSummary &geothermal, const CostSummary &conventional)
{
    const size_t runningYear = std::min<size_t>(2, conventional.years.size() - 1);
    if (conventional.years[runningYear].Total == 0)
        return Comparison::noComparison;
    std::vector<double> savings;
    for (size_t year = 0; year < conventional.years.size(); ++year)
        savings.push_back(conventional.years[year].Total - geothermal.years[year].Total);
    return internalRateOfReturn(std::move(savings)).value_or(Comparison::noRate);
}

Comparison Analysis::compareWithGeothermal(const SystemDetails &conventional, const FinanceResults &results) const
{
    Comparison compared;
    compared.system = conventionalSystem(conventional, compared);
    const double installed = compared.lifecycle.totalInstall();
    compared.lifecycle.depreciation
        = taxSaved(m_present.straightLine(installed, m_inputs.taxData.conventionalDepreciationSchedule));
    calculateTotals(compared, {&compared.system});

    const CostSummary &geo = results.geo;
    const double geothermalCO2 = total(results.hybridSystem.annualCO2Amount) + total(results.geoSystem.annualCO2Amount);
    const double extraFirstCost
        = geo.lifecycle.totalInstall() - geo.lifecycle.totalTaxCredit - results.geoFirstYearBonusDep - installed;
    compared.annualSavings = finiteValue(compared.annual.Total - geo.annual.Total);
    compared.lifecycleSavings = finiteValue(compared.lifecycle.Total - geo.lifecycle.Total);
    compared.annualCO2Reduction = total(compared.system.annualCO2Amount) - geothermalCO2;
    compared.totalCO2Reduction = finiteValue(m_inputs.numberOfYears * compared.annualCO2Reduction);
    compared.simplePayback = std::max(0.0, finiteValue(quotientOrZero(extraFirstCost, compared.annualSavings)));
    compared.irr = rateOfReturn(geo, compared);
    return compared;
}

}

FinanceResults RecalculateAll(const FinanceInputs &inputs)
{
    const Analysis analysis(inputs);
    FinanceResults results;
    analysis.calculateGeothermal(results);
    for (int index = 0; index < numberOfAlternateSystems; ++index)
        results.alternates[index] = analysis.compareWithGeothermal(inputs.conventionalSystem(index), results);
    return results;
}
