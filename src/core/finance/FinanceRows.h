#pragma once

#include "CostLines.h"
#include "FinanceDocument.h"

// A row of results as text. The window and the reports show the same rows.
struct FinanceRow {
    // The total doesn't include rows of the kind Aside. These show a part of another row, or an amount such as tons of
    // CO2.
    enum Kind { Plain, Total, Aside };

    QString name;    // the row's fixed name in reports, such as "IRR"; see report::Row
    QString caption; // without a colon
    QStringList cells;
    Kind kind = Plain;
};

// The value of the parameter `system` that means the geothermal system with its hybrid component. Any other value is
// the index of a conventional system.
inline constexpr int geothermalSystem = -1;

// What a system uses or emits. `OtherFuel` means all fuels except electricity. `Other` is the same, with a shorter
// caption.
enum class Amount { GeothermalPower, HybridPower, TotalPower, Other, OtherFuel, Water, CO2 };

// Return rows with the amounts for cooling, for heating and for both together, over this number of years. These
// functions calculate the amounts from the inputs, so they need no results.
FinanceRow amountRow(const FinanceInputs &, int system, Amount, Units, int years = 1);
std::vector<FinanceRow> amountRows(const FinanceInputs &, int system, Units, int years);

// Returns the costs of a system for cooling, for heating and for both together. Fixed costs, such as the installation,
// have only the last of these three values.
std::vector<FinanceRow> sideCostRows(const FinanceDocument &, int system, Period);

// Returns a cost of the geothermal system, the same cost of the current conventional system, and the difference.
FinanceRow comparedCostRow(const FinanceDocument &, const CostLine &, Period);

// Returns the rows of comparedCostRow for all costs, and rows with the amounts of CO2 and water.
std::vector<FinanceRow> comparisonRows(const FinanceDocument &, Period, Units);

// Single figures that compare the geothermal system with the current conventional one, such as the payback time. Their
// rows have two cells: value and unit.
enum class FinanceMetric { AnnualSavings, NPVSavings, AnnualCO2, TotalCO2, SimplePayback, IRR, AnnualRHI, NPVRHI };
inline constexpr std::array financeMetrics{
    FinanceMetric::AnnualSavings, FinanceMetric::NPVSavings, FinanceMetric::AnnualCO2, FinanceMetric::TotalCO2,
    FinanceMetric::SimplePayback, FinanceMetric::IRR,        FinanceMetric::AnnualRHI, FinanceMetric::NPVRHI};
FinanceRow metricRow(const FinanceDocument &, FinanceMetric, Units);

QString periodText(const FinanceInputs &); // returns the analysis period, such as "20 years"
