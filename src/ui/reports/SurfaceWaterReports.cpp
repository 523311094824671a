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

class SurfaceWaterReports : DesignBlocks
{
public:
    SurfaceWaterReports(const SurfaceWaterDocument &design, const PrintContext &context, bool residential)
        : DesignBlocks(design, context, Text::SurfaceWaterDesignProject), m_design(design), m_residential(residential),
          m_results(resultRows(design, units))
    {
    }

    Report concise() const;
    Report detailed() const;
    Report residential() const;

private:
    void addResults(Report &report) const;
    void addPipingAndWater(Report &report) const;

    Table fluidAndMinimumFlow() const;
    Table soilAroundHeaders() const;
    Table circuitPiping() const;
    Table headers() const;
    Table water() const;
    Table waterTemperatures() const;
    Table extraPowerAndLoadsFile() const;
    QStringList temperatures(double first, double second) const;

    const SurfaceWaterDocument &m_design;
    const bool m_residential;
    const std::vector<ResultRow> m_results;
};

}

static const QStringList lengthRows{"TotalLength", "LoopLength", "LoopNumber", "MaxParallelLoopNumber"};
static const QStringList temperatureRows{"ApproachTemp", "UnitInlet", "UnitOutlet"};
static const QStringList loadRows{"TotalCapacity", "PeakLoad", "PeakDemand"}, efficiencyRows{"PumpCOP", "SystemCOP"};
static const QStringList lossRows{"TotalLoss", " HeaderLoss", " LoopLoss"};
static const QStringList flowRows{"FlowRate", " PrimaryHeaderFlowRate", " BranchHeaderFlowRate", " CircuitFlowRate"};

void SurfaceWaterReports::addResults(Report &report) const
{
    beginResults(report);
    report.add(results(m_results, {lengthRows, temperatureRows, loadRows + efficiencyRows, lossRows, flowRows}));
}

QStringList SurfaceWaterReports::temperatures(double first, double second) const
{
    return {withUnit(first, quantity::temperature), withUnit(second, quantity::temperature)};
}

Table SurfaceWaterReports::fluidAndMinimumFlow() const
{
    const auto least = [this](const char *name, int side) {
        return subRow(name, textList::sides[side], {withUnit(m_design.minflowRate[side], quantity::leastCircuitFlow)});
    };
    Table table = fluid();
    append(table, {lineRow({}, withColon(Text::MinimumCircuitFlowRate), 2),
                   least("MinimumFlowCooling", cooling),
                   least("MinimumFlowHeating", heating)});
    return table;
}

Table SurfaceWaterReports::soilAroundHeaders() const
{
    const Sides<double> corrected = correctedGroundTemperature(m_design);
    std::vector<Row> seasons = seasonRows(m_design.airTemperatureSwing, m_design.extremeTemperatureDay);
    seasons.push_back(valuesRow("CorrectedTemp", Text::CorrectedTemperature,
                                temperatures(corrected[heating], corrected[cooling])));
    const Table soil = form(
        Text::Soil,
        {value("GroundTemp", Text::GroundTemperature, m_design.groundTemperature, quantity::temperature),
         value("DepthOfHeader", Text::DepthOfHeaderInSoil, m_design.headerDepth, quantity::headerDepth),
         valueRow("SoilType", Text::SoilType, headerSoilNames().value(m_design.soilType))});
    return withSeasonRows(soil, seasons);
}

Table SurfaceWaterReports::circuitPiping() const
{
    const auto loss = [this](const char *name, int side) {
        return subRow(name, textList::sides[side], {withUnit(m_design.loopHeadLoss[side], quantity::circuitHeadLoss)});
    };
    const QString perLength =
        textFor(units, Text::CircuitHeadLossPerLengthMetric, Text::CircuitHeadLossPerLengthEnglish);
    return form(Text::Piping,
                {valueRow("CircuitPipeSize", Text::CircuitPipeSizeCaption, pipeSizeName(m_design.loopPipeSize)),
                 valueRow("CircuitStyle", Text::CircuitStyle, circuitStyleNames().value(m_design.loopStyle)),
                 value("EqvLength", Text::ExtraEquivalentLengthPerCircuit, m_design.extraEqvLength, quantity::length),
                 lineRow({}, withColon(perLength), 2),
                 loss("CircuitLossCooling", cooling),
                 loss("CircuitLossHeating", heating)},
                {ruled(lineRow({}, Text::CircuitParameters, 2, Look::Strong))});
}

Table SurfaceWaterReports::headers() const
{
    const int levels = m_residential && !m_design.hasBranches() ? 1 : 2;
    const auto each = [&](const std::function<QString(const HeaderInputs &)> &text) {
        return QStringList{text(m_design.headers[primaryHeader]), text(m_design.headers[branchHeader])}.first(levels);
    };
    const auto length = [&](HeaderPart where) {
        return each([&](const HeaderInputs &header) { return withUnit(header.headerLength[where], quantity::length); });
    };
    const auto loss = [&](int side) {
        return each([&](const HeaderInputs &header) {
            return withUnit(header.headerHeadLoss[side], quantity::headerHeadLoss);
        });
    };
    const auto lines = [this](const HeaderInputs &header) { return quantity::count.text(header.headerLines, units); };
    const auto size = [](const auto &header) { return pipeSizeName(header.headerPipeSize); };
    const QString perLength = textFor(units, Text::HeadLossPerLengthMetric, Text::HeadLossPerLengthEnglish);

    Row heads = ruled(lineRow({}, Text::HeaderParameters, 1, Look::Strong));
    for (int level = 0; level < levels; ++level)
        heads.cells.push_back({GetResString(textList::headerLevels[level]), Look::Muted});
    Table table = form({}, {valuesRow("NumberOfHeaders", Text::NumberOfLines, each(lines)),
                            valuesRow("HeaderPipeSize", Text::PipeSizeCaption, each(size)),
                            lineRow({}, withColon(Text::HeaderLength), 1 + levels),
                            subRow("InWater", Text::InWater, length(inWater)),
                            subRow("InSoil", Text::InSoil, length(inSoil)),
                            lineRow({}, withColon(perLength), 1 + levels),
                            subRow("HeaderLossCooling", Text::Cooling, loss(cooling)),
                            subRow("HeaderLossHeating", Text::Heating, loss(heating))},
                       {heads});
    table.columns.front().share = 3;
    return table;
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
    const Sides<double> &circuit = m_design.loopWaterTemperature;
    const Sides<double> &header = m_design.headers[primaryHeader].headerWaterTemperature;
    Table table = form({}, {lineRow({}, withColon(Text::TemperatureAtAveragePipeDepth), 3),
                            sideHeads(Text::Summer, Text::Winter),
                            subRow("CircuitWater", Text::Circuit, temperatures(circuit[cooling], circuit[heating])),
                            subRow("HeaderWater", Text::Header, temperatures(header[cooling], header[heating]))});
    if (m_design.hasBranches()) {
        const Sides<double> &water = m_design.headers[branchHeader].headerWaterTemperature;
        append(table, {subRow("BranchWater", Text::Branches, temperatures(water[cooling], water[heating]))});
    }
    return table;
}

Table SurfaceWaterReports::extraPowerAndLoadsFile() const
{
    Table table = m_residential ? extraPowerInUse() : without(extraPower(), {"CoolingTowerPump", "CoolingTowerFan"});
    Row file = loadsFile().rows.front();
    file.cells.front().span = 2;
    Row title = afterGap(lineRow({}, loadsFile().title, 2, Look::Strong));
    title.tint = true;
    append(table, {title, file});
    return table;
}

void SurfaceWaterReports::addPipingAndWater(Report &report) const
{
    report.add(Tables{withShare(circuitPiping(), 4), withShare(headers(), 5)});
    report.add(Tables{water(), waterTemperatures()});
    report.add(Tables{defaultOrZoneHeatPumps(m_residential), extraPowerAndLoadsFile()});
}

Report SurfaceWaterReports::concise() const
{
    Report report = beginShortReport("rptSWShort", false);
    report.width = 8970;
    report.footerLogo = {};
    report.pageNumbers = PageNumbers::OfSeveral;
    beginResults(report);
    Tables halves{results(m_results, {lengthRows, temperatureRows, loadRows}),
                  results(m_results, {{}, lossRows + flowRows, efficiencyRows})};
    for (Table &half : halves) {
        half.small = true;
        half.columns.front().share = 11;
    }
    report.add(halves);
    beginInputs(report);
    report.add(Tables{fluidAndMinimumFlow(), soilAroundHeaders()});
    addPipingAndWater(report);
    setLastChapterInSmallType(report);
    return report;
}

Report SurfaceWaterReports::detailed() const
{
    Report report = beginReportWithProjectInfo("rptSW");
    addResults(report);
    beginInputs(report);
    report.add(Tables{fluidAndMinimumFlow(), soilAroundHeaders()});
    continueInputs(report);
    addPipingAndWater(report);
    endWithComments(report);
    return report;
}

Report SurfaceWaterReports::residential() const
{
    Report report = beginReportWithProjectInfo("rptSWResidential");
    report.width = 8985;
    addResults(report);
    beginInputs(report);
    report.add(Tables{without(fluidAndMinimumFlow(), {"SpecificHeat", "Density"}), soilAroundHeaders()});
    continueInputs(report);
    addPipingAndWater(report);
    endWithComments(report);
    return report;
}

Report projectReport(const SurfaceWaterDocument &design, ProjectForm form, const PrintContext &context)
{
    const SurfaceWaterReports reports(design, context, form == ProjectForm::Residential);
    if (form == ProjectForm::Residential)
        return reports.residential();
    return form == ProjectForm::Concise ? reports.concise() : reports.detailed();
}
