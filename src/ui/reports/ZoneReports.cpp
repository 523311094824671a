#include "ZoneReports.h"

#include "LoadsBlocks.h"
#include "ZoneFigures.h"

#include "core/base/TextLists.h"
#include "core/loads/LoadsQuantities.h"

using namespace report;
using modResource::GetResString;

namespace {

// The cells of a zone in one column. The upper line has the numbers for cooling, the lower one those for heating.
struct TwoLines {
    Cell upper, lower = {};
};

// One of the first columns of a table, before the columns with numbers.
struct LeadingColumn {
    Text head;
    Column column;
    std::function<TwoLines(const Zone &)> cells;
};

class ZoneReports
{
public:
    ZoneReports(const LoadsDocument &loads, bool isAverageBlock, const PrintContext &context)
        : m_loads(loads), m_isAverageBlock(isAverageBlock), m_units(context.units), m_logo(context.logo)
    {
    }

    Report concise() const;
    Report detailed() const;
    Report equipment() const;
    Report loads() const;
    Report namesOfZonesAndPumps() const;

private:
    enum class TitleOnPage { WithoutKind, WithKind };
    // Returns a report with the project information. The window's title always names the kind of report, such as
    // "Short Form". The title on the first page does so only if asked for.
    Report begin(const QString &name, const Words &kind, TitleOnPage titleOnPage) const;

    std::vector<Row> inletTemperatureRows(const std::array<int, 3> &columnSpans = {1, 1, 1}) const;
    Table tableWithTwoLinesPerZone(const std::vector<LeadingColumn> &leadingColumns,
                                   const std::vector<ZoneFigure> &figures) const;

    const LoadsDocument &m_loads;
    const bool m_isAverageBlock;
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

static constexpr Column centredColumn{.share = Column::fitted, .align = Qt::AlignHCenter};
static constexpr Column columnOfNames{.share = Column::fitted, .mayWrap = true};

static const LeadingColumn zoneNumber{Text::Zone, centredColumn, [](const Zone &zone) {
    return TwoLines{.upper = {zone.number(), Look::Strong}};
}};
static const LeadingColumn pumpName{Text::Pump, columnOfNames, [](const Zone &zone) {
    return TwoLines{.upper = {zone.pump.nameIfAny(), Look::Strong}};
}};
static const LeadingColumn pumpNameAndType{Text::Pump, columnOfNames, [](const Zone &zone) {
    return TwoLines{.upper = {zone.pump.nameIfAny(), Look::Strong}, .lower = {pumpType(zone.pump)}};
}};
static const LeadingColumn numberOfUnits{Text::NumberSign, centredColumn, [](const Zone &zone) {
    return TwoLines{.upper = {QString::number(zone.pump.number)}};
}};
static const LeadingColumn pumpInformation{Text::PumpInformation, columnOfNames, [](const Zone &zone) {
    return TwoLines{.upper = {manufacturer(zone.pump)}, .lower = {series(zone.pump)}};
}};
static const LeadingColumn mode{Text::Mode, {Column::fitted}, [](const Zone &) {
    return TwoLines{.upper = {GetResString(Text::Cooling)}, .lower = {GetResString(Text::Heating)}};
}};

static Cell groupHead(const Words &text, size_t columns)
{
    return {text, Look::Strong, int(columns), Qt::AlignHCenter};
}

static Cell blankCell(size_t columns)
{
    return {.span = int(columns)};
}

// Returns the line with the titles of groups of columns.
static Row rowOfGroups(const std::vector<Cell> &groups)
{
    return {.cells = groups, .tint = true};
}

static void addAboveHeads(Table &table, const std::vector<Row> &rows)
{
    table.heads.insert(table.heads.begin(), rows.begin(), rows.end());
}

Report ZoneReports::begin(const QString &name, const Words &kind, TitleOnPage titleOnPage) const
{
    const QString title = titleOf(Text::Zone);
    const QString onPage = titleOnPage == TitleOnPage::WithKind ? title + "  -  " + kind : title;
    Report report = emptyReport(name, title + " - " + kind, dated(onPage), m_logo);
    report.add(projectPanel(m_loads));
    return report;
}

// Returns two rows with the entering water temperatures at which the heat pumps are rated. `columnSpans` says how many
// columns the caption and the values for cooling and heating cover.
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

// Returns a table of all zones. Each zone has a line for cooling and below it one for heating.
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
                     .keepWithNext = side == cooling};
            for (const LeadingColumn &lead : leadingColumns)
                line.cells.push_back(side == cooling ? lead.cells(zone).upper : lead.cells(zone).lower);
            for (const ZoneFigure &figure : figures)
                line.cells.push_back({figure.text(zone, side), figure.strong ? Look::Strong : Look::Text});
            table.rows.push_back(std::move(line));
        }
    }
    return table;
}

// Replaces the units of neighbouring columns, which are all the same, by one that is centred below these columns.
static void mergeUnitCells(Row &units, size_t first, size_t count, const QString &unit)
{
    const auto cell = units.cells.begin() + std::ptrdiff_t(first);
    *cell = {unit, Look::Unit, int(count), Qt::AlignHCenter};
    units.cells.erase(cell + 1, cell + std::ptrdiff_t(count));
}

// Returns the Short Form, with the loads and the heat pumps of all zones in one table.
Report ZoneReports::concise() const
{
    const std::vector<LeadingColumn> leadingColumns{zoneNumber, pumpName, numberOfUnits, mode};
    const std::vector<ZoneFigure> times{hoursFigure(), daysFigure(m_units, Text::Days)};
    const std::vector<ZoneFigure> blocks = blockLoadFigures(m_units, BlockHeads::Short);
    const std::vector<ZoneFigure> pump = pumpFigures(m_loads.ZoneList, m_units);
    std::vector<ZoneFigure> figures = times;
    figures.insert(figures.end(), blocks.begin(), blocks.end());
    figures.insert(figures.end(), pump.begin(), pump.end());

    Table table = tableWithTwoLinesPerZone(leadingColumns, figures);
    const size_t firstBlock = 1 + times.size(); // a single cell covers the leading columns
    mergeUnitCells(table.heads.back(), firstBlock, blocks.size(), loadUnit(m_units));
    const Row groups = rowOfGroups({blankCell(leadingColumns.size()),
                                    groupHead(Text::Loads, times.size() + blocks.size()),
                                    groupHead(Text::HeatPumpsTab, pump.size())});
    const Row designDay{.cells = {blankCell(leadingColumns.size() + times.size()),
                                  groupHead(Text::DesignDayLoads, blocks.size())}};
    addAboveHeads(table, {groups, designDay});

    Report report = begin("rptZoneSM", "Short Form", TitleOnPage::WithoutKind);
    report.add(form({}, inletTemperatureRows()));
    report.add(table);
    return report;
}

// Returns two tables side by side: the heat pump's name and type, and its ratings.
static Tables heatPumpTables(const Zone &zone, const std::vector<ZoneFigure> &figures)
{
    const MiniPump &pump = zone.pump;
    std::vector<Row> rating;
    for (const ZoneFigure &figure : figures) {
        const QStringList values{figure.text(zone, cooling), figure.text(zone, heating)};
        // A heat pump that was entered by hand lacks some ratings.
        if (!values[cooling].isEmpty() || !values[heating].isEmpty())
            rating.push_back(valuesRow(figure.name, figure.caption, values));
    }
    return {form(Text::HeatPumpsMenu, {valueRow("Pump", Text::PumpName, pump.nameIfAny()),
                           valueRow("UnitNumber", Text::NumberOfUnits, QString::number(pump.number)),
                           valueRow("Manufacturer", Text::Manufacturer, manufacturer(pump)),
                           valueRow("Series", Text::Series, series(pump)),
                           valueRow("PumpType", Text::PumpType, pumpType(pump))}),
            withHeads(form({}, rating), {ruled(sideHeads(Text::Cooling, Text::Heating))})};
}

// Returns the Long Form, with a chapter for each zone.
Report ZoneReports::detailed() const
{
    Report report = begin("rptZone", "Long Form", TitleOnPage::WithoutKind);
    report.bottomMargin = narrowBottomMargin;
    report.add(form({}, inletTemperatureRows()));
    for (const Zone &zone : m_loads.ZoneList) {
        report.add(Chapter{zone.title.isEmpty() ? zone.name : zone.name + "  -  " + zone.title});
        Tables loadsBesideHours = inSmallType(designDayLoadsAndFullLoadHours(&zone, m_units));
        loadsBesideHours.front().keepWithNext = true; // keeps both tables on the same page as the heat pumps below
        report.add(std::move(loadsBesideHours));
        report.add(inSmallType(heatPumpTables(zone, pumpFigures({zone}, m_units))));
        // The average-block window always prints its monthly loads, even if they are all 0.
        if (m_isAverageBlock || zone.hasMonths(cooling) || zone.hasMonths(heating)) {
            const Table months = monthlyLoads(&zone, m_units);
            report.add(inSmallType(titled(months, months.title + "  -  " + zone.name)));
        }
    }
    if (m_isAverageBlock)
        report.add(inSmallType(hourlyLoadsFileTable(&m_loads)));
    return report;
}

// Returns the report on the heat pumps of all zones.
Report ZoneReports::equipment() const
{
    const std::vector<LeadingColumn> leadingColumns{zoneNumber, pumpNameAndType, numberOfUnits, pumpInformation, mode};
    const std::vector<ZoneFigure> figures = pumpFigures(m_loads.ZoneList, m_units);
    Table table = tableWithTwoLinesPerZone(leadingColumns, figures);
    const Row groups = rowOfGroups({blankCell(leadingColumns.size()), groupHead(Text::PumpData, figures.size())});

    // The inlet temperatures become heads of the table, so that every page shows them. Their values are at the right
    // edge, where each one covers several columns.
    static constexpr int valueSpan = 3;
    const int captionSpan = int(table.columns.size()) - 2 * valueSpan;
    std::vector<Row> aboveHeads = inletTemperatureRows({captionSpan, valueSpan, valueSpan});
    aboveHeads.push_back(afterGap(groups));
    addAboveHeads(table, aboveHeads);

    Report report = begin("rptZoneEQ", Text::Equipment, TitleOnPage::WithKind);
    report.add(table);
    return report;
}

// Returns the report on the loads of all zones.
Report ZoneReports::loads() const
{
    const std::vector<LeadingColumn> leadingColumns{zoneNumber, mode};
    const std::vector<ZoneFigure> blocks = blockLoadFigures(m_units, BlockHeads::Long);
    std::vector<ZoneFigure> figures = blocks;
    figures.insert(figures.end(), {hoursFigure(), daysFigure(m_units)});
    Table table = tableWithTwoLinesPerZone(leadingColumns, figures);
    table.small = false; // this table has few columns, so it has room for the usual type size
    // Leaves out the line with the units, because the title above the loads already contains the unit.
    table.heads = {ruled(table.heads.front())};
    const QString titleOfBlocks = GetResString(Text::DesignDayLoads) + ' ' + loadUnit(m_units);
    addAboveHeads(table, {rowOfGroups({blankCell(leadingColumns.size()), groupHead(titleOfBlocks, blocks.size())})});

    Report report = begin("rptZoneLO", Text::Loads, TitleOnPage::WithKind);
    report.add(table);
    if (m_isAverageBlock) {
        const Zone *onlyZone = m_loads.ZoneList.empty() ? nullptr : &m_loads.ZoneList.front();
        report.add(monthlyLoads(onlyZone, m_units)); // without a zone, the table has captions but no values
        report.add(hourlyLoadsFileTable(&m_loads));
    }
    return report;
}

// Returns the list of the zones with their names and heat pumps.
Report ZoneReports::namesOfZonesAndPumps() const
{
    Table table{.columns = {{2, Qt::AlignHCenter}, {6}, {2, Qt::AlignHCenter}, {20}}, .heads = {{.rule = true}}};
    for (const Text head : {Text::Zone, Text::Pump, Text::NumberSign, Text::ReferenceLabel})
        table.heads.front().cells.push_back({GetResString(head), Look::Strong});
    for (const Zone &zone : m_loads.ZoneList) {
        const MiniPump &pump = zone.pump;
        table.rows.push_back(
            ruled({"Zone" + QString::number(table.rows.size() + 1),
                   {{zone.number()}, {pump.nameIfAny()}, {QString::number(pump.number)}, {zone.title}}}));
    }
    Report report = begin("rptZoneNM", Text::Names, TitleOnPage::WithKind);
    report.add(table);
    return report;
}

Report zoneReport(const LoadsDocument &loads, ZoneForm form, bool isAverageBlock, const PrintContext &context)
{
    const ZoneReports reports(loads, isAverageBlock, context);
    switch (form) {
    case ZoneForm::Detailed: return reports.detailed();
    case ZoneForm::Equipment: return reports.equipment();
    case ZoneForm::Loads: return reports.loads();
    case ZoneForm::Names: return reports.namesOfZonesAndPumps();
    case ZoneForm::Concise: break;
    }
    return reports.concise();
}
