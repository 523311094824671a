#include "FinanceCharts.h"

#include "core/finance/CostLines.h"
#include "core/finance/FinanceQuantities.h"

#include <algorithm>

using modResource::GetResString;

namespace {

struct BarColours {
    QColor fill, outline;
};
const BarColours green{{144, 238, 144}, {0, 100, 0}}, blue{{173, 216, 230}, {0, 0, 103}};
const BarColours pink{{255, 182, 193}, {128, 0, 0}};

// Returns a bar chart without any bars yet.
//
// `barNames` is a text such as ",Energy,Water" with the words below the bars. It begins with a comma, so that the first
// word belongs to place 1 on the X axis.
ChartData emptyBarChart(Text title, Text barNames)
{
    const QStringList marks = GetResString(barNames).split(',');
    ChartData chart{.title = GetResString(title), .x = {.low = 0.5, .high = marks.size() - 0.5},
                    .y = {{GetResString(Text::Costs)}}};
    for (int place = 1; place < marks.size(); ++place)
        chart.x.marks[place] = marks[place];
    return chart;
}

ChartSeries bars(const QString &name, const BarColours &colours, const std::vector<double> &heights, int firstPlace = 1)
{
    ChartSeries series{
        .name = name, .y = heights, .pen = colours.outline, .shape = ChartSeries::Bars, .fill = colours.fill};
    for (size_t bar = 0; bar < heights.size(); ++bar)
        series.x.push_back(firstPlace + bar);
    return series;
}

// Adds the bars of these costs to an empty chart: those of the geothermal and of the current conventional system.
ChartData withCostBars(ChartData chart, const FinanceDocument &document, const std::vector<CostLine> &lines,
                       Period period)
{
    const auto heights = [&](const CostSummary &summary) {
        std::vector<double> values;
        for (const CostLine &line : lines)
            values.push_back(line.costIn(summary, period));
        return values;
    };
    const CostSummary &geothermal = document.results.geo, &conventional = document.comparison();
    chart.series = {bars(GetResString(Text::GeothermalShort), green, heights(geothermal)),
                    bars(GetResString(Text::ConventionalPrefix) + QString::number(document.currentSystem + 1), blue,
                         heights(conventional))};
    return chart;
}

ChartData savingsChart(const Comparison &compared, Units units)
{
    const auto tons = [units](double stored) { return quantity::shortTons.shown(stored, units); };
    ChartData chart = emptyBarChart(Text::TotalCostAndEmissionsSavings, Text::SavingsMarks);
    chart.y.push_back({textFor(units, Text::CO2AmountMetric, Text::CO2AmountEnglish)});
    chart.series = {bars(GetResString(Text::CostSavings), green, {compared.annualSavings, compared.lifecycleSavings}),
                    bars(GetResString(Text::EmissionsSavings), pink,
                         {tons(compared.annualCO2Reduction), tons(compared.totalCO2Reduction)}, 3)};
    chart.series.back().yAxis = 1;
    return chart;
}

// Returns the fixed costs in the order of Text::LifecycleFixedCostMarks, the words below their bars. These begin with
// the equipment. The cost tables begin with the ground loop.
std::vector<CostLine> fixedCostLinesEquipmentFirst()
{
    std::vector<CostLine> lines = fixedCostLines();
    const auto equipment = std::ranges::find(lines, &LifeCycleCosts::Installation, &CostLine::member);
    std::rotate(lines.begin(), equipment, equipment + 1);
    return lines;
}

}

ChartData financeChart(const FinanceDocument &document, FinanceGraph graph, Units units)
{
    switch (graph) {
    case FinanceGraph::LifecycleVariable:
        return withCostBars(emptyBarChart(Text::LifecycleDataVariableCosts, Text::LifecycleVariableCostMarks), document,
                            variableCostLines(), Period::LifeCycle);
    case FinanceGraph::Annual:
        return withCostBars(emptyBarChart(Text::AnnualDataVariableCosts, Text::AnnualVariableCostMarks), document,
                            variableCostLines(), Period::Annual);
    case FinanceGraph::Analysis:
        return savingsChart(document.comparison(), units);
    case FinanceGraph::LifecycleFixed:
        return withCostBars(emptyBarChart(Text::LifecycleDataFixedCosts, Text::LifecycleFixedCostMarks), document,
                            fixedCostLinesEquipmentFirst(), Period::LifeCycle);
    }
    return {};
}
