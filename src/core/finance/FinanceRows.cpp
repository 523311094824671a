#include "FinanceRows.h"

#include "AnnualAmounts.h"
#include "FinanceQuantities.h"
#include "Rounding.h"

#include "core/base/Numbers.h"
#include "core/base/Words.h"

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

// Returns the value as text. Negative values are in parentheses, as accountants write them.
static QString bracketed(double value, const char *pattern = quantity::money.english)
{
    const QString text = formatNumber(std::abs(value), pattern);
    return value < 0 && text != formatNumber(0, pattern) ? '(' + text + ')' : text;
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

// Returns the part of a system that can burn fuel and use water: the hybrid component of the geothermal system, or a
// whole conventional system.
static SystemDetails equipmentOf(const FinanceInputs &inputs, int system)
{
    return system == geothermalSystem ? inputs.hybridSystem : inputs.conventionalSystem(system);
}

// Returns a caption such as "Other Fuel (Gallons Fuel Oil / therm Natural Gas)". If `units` is empty, the caption names
// only the fuels.
static QString otherFuelCaption(Text caption, const SystemDetails &equipment, std::optional<Units> units)
{
    QStringList fuels;
    for (const Fuel fuel : equipment.fuelType) {
        if (fuel != Fuel::Electricity)
            fuels.append(units ? factsOf(fuel).amount.unit(*units) + ' ' + nameOf(fuel) : nameOf(fuel));
    }
    return withDetail(caption, fuels.join(" / "));
}

namespace {

// An amount such as electricity, converted to the units that the user sees. The values are rounded so that they add up
// to the rounded total.
struct ShownAmount {
    ShownAmount(const FinanceInputs &inputs, int system, Sides<double> AnnualAmounts::*amount, double perStoredUnit)
        : equipment(annualAmounts(equipmentOf(inputs, system), inputs.co2Data).*amount)
    {
        if (system == geothermalSystem)
            heatPumps = annualAmounts(inputs.geoSystem, inputs.co2Data).*amount;
        const std::vector parts{&heatPumps[cooling], &heatPumps[heating], &equipment[cooling], &equipment[heating]};
        for (double *part : parts)
            *part *= perStoredUnit;
        exactTotal = total(together());
        roundToAddUp(parts, exactTotal, 1);
    }
    Sides<double> together() const { return heatPumps + equipment; }

    Sides<double> equipment, heatPumps{};
    double exactTotal;
};

}

static QString amountText(double shown)
{
    // All amounts have the same number format, so the format of kilowatt hours serves for gallons and tons, too.
    return figure(quantity::kilowattHours, shown, Units::English);
}

static FinanceRow otherFuelRow(Text caption, const FinanceInputs &inputs, int system, Units units, int years)
{
    const SystemDetails equipment = equipmentOf(inputs, system);
    const Sides<double> amounts = annualAmounts(equipment, inputs.co2Data).annualFuelAmount;
    FinanceRow row{"Other", otherFuelCaption(caption, equipment, units)};
    for (int side : {cooling, heating}) {
        const Fuel fuel = equipment.fuelType[side];
        row.cells.append(fuel == Fuel::Electricity ? GetResString(Text::None)
                                                   : figure(factsOf(fuel).amount, amounts[side] * years, units));
    }
    row.cells.append(QString()); // there is no total, because cooling and heating may use different fuels
    return row;
}

FinanceRow amountRow(const FinanceInputs &inputs, int system, Amount amount, Units units, int years)
{
    using namespace quantity;
    const auto shown = [&](Sides<double> AnnualAmounts::*stored, const Quantity &quantity) {
        return ShownAmount(inputs, system, stored, quantity.shown(years, units));
    };
    const auto row = [&](const char *name, Text caption, const Quantity &quantity, const Sides<double> &sides) {
        return FinanceRow{name, withDetail(caption, quantity.unit(units)),
                          {amountText(sides[cooling]), amountText(sides[heating]), amountText(total(sides))}};
    };
    const ShownAmount power = shown(&AnnualAmounts::annualPower, kilowattHours);
    switch (amount) {
    case Amount::GeothermalPower:
        return row("GeothermalPower", Text::GeothermalPower, kilowattHours, power.heatPumps);
    case Amount::HybridPower:
        return row("HybridPower", Text::HybridPower, kilowattHours, power.equipment);
    case Amount::TotalPower:
        return row("TotalPower", years == 1 ? Text::TotalAnnualPower : Text::TotalPower, kilowattHours,
                   power.together());
    case Amount::Other:
        return otherFuelRow(Text::Other, inputs, system, units, years);
    case Amount::OtherFuel:
        return otherFuelRow(Text::OtherFuel, inputs, system, units, years);
    case Amount::Water:
        return row("WaterUsage", Text::Water, gallons, shown(&AnnualAmounts::annualWaterAmount, gallons).together());
    case Amount::CO2:
        return row("CO2Emissions", Text::CO2Emissions, shortTons,
                   shown(&AnnualAmounts::annualCO2Amount, shortTons).together());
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
    add("Other", otherFuelCaption(Text::OtherFuel, equipmentOf(document, system), std::nullopt),
        &Costs::annualOtherEnergyCost, &Costs::lifecycleOtherEnergyCost);
    add("Water", GetResString(Text::Water), &Costs::annualWaterCost, &Costs::lifecycleWaterCost);
    add("CO2Emissions", GetResString(Text::CO2Emissions), &Costs::annualCO2Cost, &Costs::lifecycleCO2Cost);
    add("Maintenance", GetResString(Text::Maintenance), &Costs::annualMaintenanceCost,
        &Costs::lifeCycleMaintenanceCost);
    add("LeaseValue", GetResString(Text::MechanicalRoomLease), &Costs::annualMechanicalRoomLeaseCost,
        &Costs::lifeCycleMechanicalRoomLeaseCost);

    const auto whole = [&](const CostLine &line) -> FinanceRow & {
        rows.push_back({namePrefix(period) + line.name + "Cost", line.printedCaption(),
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
    return {namePrefix(period) + line.name + "Cost", line.printedCaption(),
            {costText(results, geothermalSystem, line, period), costText(results, document.currentSystem, line, period),
             line.isFixed() ? bracketed(saved) : money(saved)},
            line.member == &LifeCycleCosts::Total ? FinanceRow::Total : FinanceRow::Plain};
}

std::vector<FinanceRow> comparisonRows(const FinanceDocument &document, Period period, Units units)
{
    std::vector<FinanceRow> rows;
    const int years = period == Period::Annual ? 1 : document.numberOfYears;
    const auto addAmount = [&](const char *name, Text caption, const Quantity &quantity, auto amount) {
        const auto of = [&](int system) {
            return ShownAmount(document, system, amount, quantity.shown(years, units)).exactTotal;
        };
        const double geothermal = of(geothermalSystem), conventional = of(document.currentSystem);
        rows.push_back({namePrefix(period) + name, withDetail(caption, quantity.unit(units)), {}, FinanceRow::Aside});
        for (const double value : {geothermal, conventional, conventional - geothermal})
            rows.back().cells.append(amountText(value));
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

// Returns the payback time in years. If the geothermal system doesn't save any running costs, its higher price is never
// paid back. Then the result is "N/A".
static QString paybackText(const FinanceDocument &document)
{
    const Comparison &compared = document.comparison();
    const bool calculated = !document.results.geo.years.empty();
    return calculated && compared.annualSavings <= 0 ? GetResString(Text::NotAvailable)
                                                     : formatNumber(compared.simplePayback, "#,##0.0");
}

// Returns whether the geothermal system is cheaper than the conventional one from the beginning. Then no investment has
// to be paid back, so there is no rate of return.
static bool isCheaperFromStart(const CostSummary &geothermal, const CostSummary &conventional)
{
    const auto [saved, spent] = std::ranges::mismatch(conventional.years, geothermal.years, {}, &AnnualCosts::Total,
                                                      &AnnualCosts::Total);
    return saved != conventional.years.end() && saved->Total > spent->Total;
}

static QString rateOfReturnText(const FinanceDocument &document)
{
    const Comparison &compared = document.comparison();
    if (compared.irr == Comparison::noComparison)
        return noFigure;
    return compared.irr == Comparison::noRate || isCheaperFromStart(document.results.geo, compared)
               ? GetResString(Text::NotAvailable)
               : bracketed(compared.irr, "#,##0.0");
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
                {paybackText(document), GetResString(Text::UnitYears)}};
    case FinanceMetric::IRR:
        return {"IRR", GetResString(Text::IRR), {rateOfReturnText(document), GetResString(Text::ThirdPercent)}};
    case FinanceMetric::AnnualRHI:
        return {"AnnualRHI", GetResString(Text::AnnualRHI), dollars(document.results.annualRHI)};
    case FinanceMetric::NPVRHI:
        return {"NPVTotalRHI", GetResString(Text::NPVTotalRHI), dollars(document.results.npvRHI)};
    }
    return {};
}
