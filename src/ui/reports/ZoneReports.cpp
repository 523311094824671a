#include "ZoneReports.h"

#include "LoadsBlocks.h"
#include "ZoneFigures.h"

#include "core/base/TextLists.h"
#include "core/loads/LoadsQuantities.h"

using namespace report;
using modResource::GetResString;

namespace {

// One of the first columns of a table, before the columns with numbers. Each zone has two lines, for cooling and for
// heating, and `cells` returns the texts for both lines.
struct LeadingColumn {
    Text head;
    Column column;
    std::function<Sides<Cell>(const Zone &)> cells;
};

class ZoneReports
{
public:
    ZoneReports(const LoadsDocument &loads, bool withMonths, const PrintContext &context)
        : m_loads(loads), m_withMonths(withMonths), m_units(context.units), m_logo(context.logo)
    {
    }

    Report concise() const;
    Report detailed() const;
    Report equipment() const;
    Report loads() const;
    Report names() const;

private:
    Report begin(const QString &name, const Words &kind, bool kindInTitle) const;
    std::vector<Row> inletTemperatureRows(const std::array<int, 3> &columnSpans = {1, 1, 1}) const;
    Table tableWithTwoLinesPerZone(const std::vector<LeadingColumn> &leadingColumns,
                                   const std::vector<ZoneFigure> &figures) const;

    const LoadsDocument &m_loads;
    const bool m_withMonths;
    const Units m_units;
    const QImage &m_logo;
};

}

static QString manufacturer(const MiniPump &pump)
{
    return pump.customPump ? GetResString(Text::CustomPump) : pump.mfgName;
}

static QString series(const MiniPump &pump)
{
    return pump.customPump ? QString() : pump.seriesName;
}

static QString pumpType(const MiniPump &pump)
{
    const Text type = pump.pumpType == waterToAir ? Text::WaterToAir : Text::WaterToWater;
    return pump.customPump ? QString() : GetResString(type);
}

static constexpr Column centred{Column::fitted, Qt::AlignHCenter}, words{.share = Column::fitted, .narrowsFirst = true};

static const LeadingColumn zoneNumber{Text::Zone, centred, [](const Zone &zone) {
    return Sides<Cell>{{{zone.number(), Look::Strong}}};
}};
static const LeadingColumn pumpName{Text::Pump, words, [](const Zone &zone) {
    return Sides<Cell>{{{nameOf(zone.pump), Look::Strong}}};
}};
static const LeadingColumn pumpNameAndType{Text::Pump, words, [](const Zone &zone) {
    return Sides<Cell>{{{nameOf(zone.pump), Look::Strong}, {pumpType(zone.pump)}}};
}};
static const LeadingColumn numberOfUnits{Text::NumberSign, centred, [](const Zone &zone) {
    return Sides<Cell>{{{QString::number(zone.pump.number)}}};
}};
static const LeadingColumn pumpInformation{Text::PumpInformation, words, [](const Zone &zone) {
    return Sides<Cell>{{{manufacturer(zone.pump)}, {series(zone.pump)}}};
}};
static const LeadingColumn mode{Text::Mode, {Column::fitted}, [](const Zone &) {
    return Sides<Cell>{{{GetResString(Text::Cooling)}, {GetResString(Text::Heating)}}};
}};

static Cell groupHead(const Words &text, size_t columns)
{
    return {text, Look::Strong, int(columns), Qt::AlignHCenter};
}

static Cell blankCell(size_t columns)
{
    return {.span = int(columns)};
}

// Adds a line with titles for groups of columns above the column heads.
static void addGroupHeads(Table &table, const std::vector<Cell> &groups)
{
    table.heads.insert(table.heads.begin(), Row{.cells = groups, .tint = true});
}

Report ZoneReports::begin(const QString &name, const Words &kind, bool kindInTitle) const
{
    const QString title = titleOf(Text::Zone);
    Report report =
        emptyReport(name, title + " - " + kind, dated(kindInTitle ? title + "  -  " + kind : title), m_logo);
    report.add(projectPanel(m_loads));
    return report;
}

std::vector<Row> ZoneReports::inletTemperatureRows(const std::array<int, 3> &columnSpans) const
{
    const auto inlet = [this](int side) { return quantity::inletTemp.text(m_loads.ratingTemps()[side], m_units); };
    std::vector<Row> rows{
        ruled(sideHeads(Text::CoolingHead, Text::HeatingHead)),
        emphasised(valuesRow("UnitInlet", quantity::inletTemp.unit(m_units), {inlet(cooling), inlet(heating)}))};
    for (Row &row : rows) {
        for (size_t i = 0; i < columnSpans.size(); ++i) {
            row.cells[i].span = columnSpans[i];
            row.cells[i].align = i == 0 ? Qt::AlignLeft : Qt::AlignRight;
        }
    }
    return rows;
}

Table ZoneReports::tableWithTwoLinesPerZone(const std::vector<LeadingColumn> &leadingColumns,
                                            const std::vector<ZoneFigure> &figures) const
{
    Table table{.small = true};
    Row heads{"Heads"}, units = ruled({"Units", {blankCell(leadingColumns.size())}});
    for (const LeadingColumn &lead : leadingColumns) {
        table.columns.push_back(lead.column);
        heads.cells.push_back({GetResString(lead.head), Look::Strong});
    }
    for (const ZoneFigure &figure : figures) {
        table.columns.push_back({Column::fitted, Qt::AlignRight});
        heads.cells.push_back({figure.head, Look::Strong});
        units.cells.push_back({figure.units.join('\n'), Look::Unit});
    }
    table.heads = {heads, units};

    int number = 0;
    for (const Zone &zone : m_loads.ZoneList) {
        ++number;
        for (const int side : {cooling, heating}) {
            Row line{.name = QString("Zone%1%2").arg(number).arg(side == cooling ? "Cooling" : "Heating"),
                     .rule = side == heating,
                     .withNext = side == cooling};
            for (const LeadingColumn &lead : leadingColumns)
                line.cells.push_back(lead.cells(zone)[side]);
            for (const ZoneFigure &figure : figures)
                line.cells.push_back({figure.text(zone, side), figure.strong ? Look::Strong : Look::Text});
            table.rows.push_back(std::move(line));
        }
    }
    return table;
}

Report ZoneReports::concise() const
{
    const std::vector<LeadingColumn> leadingColumns{zoneNumber, pumpName, numberOfUnits, mode};
    const std::vector<ZoneFigure> blocks = blockLoadFigures(m_units, true),
                                  pump = pumpFigures(m_loads.ZoneList, m_units);
    std::vector<ZoneFigure> figures{hoursFigure(), daysFigure(m_units, Text::Days)};
    const size_t beforeBlocks = leadingColumns.size() + figures.size();
    figures.insert(figures.end(), blocks.begin(), blocks.end());
    figures.insert(figures.end(), pump.begin(), pump.end());

    Table table = tableWithTwoLinesPerZone(leadingColumns, figures);
    const Cell unit{loadUnit(m_units), Look::Unit, int(blocks.size()), Qt::AlignHCenter};
    const Row designDay{.cells = {blankCell(beforeBlocks), groupHead(Text::DesignDayLoads, blocks.size())}};
    table.heads.insert(table.heads.begin(), designDay);
    std::vector<Cell> &units = table.heads.back().cells;
    const auto afterBlocks = units.end() - std::ssize(pump);
    units.insert(units.erase(afterBlocks - std::ssize(blocks), afterBlocks), unit);
    addGroupHeads(table, {blankCell(leadingColumns.size()), groupHead(Text::Loads, figures.size() - pump.size()),
                          groupHead(Text::HeatPumpsTab, pump.size())});

    Report report = begin("rptZoneSM", "Short Form", false);
    report.width = 8985;
    report.add(form({}, inletTemperatureRows()));
    report.add(table);
    return report;
}

static Tables heatPumpTables(const Zone &zone, const std::vector<ZoneFigure> &figures)
{
    const MiniPump &pump = zone.pump;
    std::vector<Row> rating;
    for (const ZoneFigure &figure : figures) {
        const QStringList values{figure.text(zone, cooling), figure.text(zone, heating)};
        if (values != QStringList{{}, {}})
            rating.push_back(valuesRow(figure.name, figure.caption, values));
    }
    return {form(Text::HeatPumpsMenu, {valueRow("Pump", Text::PumpName, nameOf(pump)),
                           valueRow("UnitNumber", Text::NumberOfUnits, QString::number(pump.number)),
                           valueRow("Manufacturer", Text::Manufacturer, manufacturer(pump)),
                           valueRow("Series", Text::Series, series(pump)),
                           valueRow("PumpType", Text::PumpType, pumpType(pump))}),
            form({}, rating, {ruled(sideHeads(Text::Cooling, Text::Heating))})};
}

Report ZoneReports::detailed() const
{
    Report report = begin("rptZone", "Long Form", false);
    report.bottomMargin = narrowBottomMargin;
    report.add(form({}, inletTemperatureRows()));
    for (const Zone &zone : m_loads.ZoneList) {
        Tables loads = inSmallType(designDayLoads(&zone, m_units));
        loads.front().withNext = true;
        report.add(Chapter{zone.title.isEmpty() ? zone.name : zone.name + "  -  " + zone.title});
        report.add(std::move(loads));
        report.add(inSmallType(heatPumpTables(zone, pumpFigures({zone}, m_units))));
        if (m_withMonths || zone.hasMonths(cooling) || zone.hasMonths(heating)) {
            const Table months = monthlyLoads(&zone, m_units);
            report.add(inSmallType(titled(months, months.title + "  -  " + zone.name)));
        }
    }
    if (m_withMonths)
        report.add(inSmallType(hourlyLoadsFileTable(&m_loads)));
    return report;
}

Report ZoneReports::equipment() const
{
    const std::vector<LeadingColumn> leadingColumns{zoneNumber, pumpNameAndType, numberOfUnits, pumpInformation, mode};
    const std::vector<ZoneFigure> figures = pumpFigures(m_loads.ZoneList, m_units);
    Table table = tableWithTwoLinesPerZone(leadingColumns, figures);
    addGroupHeads(table, {blankCell(leadingColumns.size()), groupHead(Text::PumpData, figures.size())});
    table.heads.front().gap = true;
    // The inlet temperatures become heads of the table, so that every page shows them.
    const std::vector<Row> inlet = inletTemperatureRows({int(table.columns.size()) - 6, 3, 3});
    table.heads.insert(table.heads.begin(), inlet.begin(), inlet.end());

    Report report = begin("rptZoneEQ", Text::Equipment, true);
    report.add(table);
    return report;
}

Report ZoneReports::loads() const
{
    const std::vector<LeadingColumn> leadingColumns{zoneNumber, mode};
    std::vector<ZoneFigure> figures = blockLoadFigures(m_units, false);
    const QString title = GetResString(Text::DesignDayLoads) + ' ' + loadUnit(m_units);
    const Cell blocks = groupHead(title, figures.size());
    figures.insert(figures.end(), {hoursFigure(), daysFigure(m_units)});
    Table table = tableWithTwoLinesPerZone(leadingColumns, figures);
    table.small = false;
    // Leaves out the line with the units, because the title above the loads already contains the unit.
    table.heads = {ruled(table.heads.front())};
    addGroupHeads(table, {blankCell(leadingColumns.size()), blocks});

    Report report = begin("rptZoneLO", Text::Loads, true);
    report.add(table);
    if (m_withMonths) {
        report.add(monthlyLoads(m_loads.ZoneList.empty() ? nullptr : &m_loads.ZoneList.front(), m_units));
        report.add(hourlyLoadsFileTable(&m_loads));
    }
    return report;
}

Report ZoneReports::names() const
{
    Table table{.columns = {{2, Qt::AlignHCenter}, {6}, {2, Qt::AlignHCenter}, {20}}, .heads = {{.rule = true}}};
    for (const Text head : {Text::Zone, Text::Pump, Text::NumberSign, Text::ReferenceLabel})
        table.heads.front().cells.push_back({GetResString(head), Look::Strong});
    for (const Zone &zone : m_loads.ZoneList) {
        const MiniPump &pump = zone.pump;
        table.rows.push_back(ruled({"Zone" + QString::number(table.rows.size() + 1),
                                    {{zone.number()}, {nameOf(pump)}, {QString::number(pump.number)}, {zone.title}}}));
    }
    Report report = begin("rptZoneNM", Text::Names, true);
    report.add(table);
    return report;
}

Report zoneReport(const LoadsDocument &loads, ZoneForm form, bool withMonths, const PrintContext &context)
{
    const ZoneReports reports(loads, withMonths, context);
    switch (form) {
    case ZoneForm::Detailed: return reports.detailed();
    case ZoneForm::Equipment: return reports.equipment();
    case ZoneForm::Loads: return reports.loads();
    case ZoneForm::Names: return reports.names();
    case ZoneForm::Concise: break;
    }
    return reports.concise();
}
