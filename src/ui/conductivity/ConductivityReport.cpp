#include "ConductivityReport.h"

#include "MethodOverview.h"
#include "TestChart.h"

#include "core/base/TextLists.h"
#include "core/base/Words.h"
#include "core/conductivity/DataQuality.h"
#include "core/conductivity/TestQuantities.h"

#include <memory>

using modResource::GetResString;
using namespace report;

namespace {

class TestTables
{
public:
    TestTables(const ConductivityDocument &document, Units units) : m_test(document), m_units(units) {}

    Table project() const;
    Table results() const;
    Table boreholeInputs() const;
    Table diffusivityInputs() const;
    Table flowInputs() const;
    void addGraphs(Report &report) const;
    Tables dataQuality() const;

private:
    QString withUnit(Text caption, const Quantity &quantity) const;
    Row value(const QString &name, Text caption, double value, const Quantity &quantity) const;
    Row result(const QString &name, Text caption, double value, const Quantity &quantity) const;
    QString intervalText() const;
    Figure graph(TestView view) const;

    const ConductivityDocument &m_test;
    Units m_units;
};

}

QString TestTables::withUnit(Text caption, const Quantity &quantity) const
{
    return withDetail(caption, quantity.unit(m_units));
}

Row TestTables::value(const QString &name, Text caption, double value, const Quantity &quantity) const
{
    return valueRow(name, withUnit(caption, quantity), quantity.text(value, m_units));
}

Row TestTables::result(const QString &name, Text caption, double value, const Quantity &quantity) const
{
    return resultRow(name, withUnit(caption, quantity), {quantity.text(value, m_units)});
}

QString TestTables::intervalText() const
{
    const auto &[start, end] = m_test.intervalTime;
    return testQuantity::hours.text(start, m_units) + " - " + testQuantity::hours.text(end, m_units) + ' '
           + GetResString(Text::Hours);
}

Table TestTables::project() const
{
    Table table = panel(
        {panelRow("ProjectName", {{Text::ProjectName, m_test.projectName, Look::Strong}}),
         panelRow("ProjectAddress", {{Text::ProjectAddress, m_test.projectAddress}}),
         panelRow("ProjectCity", {{Text::City, m_test.projectCity}, {Text::State, m_test.projectState},
                                  {Text::Zip, m_test.projectZip}}),
         panelRow("DesignerName", {{Text::PreparedBy, m_test.designerName}}),
         panelRow("DesignerEmail", {{Text::Email, m_test.designerEmail}, {Text::PhoneCaption, m_test.designerPhone}}),
         panelRow("Date", {{Text::DrillDate, shortDate(m_test.currentDate)}}),
         panelRow("ProjectStartDate", {{Text::TestDates, shortDate(m_test.projectStartDate) + "  >>  "
                                                             + shortDate(m_test.projectEndDate)}})});
    std::ranges::move(clientRows(m_test), std::back_inserter(table.rows));
    return table;
}

Table TestTables::results() const
{
    const TestResults &found = m_test.results;
    // The results can come from a project file whose logger file is missing. Then the duration isn't known.
    const QString duration = m_test.hasTest() ? testQuantity::hours.text(m_test.test.rows.back().hours(), m_units)
                                              : GetResString(Text::NotAvailable);
    return form(
        Text::CalculationResults,
        {emphasised(result("ThermalConductivity", Text::ThermalConductivity, found.thermalConductivity,
                           quantity::conductivity)),
         emphasised(resultRow("ThermalDiffusivity", withUnit(Text::EstimatedDiffusivity, quantity::diffusivity),
                              {m_test.diffusivityText(m_units)})),
         emphasised(result("AverageHeatFlux", Text::AverageHeatFlux, found.averageHeatFlux, testQuantity::heatFlux)),
         resultRow("BTR", withUnit(Text::BoreholeResistanceShort, quantity::resistance),
                   {found.resistanceText(m_units)}),
         result("AverageFlowRate", Text::AverageFlowRate, found.averageFlowRate, testQuantity::flow),
         resultRow("TestDuration", withUnit(Text::TestDuration, testQuantity::hours), {duration}),
         resultRow("InitialPeriodAnalyzed", Text::CalculationInterval, {intervalText()})});
}

Table TestTables::boreholeInputs() const
{
    const QString groundTemp = quantity::temperature.text(m_test.groundTemp, m_units) + ' '
                               + GetResString(m_test.estimatesGroundTemp ? Text::AutoEstimated : Text::UserEstimated);
    return form(Text::BoreholeInputParameters,
                {valueRow("GroundTemperature", withUnit(Text::UndisturbedGroundTemperature, quantity::temperature),
                          groundTemp),
                 value("Depth", Text::Depth, m_test.boreholeLength, quantity::length),
                 value("Diameter", Text::BoreholeDiameter, m_test.boreholeDiameter, quantity::diameter),
                 valueRow("PipeSize", Text::PipeSizeCaption, GetResString(textList::pipeSizes.at(m_test.pipeSize))),
                 value("GroutConductivity", Text::GroutThermalConductivity, m_test.groutConductivity,
                       quantity::conductivity),
                 valueRow("DrillingMethod", Text::DrillingMethod, m_test.drillingMethod),
                 value("DrillingTime", Text::DrillingTime, m_test.drillingTime, testQuantity::hours)});
}

Table TestTables::diffusivityInputs() const
{
    const auto ifUsed = [this](const QString &name, Text caption, double value, const Quantity &quantity) {
        return valueRow(name, withUnit(caption, quantity),
                        m_test.estimatesDiffusivity ? quantity.text(value, m_units) : GetResString(Text::NotAvailable));
    };
    return form(Text::DiffusivityInputParameters,
                {ifUsed("SoilRockSpecificHeat", Text::DrySpecificHeat, m_test.specificHeat, testQuantity::specificHeat),
                 ifUsed("SoilRockDensity", Text::DryDensity, m_test.dryDensity, quantity::density),
                 ifUsed("Moisture", Text::MoistureRange, m_test.moisture, quantity::percent)});
}

Table TestTables::flowInputs() const
{
    return form(Text::FlowRateInputParameters, {valueRow("TCModel", Text::TCUnitModelName, m_test.testUnit().name)});
}

Figure TestTables::graph(TestView view) const
{
    constexpr QSize pixels(730, 500);
    constexpr int twipsPerPixel = 10;
    const auto chart = std::make_shared<Chart>();
    chart->resize(pixels);
    chart->setData(testChart(hourlyPoints(m_test), view, m_units));
    return {.size = pixels * twipsPerPixel,
            .paint = [chart](QPainter &painter, const QRectF &place) { chart->paint(painter, place); },
            .withNext = view.power || view.flow || view.logarithmic}; // keeps the graph and its values on one page
}

void TestTables::addGraphs(Report &report) const
{
    const TestResults &found = m_test.results;
    report.add(Chapter{GetResString(Text::TemperatureVsTime)});
    report.add(graph({.temperature = true}));

    report.add(Chapter{GetResString(Text::PowerVsTime)});
    report.add(graph({.power = true}));
    const QString power = testQuantity::power.text(found.averagePower, m_units) + ' ' + GetResString(Text::UnitWatts);
    report.add(form({}, {resultRow("AveragePower", Text::AveragePower, {power})}));

    report.add(Chapter{GetResString(Text::FlowRateVsTime)});
    report.add(graph({.flow = true}));
    report.add(form({}, {result("MeanFlowRate", Text::AverageFlowRate, found.averageFlowRate, testQuantity::flow)}));

    report.add(Chapter{GetResString(Text::TemperatureVsLogTime)});
    report.add(graph({.temperature = true, .logarithmic = true}));
    report.add(form({}, {Row{"LnTime", {{GetResString(Text::LogTime), Look::Text, 2, Qt::AlignHCenter}}},
                         resultRow("Slope", Text::Slope, {testQuantity::slope.text(found.slope, m_units)}),
                         resultRow("PeriodAnalyzed", Text::CalculationInterval, {intervalText()})}));
}

Tables TestTables::dataQuality() const
{
    const auto verdict = [this](const QString &name, const QualityCheck &check) {
        const Text word = check.passed(m_test.results) ? Text::Pass : Text::Fail;
        return resultRow(name, check.name,
                         {GetResString(m_test.results.haveVerdicts() ? word : Text::NotAvailable),
                          testQuantity::threshold.text(check.threshold(m_test), m_units) + " %"});
    };
    const std::vector heads{headRow({"", Text::Threshold})};
    return {form({}, {verdict("PowerDeviation", quality::powerDeviation),
                      verdict("PowerVariation", quality::powerVariation),
                      verdict("Temperature", quality::temperature)}, heads),
            form({}, {verdict("FlowRate", quality::flowRate),
                      verdict("SlopeStability", quality::slopeStability),
                      verdict("SlopeReliability", quality::waterFlow)}, heads)};
}

Report conductivityReport(const ConductivityDocument &document, const PrintContext &context)
{
    const TestTables blocks(document, context.units);
    const QString title = titleOf(Text::ThermalConductivity);
    Report report = emptyReport("rptTCShort", title, dated(title), context.logo);
    report.add(blocks.project());
    report.add(blocks.results());
    report.add(blocks.boreholeInputs());
    report.add(blocks.diffusivityInputs());
    report.add(blocks.flowInputs());
    report.add(PageBreak{});
    blocks.addGraphs(report);
    report.add(Chapter{GetResString(Text::DataQuality)});
    report.add(blocks.dataQuality());
    addComments(report, document.comments.trimmed().isEmpty() ? GetResString(Text::Comments) : document.comments);
    report.add(PageBreak{});
    addMethodOverview(report);
    return report;
}
