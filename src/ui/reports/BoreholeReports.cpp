/*
 * Assembles the printed reports of a borehole design from tables, paragraphs and page breaks.
 * projectReport() creates a short-lived BoreholeReports and calls the method for the requested
 * form, which begins a report, adds its parts in reading order and returns it by value. The forms
 * share the table builders and adapt the tables with only() and without(), which pick rows by
 * name. A row name that changes in a builder must therefore change in these lists, too. The calls
 * that begin the results or the inputs come before the tables of that part.
 */
#include "DesignBlocks.h"
#include "LoadsBlocks.h"
#include "ProjectReports.h"
#include "TemperatureBlocks.h"

#include "core/base/TextLists.h"
#include "core/design/ChoiceNames.h"
#include "core/design/borehole/BorePattern.h"
#include "core/design/borehole/BoreholeRows.h"
#include "platform/ReportPages.h"

using namespace report;
using modResource::GetResString;

namespace {

// The base class is private: callers see only the forms, while the forms use its blocks, such as
// fluid() and heatPumps(), directly. The object refers to the design without copying it, so it
// must not outlive the document.
class BoreholeReports : DesignBlocks
{
public:
    BoreholeReports(const BoreholeDocument &design, const PrintContext &context)
        : DesignBlocks(design, context, Text::BoreholeDesignProject), m_design(design), m_piles(design.energyPileMode)
    {
    }

    Report concise() const;                  // the results and the main inputs, on one page
    Report detailed() const;                 // the results and all inputs except the loads
    Report withLoads() const;                // the same with the loads
    Report withLoadsAndTemperatures() const; // the same with the loads and the calculated temperatures
    Report temperatures() const;             // the project, the extreme temperatures and those of each month or hour
    Report temperaturesOnly() const;         // only the temperatures of each month or hour
    Report residential() const;              // the only form in Residential mode

private:
    void addResults(Report &report, Table table) const;
    void addInputs(Report &report, const Table &pipingTable) const;
    Report reportUpToMonthlyLoads(const QString &name) const;

    // The default rows come first in the last group of the table. concise() passes the same two
    // names in reverse order.
    Table resultsTable(const QStringList &capacityAndLoadRows = {"TotalCapacity", "PeakLoad"}) const;
    Table pipingTable(PipeTypePlace pipeTypePlace) const;
    std::vector<Row> boreholeOrPileRows() const;
    Table patternTable(Text gridFileText) const;
    Table pileTable() const;
    Table timeAndLongTermTemps() const;
    Table towerAndBoiler() const { return towerAndBoilerTable(m_design, m_design.results.boilerCapacity); }

    const BoreholeDocument &m_design;
    // Switches captions and dimension rows from boreholes to energy piles.
    const bool m_piles;
};

}

// These names must match the rows of patternTable(). concise() and residential() remove them.
static const QStringList gridFileRows{"ExternalGridFileMode", "ExternalGridFileName"};
// These names must match rows of pileTable(). boreholeOrPileRows() copies these rows to the piping
// table, and detailed() removes them there again, because it prints the whole pile table. PileSize
// and PileInsulationDepth aren't in the list, so they appear only in the whole table.
static const QStringList pileHoleRows{"PileExternalDiameter", "PileWallThickness", "PileCementConductivity",
                                      "PileGroutConductivity"};

// Divides the rows of a table between two tables side by side. Only the first one has the title.
static Tables inTwoHalves(const Table &table)
{
    // Rounds up, so that an odd row goes to the left: 7 rows become 4 and 3. With a single row the
    // right half is empty. Both halves start as full copies to keep everything but the rows.
    // `middle` points into the rows of `table`, which must stay unchanged until both halves are
    // filled.
    const auto middle = table.rows.begin() + (std::ssize(table.rows) + 1) / 2;
    Table left = table, right = untitled(table);
    left.rows.assign(table.rows.begin(), middle);
    right.rows.assign(middle, table.rows.end());
    return {left, right};
}

Table BoreholeReports::resultsTable(const QStringList &capacityAndLoadRows) const
{
    // The inner lists group the rows of resultRows() by name. residential() later removes
    // SoilTempChange and EnergyUsage by the same names.
    return results(
        resultRows(m_design, units),
        {{"TotalLength", "BoreholeNumber", "BoreholeLength"},
         {"SoilTempChange"},
         {"UnitInlet", "UnitOutlet"},
         capacityAndLoadRows + QStringList{"PeakDemand", "PumpCOP", "SystemCOP", "EnergyUsage", "FlowRate"}});
}

// Adds the chapter with the table of results. The first heading of this table names the design method, such as
// "Design Day".
void BoreholeReports::addResults(Report &report, Table table) const
{
    // The table is passed by value, so this changes only the report's copy. It needs at least one
    // heading row with at least one cell. The list of time modes is indexed with the enum value
    // and must keep the order of TimeMode.
    Row &heads = table.heads.front();
    heads.name = "DesignMethod";
    heads.cells.front().text =
        withColon(Text::DesignMethod) + "  " + GetResString(textList::timeModes.at(size_t(m_design.timeModeValue)));
    beginResults(report);
    report.add(std::move(table));
}

// Returns rows with the borehole's diameter and grout. If the design has energy piles, returns rows with their
// dimensions and materials.
std::vector<Row> BoreholeReports::boreholeOrPileRows() const
{
    // Only the rows are returned, without the title of the pile table, because they become part of
    // the piping table.
    if (m_piles)
        return only(pileTable(), pileHoleRows).rows;
    return {value("BoreholeDiameter", Text::BoreholeDiameterCaption, m_design.typedBoreholeDiameter,
                  quantity::diameter),
            value("GroutThermalConductivity", Text::GroutThermalConductivity, m_design.groutConductivity,
                  quantity::conductivity)};
}

Table BoreholeReports::pipingTable(PipeTypePlace pipeTypePlace) const
{
    // The base class supplies the pipe's own rows, and the order of the append calls is the order
    // in print. The caller chooses where the pipe type stands.
    Table table = pipe(m_design, pipeTypePlace);
    append(table, {valueRow("Configuration", Text::UTubeConfiguration, uTubeNames().value(m_design.uTubeConfiguration)),
                   valueRow("RadialPlacement", Text::RadialPipePlacement,
                            GetResString(textList::pipePlacements.at(m_design.pipePlacement)))});
    append(table, boreholeOrPileRows());
    append(table, {value("BoreholeThermalResistance", Text::BoreholeThermalResistance, m_design.boreholeResistance,
                         quantity::resistance)});
    return table;
}

// Returns the table with the arrangement of the boreholes. If a grid file gives their places, the text `gridFileText`
// replaces the numbers of rows and the separation.
Table BoreholeReports::patternTable(Text gridFileText) const
{
    // The grid file replaces two values, the arrangement and the separation. For example, rows of
    // 3 and 4 are printed as "3 x 4" without a file, but as the given text with one. The number of
    // boreholes is printed in both cases.
    const bool hasGridFile = m_design.useExternalGridFile;
    const auto unlessInGridFile = [&](const QString &text) {
        return hasGridFile ? GetResString(gridFileText) : text;
    };
    const auto [across, down] = m_design.patternRows;
    return form(
        Text::Pattern,
        {valueRow("Arrangement", Text::VerticalGridArrangement,
                  unlessInGridFile(QString("%1 x %2").arg(across).arg(down))),
         value("TotalBoreholeNumber", m_piles ? Text::EnergyPileNumber : Text::BoreholeNumber,
               m_design.numberOfBoreholes, quantity::count),
         valueRow("BoreholeSeparation", m_piles ? Text::EnergyPileSeparation : Text::BoreholeSeparation,
                  unlessInGridFile(withUnit(m_design.boreSeparation, quantity::length))),
         valueRow("BoresPerCircuit", m_piles ? Text::EnergyPilesPerParallelCircuit : Text::BoresPerParallelCircuit,
                  QString::number(m_design.boresPerCircuit)),
         onOrOff("FixedLengthMode", Text::FixedLengthMode, m_design.fixedLengthMode),
         valueRow("ExternalGridFileMode", Text::GridFile, GetResString(hasGridFile ? Text::Imported : Text::None)),
         valueRow("ExternalGridFileName", Text::FileMenu, hasGridFile ? gridFileTitle(m_design) : QString())});
}

// Returns the table with the prediction time, the radiation limit and the long-term temperatures of the ground.
// Simulations don't calculate these temperatures. After a simulation the table contains "N/A" instead.
Table BoreholeReports::timeAndLongTermTemps() const
{
    // Every mode except Design Day counts as a simulation, for which both sides are marked as
    // missing. For Design Day, MissingResults decides, which also takes the fixed length mode into
    // account.
    const bool simulated = m_design.timeModeValue != TimeMode::DesignDay;
    const Sides<bool> missing = simulated
                                    ? Sides<bool>{true, true}
                                    : MissingResults(m_design.results, m_design.fixedLengthMode).groundChange;
    Table table = timeAndSoilTemperatures(m_design.groundTemperature, m_design.results.temperaturePenalty, missing);
    std::vector<Row> belowTime;
    // This heading appears only for Design Day without the g-function. It gets a name so that
    // residential() can select it with only().
    if (!simulated && !m_design.useGFunction) {
        belowTime.push_back(headingAcross(2, Text::WithoutGFunction));
        belowTime.back().name = "LineSources";
    }
    belowTime.push_back(value("RadiationLimit", "Radiation Limit", m_design.radiationLimit, quantity::length));
    // Inserts the new rows below the first one, so the table must have at least one row. For
    // Design Day without the g-function the order is: first row, heading, radiation limit,
    // remaining rows.
    table.rows.insert(table.rows.begin() + 1, belowTime.begin(), belowTime.end());
    return table;
}

Table BoreholeReports::pileTable() const
{
    const Quantity &conductivity = quantity::conductivity;
    // The pair holds the external diameter first, then the wall thickness.
    const auto [diameter, wall] = m_design.pileDimension;
    return form(Text::EnergyPileParameters,
                {valueRow("PileSize", Text::PileDiameterAndWall, pileSizeNames().value(m_design.pileSizeIndex)),
                 value("PileExternalDiameter", Text::ExternalDiameter, diameter, quantity::diameter),
                 value("PileWallThickness", Text::PileWallThickness, wall, quantity::diameter),
                 value("PileCementConductivity", Text::CementConductivity, m_design.cementConductivity, conductivity),
                 value("PileGroutConductivity", Text::GroutConductivity, m_design.pileGroutConductivity, conductivity),
                 value("PileInsulationDepth", Text::DepthOfInsulation, m_design.insulationDepth, quantity::length)});
}

// The piping table comes from the caller, because detailed() leaves out the pile rows and the
// forms with loads keep them.
void BoreholeReports::addInputs(Report &report, const Table &pipingTable) const
{
    beginInputs(report);
    report.add(Tables{fluid(), soil(m_design)});
    report.add(inTwoHalves(pipingTable));
    continueInputs(report);
    report.add(Tables{patternTable(Text::SeeGridFile), timeAndLongTermTemps()});
    report.add(Tables{heatPumps(), towerAndBoiler()});
    report.add(Tables{extraPower(), loadsFile()});
}

Report BoreholeReports::concise() const
{
    // The inputs must stay the last chapter of this form, because the small type at the end is
    // applied to the last chapter.
    Report report = beginShortReport("rptBHShort");
    addResults(report, resultsTable({"PeakLoad", "TotalCapacity"}));
    beginInputs(report);
    report.add(Tables{fluid(), soil(m_design)});
    report.add(inTwoHalves(pipingTable(PipeTypePlace::BesideFlowType)));
    // The number of boreholes is dropped here, as the results table already has a BoreholeNumber
    // row.
    const Table rows = without(patternTable(Text::File), gridFileRows + QStringList{"TotalBoreholeNumber"});
    // Three tables share this line, and the pattern gets the largest share: 12 against 10 and 10.
    report.add(Tables{withShareOfWidth(rows, 12), withShareOfWidth(timeAndLongTermTemps(), 10),
                      withShareOfWidth(extraPower(), 10)});
    report.add(Tables{heatPumps(), towerAndBoiler()});
    // This form must fit on one page. If long names need additional lines, the inputs are printed in small type.
    if (Pages(report).count() > 1)
        setLastChapterInSmallType(report);
    return report;
}

Report BoreholeReports::detailed() const
{
    Report report = beginReportWithProjectInfo("rptBH");
    report.bottomMargin = narrowBottomMargin;
    addResults(report, resultsTable());
    // The pile rows are taken out of the piping table because the complete pile table follows
    // below. Without piles there are no such rows to remove.
    addInputs(report, without(pipingTable(PipeTypePlace::BesideSize), pileHoleRows));
    if (m_piles)
        report.add(arrangedForFullWidth(pileTable()));
    endWithComments(report);
    return report;
}

Report BoreholeReports::reportUpToMonthlyLoads(const QString &name) const
{
    // Points to the first zone of the design, or is null if the loads aren't linked or there are
    // no zones. The check for an empty list must come before front(), which is undefined for an
    // empty list. Both load tables below get the same zone.
    const Zone *zone = linkedLoads && !m_design.ZoneList.empty() ? &m_design.ZoneList.front() : nullptr;
    Report report = beginReportWithProjectInfo(name);
    addResults(report, resultsTable());
    addInputs(report, pipingTable(PipeTypePlace::BesideFlowType));
    report.add(designDayLoadsAndFullLoadHours(zone, units));
    // This text promises the monthly loads on the next page, so the page break and the monthly
    // table must follow it directly.
    const QString overleaf = GetResString(Text::MonthlyLoadsOnNextPage);
    report.add(Paragraph{.text = overleaf, .look = Look::Muted, .align = Qt::AlignHCenter});
    report.add(PageBreak{});
    report.add(monthlyLoads(zone, units));
    return report;
}

Report BoreholeReports::withLoads() const
{
    Report report = reportUpToMonthlyLoads("rptBHLoads");
    // Unlike the tables for a zone, this one takes the whole design, or null if the loads aren't
    // linked.
    report.add(hourlyLoadsFileTable(linkedLoads ? &m_design : nullptr));
    endWithComments(report);
    return report;
}

Report BoreholeReports::withLoadsAndTemperatures() const
{
    Report report = reportUpToMonthlyLoads("rptBHLoadsTemps");
    // Takes the place of the hourly loads file table in withLoads(). The extremes, the legend and
    // the time steps come in the same order as in temperatures().
    report.add(inletTemperatureExtremes(m_design.results, units));
    report.add(timeStepLegend());
    report.add(timeSteps(m_design.results, units));
    endWithComments(report);
    return report;
}

Report BoreholeReports::temperatures() const
{
    Report report = beginReportWithProjectInfo("rptBHTemp");
    // This form has no results chapter, so it adds the note itself, ahead of the temperatures.
    addNoteIfResultsOutOfDate(report);
    report.add(inletTemperatureExtremes(m_design.results, units));
    report.add(timeStepLegend());
    report.add(timeSteps(m_design.results, units));
    return report;
}

Report BoreholeReports::temperaturesOnly() const
{
    // Begins without the project information and also omits the extremes and the legend, which
    // leaves the note and the time steps.
    Report report = beginBareReport("rptBHTemp2");
    addNoteIfResultsOutOfDate(report);
    report.add(timeSteps(m_design.results, units));
    return report;
}

Report BoreholeReports::residential() const
{
    Report report = beginReportWithProjectInfo("rptBHResidential");
    addResults(report, without(resultsTable(), {"SoilTempChange", "EnergyUsage"}));
    beginInputs(report);
    report.add(Tables{without(fluid(), {"SpecificHeat", "Density"}), soilTypeInsteadOfProperties(m_design)});
    // Of the time table, this keeps the prediction time and the radiation limit, plus the heading
    // LineSources where it exists. The long-term temperatures are left out.
    report.add(Tables{without(pipingTable(PipeTypePlace::BesideFlowType), {"PipeResistance"}),
                      only(timeAndLongTermTemps(), {"Time", "LineSources", "RadiationLimit"})});
    report.add(Tables{without(patternTable(Text::SeeGridFile), gridFileRows), residentialHeatPumps()});
    report.add(Tables{extraPowerInUse(), loadsFileAndRunningTimes()});
    // One side other than zero is enough to print the table: 0 and 30 print it, 0 and 0 don't.
    if (m_design.hybridPercent != Sides<double>{})
        report.add(arrangedForFullWidth(towerAndBoiler()));
    // Must come before endWithComments(), while the inputs are still the last chapter. Unlike in
    // concise(), the small type doesn't depend on the number of pages.
    setLastChapterInSmallType(report);
    endWithComments(report);
    return report;
}

Report projectReport(const BoreholeDocument &design, ProjectForm form, const PrintContext &context)
{
    const BoreholeReports reports(design, context);
    // Concise leaves the switch and is handled by the last return, which also catches a value
    // outside the enum.
    switch (form) {
    case ProjectForm::Detailed: return reports.detailed();
    case ProjectForm::WithLoads: return reports.withLoads();
    case ProjectForm::WithLoadsAndTemperatures: return reports.withLoadsAndTemperatures();
    case ProjectForm::Temperatures: return reports.temperatures();
    case ProjectForm::TemperaturesOnly: return reports.temperaturesOnly();
    case ProjectForm::Residential: return reports.residential();
    case ProjectForm::Concise: break;
    }
    return reports.concise();
}
