/*
 * Composes the three forms of the project report for a surface-water design. projectReport() makes
 * one object for a design and a form; concise(), detailed() and residential() then each build a
 * report from the top down: results first, then inputs. The small table methods only read the
 * design and return a table, so the order on paper is decided by the calls that add them. Tables
 * that differ for homes ask isResidentialForm(), while the other differences lie in the three form
 * methods.
 */
#include "DesignBlocks.h"
#include "ProjectReports.h"

#include "core/base/TextLists.h"
#include "core/design/ChoiceNames.h"
#include "core/design/DesignQuantities.h"
#include "core/design/surfacewater/HeaderSoil.h"
#include "core/design/surfacewater/SurfaceWaterRows.h"

using namespace report;
using modResource::GetResString;

namespace {

// Keeps a reference to the design, which must outlive the object. The inheritance is private, so
// callers see only the three forms and not the building blocks.
class SurfaceWaterReports : DesignBlocks
{
public:
    // The base class is initialised first, so its units are ready when resultRows() needs them.
    // The result rows are made once here, and the tables of results pick from them by name.
    SurfaceWaterReports(const SurfaceWaterDocument &design, const PrintContext &context, ProjectForm form)
        : DesignBlocks(design, context, Text::SurfaceWaterDesignProject), m_design(design), m_form(form),
          m_results(resultRows(design, units))
    {
    }

    Report concise() const;
    Report detailed() const;
    Report residential() const;

private:
    bool isResidentialForm() const { return m_form == ProjectForm::Residential; }
    void addResults(Report &report) const;
    void addRemainingInputs(Report &report) const;

    Table fluidAndMinimumFlow() const;
    Table soilAroundHeaders() const;
    Table circuitPiping() const;
    Table headers() const;
    Table water() const;
    Table waterTemperatures() const;
    Table extraPowerAndLoadsFile() const;
    QStringList temperatures(double first, double second) const;

    const SurfaceWaterDocument &m_design;
    const ProjectForm m_form;
    const std::vector<ResultRow> m_results;
};

}

// The names of results, as DesignBlocks::results() expects them. A blank before a name indents the row.
static const QStringList lengthRows{"TotalLength", "LoopLength", "LoopNumber", "MaxParallelLoopNumber"};
static const QStringList temperatureRows{"ApproachTemp", "UnitInlet", "UnitOutlet"};
// Loads and efficiencies are separate lists because concise() puts them into different halves,
// whereas addResults() joins them into one group.
static const QStringList loadRows{"TotalCapacity", "PeakLoad", "PeakDemand"}, efficiencyRows{"PumpCOP", "SystemCOP"};
static const QStringList lossRows{"TotalLoss", " HeaderLoss", " LoopLoss"};
// The blanks show the flow rates of the headers and the circuit as parts below the first one.
static const QStringList flowRows{"FlowRate", " PrimaryHeaderFlowRate", " BranchHeaderFlowRate", " CircuitFlowRate"};

// Used by the two longer forms, which show all results in one table of five groups. A result added
// to one of the lists above appears here and in concise().
void SurfaceWaterReports::addResults(Report &report) const
{
    beginResults(report);
    report.add(results(m_results, {lengthRows, temperatureRows, loadRows + efficiencyRows, lossRows, flowRows}));
}

// The order of the two values is the caller's choice and must match the column heads:
// soilAroundHeaders() passes winter first, waterTemperatures() passes summer first.
QStringList SurfaceWaterReports::temperatures(double first, double second) const
{
    return {withUnit(first, quantity::temperature), withUnit(second, quantity::temperature)};
}

Table SurfaceWaterReports::fluidAndMinimumFlow() const
{
    // The side selects both the caption and the value, so the two can't come from different sides.
    const auto least = [this](const char *name, int side) {
        return subRow(name, textList::sides[side], {withUnit(m_design.minflowRate[side], quantity::leastCircuitFlow)});
    };
    // The flow rows are appended to the general fluid table, so residential() can still remove
    // rows of that table by their names.
    Table table = fluid();
    append(table, {headingAcross(2, withColon(Text::MinimumCircuitFlowRate)),
                   least("MinimumFlowCooling", cooling),
                   least("MinimumFlowHeating", heating)});
    return table;
}

Table SurfaceWaterReports::soilAroundHeaders() const
{
    // The result is indexed by cooling and heating. Cooling stands for summer and heating for
    // winter, which is why heating comes first in the row below.
    const Sides<double> corrected = correctedGroundTemperature(m_design);
    std::vector<Row> seasons = seasonRows(m_design.airTemperatureSwing, m_design.extremeTemperatureDay);
    // The columns of these rows are winter and summer.
    seasons.push_back(valuesRow("CorrectedTemp", Text::CorrectedTemperature,
                                temperatures(corrected[heating], corrected[cooling])));
    const Table soil = form(
        Text::Soil,
        {value("GroundTemp", Text::GroundTemperature, m_design.groundTemperature, quantity::temperature),
         value("DepthOfHeader", Text::DepthOfHeaderInSoil, m_design.headerDepth, quantity::headerDepth),
         valueRow("SoilType", Text::SoilType, headerSoilNames().value(m_design.soilType))});
    // The season rows are joined on at the end, because they have two value columns and the soil
    // rows above them have one.
    return withSeasonRows(soil, seasons);
}

Table SurfaceWaterReports::circuitPiping() const
{
    const auto loss = [this](const char *name, int side) {
        return subRow(name, textList::sides[side], {withUnit(m_design.loopHeadLoss[side], quantity::circuitHeadLoss)});
    };
    // The reference length differs between the unit systems, so the whole heading is chosen by
    // units and not only the unit behind the values.
    const QString perLength =
        textFor(units, Text::CircuitHeadLossPerLengthMetric, Text::CircuitHeadLossPerLengthEnglish);
    const Table table =
        form(Text::Piping,
             {valueRow("CircuitPipeSize", Text::CircuitPipeSizeCaption, pipeSizeName(m_design.loopPipeSize)),
              valueRow("CircuitStyle", Text::CircuitStyle, circuitStyleNames().value(m_design.loopStyle)),
              value("EqvLength", Text::ExtraEquivalentLengthPerCircuit, m_design.extraEqvLength, quantity::length),
              headingAcross(2, withColon(perLength)),
              loss("CircuitLossCooling", cooling),
              loss("CircuitLossHeating", heating)});
    // The title Piping belongs to the circuit and the headers together; this head names the
    // circuit's part, as headers() does for its own part.
    return withHeads(table, {ruled(headingAcross(2, Text::CircuitParameters, Look::Strong))});
}

// Returns the table with a column for the primary header and one for the branch headers. A Residential report leaves
// out the branch headers if the design has none.
Table SurfaceWaterReports::headers() const
{
    // Only the combination of the Residential form and no branches gives one column. The other
    // forms keep both columns even without branches.
    const int levels = isResidentialForm() && !m_design.hasBranches() ? 1 : 2;
    // Begins with the caption cell alone. The loop adds one cell for each level, so the heads get
    // as many cells as the rows below.
    Row heads = textRow({}, Text::HeaderParameters);
    heads.cells.front().look = Look::Strong;
    // The design is stored by header, but the table is written by row. Each list therefore
    // collects one row's values, and each pass of the loop adds one value to every list. A new row
    // needs its own list, filled in the same loop, or its cells won't match the columns.
    QStringList lines, pipeSizes, inWaterLengths, inSoilLengths;
    Sides<QStringList> losses;
    for (int level = 0; level < levels; ++level) {
        const HeaderInputs &header = m_design.headers[level];
        heads.cells.push_back({GetResString(textList::headerLevels[level]), Look::Muted});
        lines.append(quantity::count.text(header.headerLines, units));
        pipeSizes.append(pipeSizeName(header.headerPipeSize));
        inWaterLengths.append(withUnit(header.headerLength[inWater], quantity::length));
        inSoilLengths.append(withUnit(header.headerLength[inSoil], quantity::length));
        for (const int side : {cooling, heating})
            losses[side].append(withUnit(header.headerHeadLoss[side], quantity::headerHeadLoss));
    }
    const QString lossPerLength = textFor(units, Text::HeadLossPerLengthMetric, Text::HeadLossPerLengthEnglish);
    // The caption column counts too, so headings span 3 columns, or 2 without branches. A fixed
    // number would be wrong for one of the two cases.
    const int columns = 1 + levels;
    Table table = form({}, {valuesRow("NumberOfHeaders", Text::NumberOfLines, lines),
                            valuesRow("HeaderPipeSize", Text::PipeSizeCaption, pipeSizes),
                            headingAcross(columns, withColon(Text::HeaderLength)),
                            subRow("InWater", Text::InWater, inWaterLengths),
                            subRow("InSoil", Text::InSoil, inSoilLengths),
                            headingAcross(columns, withColon(lossPerLength)),
                            subRow("HeaderLossCooling", Text::Cooling, losses[cooling]),
                            subRow("HeaderLossHeating", Text::Heating, losses[heating])});
    table.columns.front().share = 3; // the captions are short and leave more room for the values
    return withHeads(table, {ruled(heads)});
}

Table SurfaceWaterReports::water() const
{
    const QString type = GetResString(textList::waterTypes.at(size_t(m_design.surfaceWaterType)));
    return form(Text::SurfaceWaterProperties,
                {valueRow("SurfaceWaterType", Text::SurfaceWaterType, type),
                 value("SurfaceArea", Text::SurfaceArea, m_design.surfaceArea, quantity::waterArea),
                 value("CircuitPipeDepth", Text::CircuitPipeDepth, m_design.loopPipeDepth, quantity::length)});
}

Table SurfaceWaterReports::waterTemperatures() const
{
    // These are references into the design, indexed by side. Summer takes the cooling value and
    // winter the heating value, in the order of the heads.
    const Sides<double> &circuit = m_design.loopWaterTemperature;
    const Sides<double> &header = m_design.headers[primaryHeader].headerWaterTemperature;
    Table table = form({}, {headingAcross(3, withColon(Text::TemperatureAtAveragePipeDepth)),
                            sideHeads(Text::Summer, Text::Winter),
                            subRow("CircuitWater", Text::Circuit, temperatures(circuit[cooling], circuit[heating])),
                            subRow("HeaderWater", Text::Header, temperatures(header[cooling], header[heating]))});
    // The row for branches depends on the design alone, in each form. This differs from headers(),
    // where the longer forms show a branch column regardless.
    if (m_design.hasBranches()) {
        const Sides<double> &water = m_design.headers[branchHeader].headerWaterTemperature;
        append(table, {subRow("BranchWater", Text::Branches, temperatures(water[cooling], water[heating]))});
    }
    return table;
}

// Returns the table with the additional power, which also has the title and the name of the loads file at its end.
Table SurfaceWaterReports::extraPowerAndLoadsFile() const
{
    // The title and the file name span both columns, caption and value, since a file name has no
    // caption of its own.
    Row title = afterGap(headingAcross(2, Text::LoadsFile, Look::Strong));
    title.tint = true;
    Row file = headingAcross(2, loadsFileName());
    // The row is built as a heading, which gets no name here, so the name is set afterwards.
    file.name = "LoadsFile";

    // Surface-water designs have no cooling tower.
    Table table =
        isResidentialForm() ? extraPowerInUse() : without(extraPower(), {"CoolingTowerPump", "CoolingTowerFan"});
    append(table, {title, file});
    return table;
}

// Adds the inputs that follow the fluid and the soil, from the piping to the loads file.
void SurfaceWaterReports::addRemainingInputs(Report &report) const
{
    // The headers get the larger share because they can have three columns, against two for the
    // piping.
    report.add(Tables{withShareOfWidth(circuitPiping(), 4), withShareOfWidth(headers(), 5)});
    report.add(Tables{water(), waterTemperatures()});
    // Both tables have a variant for homes, the second one chosen inside extraPowerAndLoadsFile().
    report.add(Tables{isResidentialForm() ? residentialHeatPumps() : heatPumps(), extraPowerAndLoadsFile()});
}

Report SurfaceWaterReports::concise() const
{
    // AmongInputs agrees with addRemainingInputs(), which puts the name of the loads file into the
    // last table of the inputs.
    Report report = beginShortReport("rptSWShort", LoadsFilePlace::AmongInputs);
    report.footerLogo = {};                           // only the longer forms have a logo at the foot of each page
    report.pageNumbers = PageNumbers::IfSeveralPages; // long texts may need a second page
    beginResults(report);
    // The first group of a table has a coloured background, which emphasises the lengths here. The second half has no
    // lengths, so its first group is empty.
    Tables halves{results(m_results, {lengthRows, temperatureRows, loadRows}),
                  results(m_results, {{}, lossRows + flowRows, efficiencyRows})};
    // The halves are changed by reference and must be finished before they are added to the
    // report.
    for (Table &half : halves) {
        half.small = true;
        half.columns.front().share = 11; // a little more than usual, because the captions are long
    }
    report.add(halves);
    beginInputs(report);
    report.add(Tables{fluidAndMinimumFlow(), soilAroundHeaders()});
    addRemainingInputs(report);
    // The last chapter is the one begun by beginInputs(), so this call comes after all its tables.
    setLastChapterInSmallType(report); // so that this form normally fits on one page
    return report;
}

Report SurfaceWaterReports::detailed() const
{
    Report report = beginReportWithProjectInfo("rptSW");
    addResults(report);
    beginInputs(report);
    report.add(Tables{fluidAndMinimumFlow(), soilAroundHeaders()});
    // Divides the inputs: fluid and soil stand before this call, and piping, water, heat pumps and
    // power after it. The comments of the project come last, when all tables are in place.
    continueInputs(report);
    addRemainingInputs(report);
    endWithComments(report);
    return report;
}

// Follows the steps of detailed() and removes only two rows of the fluid table itself. The other
// tables adapt through m_form, so the object must have been made with ProjectForm::Residential, or
// the report would mix both forms.
Report SurfaceWaterReports::residential() const
{
    Report report = beginReportWithProjectInfo("rptSWResidential");
    addResults(report);
    beginInputs(report);
    report.add(Tables{without(fluidAndMinimumFlow(), {"SpecificHeat", "Density"}), soilAroundHeaders()});
    continueInputs(report);
    addRemainingInputs(report);
    endWithComments(report);
    return report;
}

Report projectReport(const SurfaceWaterDocument &design, ProjectForm form, const PrintContext &context)
{
    // The form is passed twice: to the object, whose tables depend on it, and to the function that
    // receives the object. Both must be the same. The object is a temporary that lives until the
    // report is returned, so its reference to the design stays valid.
    return reportInCommonForm(SurfaceWaterReports(design, context, form), form);
}
