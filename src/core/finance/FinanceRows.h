#pragma once

#include "CostLines.h"
#include "FinanceDocument.h"

// Results as finished texts, the same for the window and for paper.
struct FinanceRow {
    enum Kind { Plain, Total, Aside }; // an aside adds nothing to the total: a share of another row, an amount

    QString name;
    QString caption; // without a colon
    QStringList cells;
    Kind kind = Plain;
};

// In place of the index of a conventional system: heat pumps and hybrid component together.
inline constexpr int geothermalSystem = -1;

// Cooling, heating and both, over so many years. They follow the inputs and need no results.
enum class Amount { GeothermalPower, HybridPower, TotalPower, Other, OtherFuel, Water, CO2 }; // Other: on a tab
FinanceRow amountRow(const FinanceInputs &, int system, Amount, Units, int years = 1);
std::vector<FinanceRow> amountRows(const FinanceInputs &, int system, Units, int years);

// Cooling, heating and both; fixed costs belong to no side.
std::vector<FinanceRow> sideCostRows(const FinanceDocument &, int system, Period);

// The geothermal system, the current conventional one, and the savings.
FinanceRow comparedCostRow(const FinanceDocument &, const CostLine &, Period);
std::vector<FinanceRow> comparisonRows(const FinanceDocument &, Period, Units); // with the amounts of CO2 and water

// Value and unit, against the current conventional system.
enum class FinanceMetric { AnnualSavings, NPVSavings, AnnualCO2, TotalCO2, SimplePayback, IRR, AnnualRHI, NPVRHI };
inline constexpr std::array financeMetrics{
    FinanceMetric::AnnualSavings, FinanceMetric::NPVSavings, FinanceMetric::AnnualCO2, FinanceMetric::TotalCO2,
    FinanceMetric::SimplePayback, FinanceMetric::IRR,        FinanceMetric::AnnualRHI, FinanceMetric::NPVRHI};
FinanceRow metricRow(const FinanceDocument &, FinanceMetric, Units);

QString periodText(const FinanceInputs &); // "20 years"
