#pragma once

#include "CostLines.h"
#include "FinanceDocument.h"

// A row of results as text, for both the window and the reports.
struct FinanceRow {
    // Rows of the kind Aside aren't part of the total: shares of another row, and amounts such as tons of CO2.
    enum Kind { Plain, Total, Aside };

    QString name;
    QString caption; // without a colon
    QStringList cells;
    Kind kind = Plain;
};

// Use this in place of a conventional system's index to get the geothermal system, which includes the hybrid component.
inline constexpr int geothermalSystem = -1;

// Amounts such as electricity or water. The rows below show them for cooling, for heating and for both together. They
// are calculated from the inputs and need no results. `Other` is the same as `OtherFuel`, with a shorter caption.
enum class Amount { GeothermalPower, HybridPower, TotalPower, Other, OtherFuel, Water, CO2 };
FinanceRow amountRow(const FinanceInputs &, int system, Amount, Units, int years = 1);
std::vector<FinanceRow> amountRows(const FinanceInputs &, int system, Units, int years);

// Returns the costs for cooling, for heating and for both together. Fixed costs have only the last of these values.
std::vector<FinanceRow> sideCostRows(const FinanceDocument &, int system, Period);

// Returns a cost of the geothermal system and of the current conventional system, and the difference.
FinanceRow comparedCostRow(const FinanceDocument &, const CostLine &, Period);

// Also includes the amounts of CO2 and water.
std::vector<FinanceRow> comparisonRows(const FinanceDocument &, Period, Units);

// Metrics compare the geothermal system with the current conventional one. The row has two cells: value and unit.
enum class FinanceMetric { AnnualSavings, NPVSavings, AnnualCO2, TotalCO2, SimplePayback, IRR, AnnualRHI, NPVRHI };
inline constexpr std::array financeMetrics{
    FinanceMetric::AnnualSavings, FinanceMetric::NPVSavings, FinanceMetric::AnnualCO2, FinanceMetric::TotalCO2,
    FinanceMetric::SimplePayback, FinanceMetric::IRR,        FinanceMetric::AnnualRHI, FinanceMetric::NPVRHI};
FinanceRow metricRow(const FinanceDocument &, FinanceMetric, Units);

QString periodText(const FinanceInputs &); // "20 years"
