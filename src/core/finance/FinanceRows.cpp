#include "FinanceRows.h"

#include "AnnualAmounts.h"
#include "FinanceQuantities.h"

#include "core/base/Numbers.h"

#include <algorithm>
#include <cmath>

using modResource::GetResString;

static const QString noFigure = "---";

static QString figure(const Quantity &quantity, double value, Units units)
{
    return std::isfinite(quantity.shown(value, units)) ? quantity.text(value, units) : noFigure;
}

static QString money(double dollars)
{
    return figure(quantity::money, dollars, Units::English);
}

// As accountants write it: in parentheses when it is below zero.
static QString bracketed(double value, const char *pattern = quantity::money.english)
{
    const QString text = formatNumber(std::abs(value), pattern);
    return value < 0 && text != formatNumber(0, pattern) ? '(' + text + ')' : text;
}

static QString withDetail(Text caption, const QString &detail)
{
    return detail.isEmpty() ? GetResString(caption) : GetResString(caption) + " (" + detail + ')';
}

static QString namePrefix(Period period)
{
    return period == Period::Annual ? "Annual" : "Lifecycle";
}

static Sides<double> operator+(const Sides<double> &first, const Sides<double> &second)
{
    return {first[cooling] + second[cooling], first[heating] + second[heating]};
}

QString periodText(const FinanceInputs &inputs)
{
    return QString::number(inputs.numberOfYears) + ' ' + GetResString(Text::UnitYears);
}

// What burns fuel and uses water in a system.
static SystemDetails equipmentOf(const FinanceInputs &inputs, int system)
{
    return system == geothermalSystem ? inputs.hybridSystem : inputs.conventionalSystem(system);
}

// "Other Fuel (Gallons Fuel Oil / therm Natural Gas)"; a cost names no units.
static QString otherFuelCaption(const SystemDetails &equipment, std::optional<Units> units)
{
    QStringList fuels;
    for (const Fuel fuel : equipment.fuelType) {
        if (fuel != Fuel::Electricity)
            fuels.append(units ? factsOf(fuel).amount.unit(*units) + ' ' + nameOf(fuel) : nameOf(fuel));
    }
    return withDetail(Text::OtherFuel, fuels.join(" / "));
}

namespace {

struct SystemAmounts {
    SystemAmounts(const FinanceInputs &inputs, int system)
        : equipment(annualAmounts(equipmentOf(inputs, system), inputs.co2Data)),
          heatPumps(system == geothermalSystem ? annualAmounts(inputs.geoSystem, inputs.co2Data) : AnnualAmounts())
    {
    }
    Sides<double> together(Sides<double> AnnualAmounts::*amount) const { return heatPumps.*amount + equipment.*amount; }

    AnnualAmounts equipment, heatPumps;
};

}

static FinanceRow otherFuelRow(const SystemDetails &equipment, const Sides<double> &amounts, Units units, int years)
{
    FinanceRow row{"Other", otherFuelCaption(equipment, units)};
    for (int side : {cooling, heating}) {
        const Fuel fuel = equipment.fuelType[side];
        row.cells.append(fuel == Fuel::Electricity ? GetResString(Text::None)
                                                   : figure(factsOf(fuel).amount, amounts[side] * years, units));
    }
    row.cells.append(QString()); // two fuels have no sum
    return row;
}

FinanceRow amountRow(const FinanceInputs &inputs, int system, Amount amount, Units units, int years)
{
    using namespace quantity;
    const SystemAmounts amounts(inputs, system);
    const auto row = [&](const char *name, Text caption, const Quantity &quantity, const Sides<double> &sides) {
        FinanceRow made{name, withDetail(caption, quantity.unit(units))};
        for (const double value : {sides[cooling], sides[heating], total(sides)})
            made.cells.append(figure(quantity, value * years, units));
        return made;
    };
    switch (amount) {
    case Amount::GeothermalPower:
        return row("GeothermalPower", Text::GeothermalPower, kilowattHours, amounts.heatPumps.annualPower);
    case Amount::HybridPower:
        return row("HybridPower", Text::HybridPower, kilowattHours, amounts.equipment.annualPower);
    case Amount::TotalPower:
        return row("TotalPower", years == 1 ? Text::TotalAnnualPower : Text::TotalPower, kilowattHours,
                   amounts.together(&AnnualAmounts::annualPower));
    case Amount::OtherFuel:
        return otherFuelRow(equipmentOf(inputs, system), amounts.equipment.annualFuelAmount, units, years);
    case Amount::Water:
        return row("WaterUsage", Text::Water, gallons, amounts.equipment.annualWaterAmount);
    case Amount::CO2:
        return row("CO2Emissions", Text::CO2Emissions, shortTons, amounts.together(&AnnualAmounts::annualCO2Amount));
    }
    return {};
}

std::vector<FinanceRow> amountRows(const FinanceInputs &inputs, int system, Units units, int years)
{
    std::vector<FinanceRow> rows;
    using enum Amount;
    for (const Amount amount : {GeothermalPower, HybridPower, TotalPower, OtherFuel, Water, CO2}) {
        if (system == geothermalSystem || amount >= TotalPower)
            rows.push_back(amountRow(inputs, system, amount, units, years));
    }
    return rows;
}

static QString costText(const FinanceResults &results, int system, const CostLine &line, Period period)
{
    const bool geothermal = system == geothermalSystem;
    if (line.geothermalOnly && !geothermal)
        return noFigure;
    const double cost = line.of(geothermal ? results.geo : results.alternates.at(system), period);
    return line.credit && cost > 0 ? bracketed(-cost) : money(cost);
}

std::vector<FinanceRow> sideCostRows(const FinanceDocument &document, int system, Period period)
{
    using Costs = SystemResults;
    const FinanceResults &results = document.results;
    const bool geothermal = system == geothermalSystem, annual = period == Period::Annual;
    const Costs heatPumps = geothermal ? results.geoSystem : Costs();
    const Costs &equipment = geothermal ? results.hybridSystem : results.alternates.at(system).system;

    std::vector<FinanceRow> rows;
    Sides<double> sum{};
    const auto row = [&](const char *name, const QString &caption, const Sides<double> &sides, FinanceRow::Kind kind) {
        rows.push_back({namePrefix(period) + name + "Cost", caption,
                        {money(sides[cooling]), money(sides[heating]), money(total(sides))}, kind});
    };
    const auto add = [&](const char *name, const QString &caption, auto Costs::*yearly, auto Costs::*lifecycle) {
        const auto member = annual ? yearly : lifecycle;
        row(name, caption, heatPumps.*member + equipment.*member, FinanceRow::Plain);
        sum = sum + heatPumps.*member + equipment.*member;
    };
    if (geothermal) {
        const auto power = annual ? &Costs::annualPowerCost : &Costs::lifecyclePowerCost;
        row("GeothermalPower", GetResString(Text::GeothermalPower), heatPumps.*power, FinanceRow::Aside);
        row("HybridPower", GetResString(Text::HybridPower), equipment.*power, FinanceRow::Aside);
    }
    add("TotalPower", GetResString(Text::TotalPower), &Costs::annualPowerCost, &Costs::lifecyclePowerCost);
    add("Other", otherFuelCaption(equipmentOf(document, system), std::nullopt), &Costs::annualOtherEnergyCost,
        &Costs::lifecycleOtherEnergyCost);
    add("Water", GetResString(Text::Water), &Costs::annualWaterCost, &Costs::lifecycleWaterCost);
    add("CO2Emissions", GetResString(Text::CO2Emissions), &Costs::annualCO2Cost, &Costs::lifecycleCO2Cost);
    add("Maintenance", GetResString(Text::Maintenance), &Costs::annualMaintenanceCost,
        &Costs::lifeCycleMaintenanceCost);
    add("LeaseValue", GetResString(Text::MechanicalRoomLease), &Costs::annualMechanicalRoomLeaseCost,
        &Costs::lifeCycleMechanicalRoomLeaseCost);

    const auto whole = [&](const CostLine &line) -> FinanceRow & {
        rows.push_back({namePrefix(period) + line.name + "Cost", line.caption(),
                        {{}, {}, costText(results, system, line, period)}});
        return rows.back();
    };
    if (!annual)
        std::ranges::for_each(fixedCostLines(), whole);
    FinanceRow &totals = whole(totalLine(period));
    totals.kind = FinanceRow::Total;
    if (annual)
        totals.cells = QStringList{money(sum[cooling]), money(sum[heating]), totals.cells.last()};
    return rows;
}

FinanceRow comparedCostRow(const FinanceDocument &document, const CostLine &line, Period period)
{
    const FinanceResults &results = document.results;
    const double saved
        = (line.of(document.comparison(), period) - line.of(results.geo, period)) * (line.credit ? -1 : 1);
    return {namePrefix(period) + line.name + "Cost", line.caption(),
            {costText(results, geothermalSystem, line, period), costText(results, document.currentSystem, line, period),
             line.isFixed() ? bracketed(saved) : money(saved)},
            line.member == &LifeCycleCosts::Total ? FinanceRow::Total : FinanceRow::Plain};
}

std::vector<FinanceRow> comparisonRows(const FinanceDocument &document, Period period, Units units)
{
    std::vector<FinanceRow> rows;
    const int years = period == Period::Annual ? 1 : document.numberOfYears;
    const auto addAmount = [&](const char *name, Text caption, const Quantity &quantity, auto amount) {
        const double geothermal = years * total(SystemAmounts(document, geothermalSystem).together(amount));
        const double conventional = years * total(SystemAmounts(document, document.currentSystem).together(amount));
        rows.push_back({namePrefix(period) + name, withDetail(caption, quantity.unit(units)), {}, FinanceRow::Aside});
        for (const double value : {geothermal, conventional, conventional - geothermal})
            rows.back().cells.append(figure(quantity, value, units));
    };
    for (const CostLine &line : variableCostLines()) {
        rows.push_back(comparedCostRow(document, line, period));
        if (line.member == &LifeCycleCosts::CO2Emissions)
            addAmount("CO2Emissions", Text::CO2, quantity::shortTons, &AnnualAmounts::annualCO2Amount);
        if (line.member == &LifeCycleCosts::Water)
            addAmount("WaterUsage", Text::Water, quantity::gallons, &AnnualAmounts::annualWaterAmount);
    }
    if (period == Period::LifeCycle) {
        for (const CostLine &line : fixedCostLines())
            rows.push_back(comparedCostRow(document, line, period));
    }
    rows.push_back(comparedCostRow(document, totalLine(period), period));
    return rows;
}

static QString rateOfReturnText(double irr)
{
    return irr == Comparison::noComparison ? noFigure
           : irr == Comparison::noRate     ? GetResString(Text::NotAvailable)
                                           : bracketed(irr, "#,##0.0");
}

FinanceRow metricRow(const FinanceDocument &document, FinanceMetric metric, Units units)
{
    const Comparison &compared = document.comparison();
    const auto dollars = [&](double value) { return QStringList{bracketed(value), quantity::money.unit(units)}; };
    const auto tons = [&](double value) {
        return QStringList{bracketed(quantity::shortTons.shown(value, units)), quantity::shortTons.unit(units)};
    };
    switch (metric) {
    case FinanceMetric::AnnualSavings:
        return {"AnnualTotalSavings", GetResString(Text::AnnualTotal) + ' ' + GetResString(Text::Savings),
                dollars(compared.annualSavings)};
    case FinanceMetric::NPVSavings:
        return {"NPVTotalSavings", withDetail(Text::NPVTotalSavings, periodText(document)),
                dollars(compared.lifecycleSavings)};
    case FinanceMetric::AnnualCO2:
        return {"AnnualCO2Reduction", GetResString(Text::AnnualCO2Reduction), tons(compared.annualCO2Reduction)};
    case FinanceMetric::TotalCO2:
        return {"TotalCO2Reduction", withDetail(Text::TotalCO2Reduction, periodText(document)),
                tons(compared.totalCO2Reduction)};
    case FinanceMetric::SimplePayback:
        return {"SimplePayBack", GetResString(Text::SimplePayback),
                {formatNumber(compared.simplePayback, "#,##0.0"), GetResString(Text::UnitYears)}};
    case FinanceMetric::IRR:
        return {"IRR", GetResString(Text::IRR), {rateOfReturnText(compared.irr), GetResString(Text::ThirdPercent)}};
    case FinanceMetric::AnnualRHI:
        return {"AnnualRHI", GetResString(Text::AnnualRHI), dollars(document.results.annualRHI)};
    case FinanceMetric::NPVRHI:
        return {"NPVTotalRHI", GetResString(Text::NPVTotalRHI), dollars(document.results.npvRHI)};
    }
    return {};
}
