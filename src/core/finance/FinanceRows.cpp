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

static QString figureOrDashes(const Quantity &quantity, double value, Units units)
{
    return std::isfinite(quantity.shown(value, units)) ? quantity.text(value, units) : noFigure;
}

static QString money(double dollars)
{
    return figureOrDashes(quantity::money, dollars, Units::English);
}

// Returns the value as text. Negative values are in parentheses, as accountants write them.
static QString withNegativesInParentheses(double value, const char *pattern = quantity::money.english)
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
static SystemDetails hybridOrConventionalSystem(const FinanceInputs &inputs, int system)
{
    return system == geothermalSystem ? inputs.hybridSystem : inputs.conventionalSystem(system);
}

// Returns a caption such as "Other Fuel (Gallons Fuel Oil / therm Natural Gas)", which names the fuels for cooling and
// for heating. If `units` is empty, it doesn't name the units. If both sides are electric, it names nothing.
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

// An amount such as electricity: what the heat pumps use, and what the hybrid component or a conventional system uses.
struct SystemAmount {
    Sides<double> heatPumps{}, hybridOrConventional{};

    Sides<double> together() const { return heatPumps + hybridOrConventional; }
    double total() const { return ::total(together()); }
};

}

// Returns an amount that a system uses in these years, in the units that the user sees.
static SystemAmount convertedAmount(const FinanceInputs &inputs, int system, Sides<double> AnnualAmounts::*amount,
                                    const Quantity &quantity, Units units, int years)
{
    SystemAmount result{.hybridOrConventional =
                            annualAmounts(hybridOrConventionalSystem(inputs, system), inputs.co2Data).*amount};
    if (system == geothermalSystem)
        result.heatPumps = annualAmounts(inputs.geoSystem, inputs.co2Data).*amount;
    const double shownPerYearlyUnit = quantity.shown(years, units);
    for (Sides<double> *part : {&result.heatPumps, &result.hybridOrConventional}) {
        for (double &side : *part)
            side *= shownPerYearlyUnit;
    }
    return result;
}

// All amounts have the same number format, whose only decimal is also the one to which amounts are rounded.
static constexpr const char *amountPattern = quantity::kilowattHours.english;
static constexpr int amountDecimals = 1;

static QString amountText(double shown)
{
    return std::isfinite(shown) ? formatNumber(shown, amountPattern) : noFigure;
}

// Rounds the parts of an amount so that they add up to its rounded total.
static SystemAmount roundedToAddUp(SystemAmount amount)
{
    auto &[heatPumps, others] = amount;
    roundToAddUp({&heatPumps[cooling], &heatPumps[heating], &others[cooling], &others[heating]}, amount.total(),
                 amountDecimals);
    return amount;
}

static FinanceRow otherFuelRow(Text caption, const FinanceInputs &inputs, int system, Units units, int years)
{
    const SystemDetails equipment = hybridOrConventionalSystem(inputs, system);
    const Sides<double> amounts = annualAmounts(equipment, inputs.co2Data).annualFuelAmount;
    FinanceRow row{"Other", otherFuelCaption(caption, equipment, units)};
    for (int side : {cooling, heating}) {
        const Fuel fuel = equipment.fuelType[side];
        row.cells.append(fuel == Fuel::Electricity
                             ? GetResString(Text::None)
                             : figureOrDashes(factsOf(fuel).amount, amounts[side] * years, units));
    }
    row.cells.append(QString()); // there is no total, because cooling and heating may use different fuels
    return row;
}

// Returns the row that shows how much electricity, fuel or water a system uses in this number of years, or how much CO2
// it emits: for cooling, for heating, and for both together.
FinanceRow amountRow(const FinanceInputs &inputs, int system, Amount amount, Units units, int years)
{
    using namespace quantity;
    // The result has separate amounts for the heat pumps and for the other equipment, each for cooling and heating.
    const auto roundedAmounts = [&](Sides<double> AnnualAmounts::*stored, const Quantity &quantity) -> SystemAmount {
        return roundedToAddUp(convertedAmount(inputs, system, stored, quantity, units, years));
    };
    const auto power = [&]() -> SystemAmount { return roundedAmounts(&AnnualAmounts::annualPower, kilowattHours); };
    const auto row = [&](const char *name, Text caption, const Quantity &quantity, const Sides<double> &sides) {
        return FinanceRow{name, withDetail(caption, quantity.unit(units)),
                          {amountText(sides[cooling]), amountText(sides[heating]), amountText(total(sides))}};
    };
    switch (amount) {
    case Amount::GeothermalPower:
        return row("GeothermalPower", Text::GeothermalPower, kilowattHours, power().heatPumps);
    case Amount::HybridPower:
        return row("HybridPower", Text::HybridPower, kilowattHours, power().hybridOrConventional);
    case Amount::TotalPower:
        return row("TotalPower", years == 1 ? Text::TotalAnnualPower : Text::TotalPower, kilowattHours,
                   power().together());
    case Amount::Other: // the same as OtherFuel, with a shorter caption
        return otherFuelRow(Text::Other, inputs, system, units, years);
    case Amount::OtherFuel:
        return otherFuelRow(Text::OtherFuel, inputs, system, units, years);
    case Amount::Water:
        return row("WaterUsage", Text::Water, gallons,
                   roundedAmounts(&AnnualAmounts::annualWaterAmount, gallons).together());
    case Amount::CO2:
        return row("CO2Emissions", Text::CO2Emissions, shortTons,
                   roundedAmounts(&AnnualAmounts::annualCO2Amount, shortTons).together());
    }
    return {};
}

std::vector<FinanceRow> amountRows(const FinanceInputs &inputs, int system, Units units, int years)
{
    using enum Amount;
    std::vector<Amount> amounts{TotalPower, OtherFuel, Water, CO2};
    if (system == geothermalSystem)
        amounts.insert(amounts.begin(), {GeothermalPower, HybridPower});
    std::vector<FinanceRow> rows;
    for (const Amount amount : amounts)
        rows.push_back(amountRow(inputs, system, amount, units, years));
    return rows;
}

static QString costText(const FinanceResults &results, int system, const CostLine &line, Period period)
{
    const bool geothermal = system == geothermalSystem;
    if (line.geothermalOnly && !geothermal)
        return noFigure;
    const double cost = line.costIn(geothermal ? results.geo : results.alternates.at(system), period);
    return line.credit && cost > 0 ? withNegativesInParentheses(-cost) : money(cost);
}

namespace {

// A cost that recurs every year, for cooling and for heating: what the heat pumps cost, and what the hybrid component
// or a conventional system costs.
struct RecurringCost {
    const char *name;
    QString caption;
    Sides<double> heatPumps, hybridOrConventional;
};

}

// Returns the costs of a system that recur every year, either those of one year or the sums over the whole period. The
// first one is electricity. The geothermal system consists of heat pumps and a hybrid component, such as a boiler. A
// conventional system has no heat pumps in this list, so they cost nothing.
static std::vector<RecurringCost> recurringCosts(const FinanceDocument &document, int system, Period period)
{
    using Costs = SystemResults;
    const FinanceResults &results = document.results;
    const bool geothermal = system == geothermalSystem;
    const Costs heatPumps = geothermal ? results.geoSystem : Costs();
    const Costs &hybridOrConventional = geothermal ? results.hybridSystem : results.alternates.at(system).system;
    const auto cost = [&](const char *name, const QString &caption, auto annual, auto lifecycle) {
        const auto shown = period == Period::Annual ? annual : lifecycle;
        return RecurringCost{name, caption, heatPumps.*shown, hybridOrConventional.*shown};
    };
    const std::optional<Units> noUnits; // the caption names only the fuels, because the row shows dollars
    const QString fuelCaption
        = otherFuelCaption(Text::OtherFuel, hybridOrConventionalSystem(document, system), noUnits);
    return {
        cost("TotalPower", GetResString(Text::TotalPower), &Costs::annualPowerCost, &Costs::lifecyclePowerCost),
        cost("Other", fuelCaption, &Costs::annualOtherEnergyCost, &Costs::lifecycleOtherEnergyCost),
        cost("Water", GetResString(Text::Water), &Costs::annualWaterCost, &Costs::lifecycleWaterCost),
        cost("CO2Emissions", GetResString(Text::CO2Emissions), &Costs::annualCO2Cost, &Costs::lifecycleCO2Cost),
        cost("Maintenance", GetResString(Text::Maintenance), &Costs::annualMaintenanceCost,
             &Costs::lifeCycleMaintenanceCost),
        cost("LeaseValue", GetResString(Text::MechanicalRoomLease), &Costs::annualMechanicalRoomLeaseCost,
             &Costs::lifeCycleMechanicalRoomLeaseCost)};
}

std::vector<FinanceRow> sideCostRows(const FinanceDocument &document, int system, Period period)
{
    const auto rowOfSides = [&](const char *name, const QString &caption, const Sides<double> &sides,
                                FinanceRow::Kind kind) {
        return FinanceRow{namePrefix(period) + name + "Cost", caption,
                          {money(sides[cooling]), money(sides[heating]), money(total(sides))}, kind};
    };
    const auto rowWithoutSides = [&](const CostLine &line) {
        return FinanceRow{namePrefix(period) + line.name + "Cost", line.printedCaption(),
                          {QString(), QString(), costText(document.results, system, line, period)}};
    };

    const std::vector<RecurringCost> costs = recurringCosts(document, system, period);
    std::vector<FinanceRow> rows;
    if (system == geothermalSystem) { // the two parts of the electricity cost
        const RecurringCost &power = costs.front();
        rows = {
            rowOfSides("GeothermalPower", GetResString(Text::GeothermalPower), power.heatPumps, FinanceRow::Aside),
            rowOfSides("HybridPower", GetResString(Text::HybridPower), power.hybridOrConventional, FinanceRow::Aside)};
    }
    Sides<double> sum{};
    for (const RecurringCost &cost : costs) {
        const Sides<double> sides = cost.heatPumps + cost.hybridOrConventional;
        rows.push_back(rowOfSides(cost.name, cost.caption, sides, FinanceRow::Plain));
        sum = sum + sides;
    }
    FinanceRow totals = rowWithoutSides(totalLine(period));
    totals.kind = FinanceRow::Total;
    // The life-cycle total includes fixed costs, such as the installation, which aren't divided into cooling and
    // heating. So only the annual total has a value for each side.
    if (period == Period::Annual) {
        totals.cells[cooling] = money(sum[cooling]);
        totals.cells[heating] = money(sum[heating]);
    } else {
        for (const CostLine &line : fixedCostLines())
            rows.push_back(rowWithoutSides(line));
    }
    rows.push_back(totals);
    return rows;
}

FinanceRow comparedCostRow(const FinanceDocument &document, const CostLine &line, Period period)
{
    const FinanceResults &results = document.results;
    const double difference = line.costIn(document.comparison(), period) - line.costIn(results.geo, period);
    const double saved = line.credit ? -difference : difference;
    return {namePrefix(period) + line.name + "Cost", line.printedCaption(),
            {costText(results, geothermalSystem, line, period), costText(results, document.currentSystem, line, period),
             // In the rows of fixed costs, a negative saving has parentheses like a credit. In the others it has a
             // minus.
             line.isFixed() ? withNegativesInParentheses(saved) : money(saved)},
            line.member == &LifeCycleCosts::Total ? FinanceRow::Total : FinanceRow::Plain};
}

std::vector<FinanceRow> comparisonRows(const FinanceDocument &document, Period period, Units units)
{
    std::vector<FinanceRow> rows;
    const int years = period == Period::Annual ? 1 : document.numberOfYears;
    const auto addAmount = [&](const char *name, Text caption, const Quantity &quantity, auto amount) {
        const auto used = [&](int system) {
            return convertedAmount(document, system, amount, quantity, units, years).total();
        };
        const double geothermal = used(geothermalSystem), conventional = used(document.currentSystem);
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
// paid back. Then the result is "N/A". Before the first calculation it is "0.0", like all other figures.
static QString paybackText(const FinanceDocument &document)
{
    const Comparison &compared = document.comparison();
    const bool isCalculated = !document.results.geo.years.empty();
    const bool isNeverPaidBack = isCalculated && compared.annualSavings <= 0;
    return isNeverPaidBack ? GetResString(Text::NotAvailable) : formatNumber(compared.simplePayback, "#,##0.0");
}

// Returns whether the geothermal system is cheaper than the conventional one from the beginning. This is decided by the
// installation costs. If they are equal, the first year with different costs decides.
static bool isCheaperFromStart(const CostSummary &geothermal, const CostSummary &conventional)
{
    for (size_t year = 0; year < conventional.years.size(); ++year) {
        const double price = geothermal.years[year].Total, otherPrice = conventional.years[year].Total;
        if (price != otherPrice)
            return price < otherPrice;
    }
    return false;
}

static QString rateOfReturnText(const FinanceDocument &document)
{
    const Comparison &compared = document.comparison();
    if (compared.irr == Comparison::noComparison)
        return noFigure;
    // If the geothermal system is cheaper from the start, the calculated rate is that of the conventional system's
    // price.
    if (compared.irr == Comparison::noRate || isCheaperFromStart(document.results.geo, compared))
        return GetResString(Text::NotAvailable);
    return withNegativesInParentheses(compared.irr, "#,##0.0");
}

FinanceRow metricRow(const FinanceDocument &document, FinanceMetric metric, Units units)
{
    const Comparison &compared = document.comparison();
    const auto dollars = [&](double value) {
        return QStringList{withNegativesInParentheses(value), quantity::money.unit(units)};
    };
    const auto tons = [&](double value) {
        return QStringList{withNegativesInParentheses(quantity::shortTons.shown(value, units)),
                           quantity::shortTons.unit(units)};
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
