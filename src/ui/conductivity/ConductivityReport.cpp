/*
 * Turns an analysed conductivity test into a printable report. conductivityReport() fixes the
 * order of the blocks and gets the tables and graphs from a TestTables object, which formats the
 * document's values in the units of the print context. Small helpers build single rows, so that a
 * number and the unit in its caption come from the same quantity. The tables hold finished text,
 * whereas a graph is a closure that paints its chart when the report is drawn.
 */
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

// Keeps a reference to the document, not a copy, so an object of this class must not outlive the
// document. The units are fixed for its lifetime, which keeps all tables of one report in the same
// system.
class TestTables
{
public:
    TestTables(const ConductivityDocument &document, Units units) : m_document(document), m_units(units) {}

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
    QString drillDateText() const;
    QString intervalText() const;
    void addGraph(Report &report, Text title, TestView view, const std::vector<Row> &values = {}) const;

    const ConductivityDocument &m_document;
    Units m_units;
};

}

// The unit goes into the caption, so the cells made by value() and result() hold bare numbers.
QString TestTables::withUnit(Text caption, const Quantity &quantity) const
{
    return withDetail(caption, quantity.unit(m_units));
}

// For inputs. Caption and number both use m_units, so they can't disagree. Rows whose text needs
// more than a formatted number call valueRow() directly.
Row TestTables::value(const QString &name, Text caption, double value, const Quantity &quantity) const
{
    return valueRow(name, withUnit(caption, quantity), quantity.text(value, m_units));
}

// The counterpart of value() for calculated results. It passes a list of cells, because a result
// row may have several, as in dataQuality().
Row TestTables::result(const QString &name, Text caption, double value, const Quantity &quantity) const
{
    return resultRow(name, withUnit(caption, quantity), {quantity.text(value, m_units)});
}

QString TestTables::intervalText() const
{
    // Both ends of the interval are in hours. The unit word is appended here because the rows that
    // show this text have a caption without a unit.
    const auto &[start, end] = m_document.intervalTime;
    return testQuantity::hours.text(start, m_units) + " - " + testQuantity::hours.text(end, m_units) + ' '
           + GetResString(Text::Hours);
}

// Returns an empty text if the drill date is later than the first day of the test. Then it is probably just the day on
// which the project was begun, because nobody has typed the drill date.
QString TestTables::drillDateText() const
{
    // A drill date equal to the first day of the test still counts as possible.
    const bool isPossible = m_document.currentDate <= m_document.projectStartDate;
    return isPossible ? shortDate(m_document.currentDate) : QString();
}

Table TestTables::project() const
{
    Table table = panel(
        {panelRow("ProjectName", {{Text::ProjectName, m_document.projectName, Look::Strong}}),
         panelRow("ProjectAddress", {{Text::ProjectAddress, m_document.projectAddress}}),
         panelRow("ProjectCity", {{Text::City, m_document.projectCity}, {Text::State, m_document.projectState},
                                  {Text::Zip, m_document.projectZip}}),
         panelRow("DesignerName", {{Text::PreparedBy, m_document.designerName}}),
         panelRow("DesignerEmail", {{Text::Email, m_document.designerEmail},
                                    {Text::PhoneCaption, m_document.designerPhone}}),
         panelRow("Date", {{Text::DrillDate, drillDateText()}}),
         panelRow("ProjectStartDate", {{Text::TestDates, shortDate(m_document.projectStartDate) + "  >>  "
                                                             + shortDate(m_document.projectEndDate)}})});
    // The client's rows are appended to the same panel, so they follow the test dates.
    std::ranges::move(clientRows(m_document), std::back_inserter(table.rows));
    return table;
}

Table TestTables::results() const
{
    const TestResults &found = m_document.results;
    // The time of the last row is the duration of the test. There must be at least one row,
    // because back() has no defined result on an empty container.
    const QString duration = testQuantity::hours.text(m_document.test.rows.back().hours(), m_units);
    // Diffusivity and resistance come as finished text from the document and its results, so they
    // use resultRow() directly. The other quantities are plain numbers and are formatted by
    // result().
    return form(
        Text::CalculationResults,
        {emphasised(result("ThermalConductivity", Text::ThermalConductivity, found.thermalConductivity,
                           quantity::conductivity)),
         emphasised(resultRow("ThermalDiffusivity", withUnit(Text::EstimatedDiffusivity, quantity::diffusivity),
                              {m_document.diffusivityText(m_units)})),
         emphasised(result("AverageHeatFlux", Text::AverageHeatFlux, found.averageHeatFlux, testQuantity::heatFlux)),
         resultRow("BTR", withUnit(Text::BoreholeResistanceShort, quantity::resistance),
                   {found.resistanceText(m_units)}),
         result("AverageFlowRate", Text::AverageFlowRate, found.averageFlowRate, testQuantity::flow),
         resultRow("TestDuration", withUnit(Text::TestDuration, testQuantity::hours), {duration}),
         resultRow("InitialPeriodAnalyzed", Text::CalculationInterval, {intervalText()})});
}

Table TestTables::boreholeInputs() const
{
    // The word after the temperature tells the reader whether the program estimated the value or
    // the user entered it.
    const Text source = m_document.estimatesGroundTemp ? Text::AutoEstimated : Text::UserEstimated;
    const QString groundTemp
        = quantity::temperature.text(m_document.groundTemp, m_units) + ' ' + GetResString(source);
    return form(Text::BoreholeInputParameters,
                {valueRow("GroundTemperature", withUnit(Text::UndisturbedGroundTemperature, quantity::temperature),
                          groundTemp),
                 value("Depth", Text::Depth, m_document.boreholeLength, quantity::length),
                 value("Diameter", Text::BoreholeDiameter, m_document.boreholeDiameter, quantity::diameter),
                 valueRow("PipeSize", Text::PipeSizeCaption, GetResString(textList::pipeSizes.at(m_document.pipeSize))),
                 value("GroutConductivity", Text::GroutThermalConductivity, m_document.groutConductivity,
                       quantity::conductivity),
                 valueRow("DrillingMethod", Text::DrillingMethod, m_document.drillingMethod),
                 value("DrillingTime", Text::DrillingTime, m_document.drillingTime, testQuantity::hours)});
}

Table TestTables::diffusivityInputs() const
{
    // These inputs matter only for an estimated diffusivity. If the user typed the diffusivity
    // instead, the rows keep their captions and units but show "not available", so that nobody
    // takes the stored numbers for the basis of the result.
    const auto ifUsed = [this](const QString &name, Text caption, double value, const Quantity &quantity) {
        const bool isUsed = m_document.estimatesDiffusivity;
        return valueRow(name, withUnit(caption, quantity),
                        isUsed ? quantity.text(value, m_units) : GetResString(Text::NotAvailable));
    };
    return form(Text::DiffusivityInputParameters,
                {ifUsed("SoilRockSpecificHeat", Text::DrySpecificHeat, m_document.specificHeat,
                        testQuantity::specificHeat),
                 ifUsed("SoilRockDensity", Text::DryDensity, m_document.dryDensity, quantity::density),
                 ifUsed("Moisture", Text::MoistureRange, m_document.moisture, quantity::percent)});
}

// Names the selected test unit only. Its flow coefficients are not printed.
Table TestTables::flowInputs() const
{
    return form(Text::FlowRateInputParameters,
                {valueRow("TCModel", Text::TCUnitModelName, m_document.testUnit().name)});
}

// Adds a chapter with a graph, and below it a table with these values, on the same page.
void TestTables::addGraph(Report &report, Text title, TestView view, const std::vector<Row> &values) const
{
    constexpr QSize pixels(730, 500);
    // A twip is 1/1440 inch. The graph of 730 x 500 pixels thus becomes 7300 x 5000 twips, or
    // about 5.1 x 3.5 inches. With 15 twips per pixel it would be about 7.6 inches wide.
    constexpr int twipsPerPixel = 10; // the graph is printed smaller than on the screen, where a pixel has 15 twips
    // The chart is painted after this function has returned. The closure below holds a shared
    // pointer to it, which keeps the chart alive as long as the closure or a copy of it exists.
    const auto chart = std::make_shared<Chart>();
    chart->resize(pixels);
    chart->setData(testChart(hourlyPoints(m_document), view, m_units));

    report.add(Chapter{GetResString(title)});
    // The figure is tied to the next block only if that is its own table. Without values, the next
    // block is the following chapter, which may well start on another page.
    report.add(Figure{.size = pixels * twipsPerPixel,
                      .paint = [chart](QPainter &painter, const QRectF &place) { chart->paint(painter, place); },
                      .keepWithNext = !values.empty()});
    if (!values.empty())
        report.add(form({}, values));
}

// Each graph shows another view of the same hourly points. The first has no table, and the others
// are followed by the figures that belong to them.
void TestTables::addGraphs(Report &report) const
{
    const TestResults &found = m_document.results;
    // The unit stands after the number here, because the row below uses the plain caption without
    // a unit.
    const QString power = testQuantity::power.text(found.averagePower, m_units) + ' ' + GetResString(Text::UnitWatts);
    // Serves as a caption for the time axis: the first row of the table under the logarithmic
    // graph, centred across two columns.
    const Row axisCaption{"LnTime", {{.text = GetResString(Text::LogTime), .span = 2, .align = Qt::AlignHCenter}}};
    addGraph(report, Text::TemperatureVsTime, {.temperature = true});
    addGraph(report, Text::PowerVsTime, {.power = true}, {resultRow("AveragePower", Text::AveragePower, {power})});
    addGraph(report, Text::FlowRateVsTime, {.flow = true},
             {result("MeanFlowRate", Text::AverageFlowRate, found.averageFlowRate, testQuantity::flow)});
    // The slope belongs to this graph, because the line is fitted against the logarithm of time.
    // The interval is the same text as in results(), and tells which part of the curve was used.
    addGraph(report, Text::TemperatureVsLogTime, {.temperature = true, .logarithmic = true},
             {axisCaption,
              resultRow("Slope", Text::Slope, {testQuantity::slope.text(found.slope, m_units)}),
              resultRow("PeriodAnalyzed", Text::CalculationInterval, {intervalText()})});
}

// Returns two tables with three checks each, which the report receives in a single call. Both have
// the same head row.
Tables TestTables::dataQuality() const
{
    // Builds one row from a check: its name, the verdict and the threshold in percent. The
    // threshold is computed from the document, so it can depend on the test.
    const auto verdict = [this](const QString &name, const QualityCheck &check) {
        // passed() is called even if there are no verdicts, and its answer is then replaced by
        // "not available". A check must therefore tolerate such results.
        const Text word = check.passed(m_document.results) ? Text::Pass : Text::Fail;
        return resultRow(name, check.name,
                         {GetResString(m_document.results.haveVerdicts() ? word : Text::NotAvailable),
                          testQuantity::threshold.text(check.threshold(m_document), m_units) + " %"});
    };
    const std::vector heads{headRow({"", Text::Threshold})};
    return {withHeads(form({}, {verdict("PowerDeviation", quality::powerDeviation),
                                verdict("PowerVariation", quality::powerVariation),
                                verdict("Temperature", quality::temperature)}), heads),
            withHeads(form({}, {verdict("FlowRate", quality::flowRate),
                                verdict("SlopeStability", quality::slopeStability),
                                verdict("SlopeReliability", quality::groundwater)}), heads)};
}

// The order of the add() calls is the order on paper. The inputs follow the results, the graphs
// start on a new page, and the explanation of the method comes last, also on a new page.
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
    // This report always has a box for comments, but addComments() would leave out an empty one.
    const QString placeholder = GetResString(Text::Comments);
    // Comments of nothing but spaces or line breaks count as empty. Trimming is used only for this
    // test, and real comments are printed as they were typed.
    const bool hasComments = !document.comments.trimmed().isEmpty();
    addComments(report, hasComments ? document.comments : placeholder);
    report.add(PageBreak{});
    addMethodOverview(report);
    return report;
}
