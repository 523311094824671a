#include "LoadsBlocks.h"

#include "core/base/TextLists.h"
#include "core/loads/LoadsQuantities.h"
#include "core/loads/MonthlyLoads.h"

#include <QFileInfo>

using modResource::GetResString;

namespace report {

QString loadUnit(Units units)
{
    return textFor(units, Text::InKilowatts, Text::InKBtuPerHourRating);
}

QString nameOf(const MiniPump &pump)
{
    return pump.name == GetResString(Text::SelectPlaceholder) ? QString() : pump.name;
}

static Table fullLoadHoursAndDaysPerWeek(const Zone *zone, Units units)
{
    const auto hours = [&](const char *name, int side) {
        return indented(valueRow(name, textList::sides[side], zone ? QString::number(zone->hours[side]) : QString()));
    };
    return form({}, {lineRow({}, Text::AnnualEquivalentFullLoadHours, 2, Look::Strong),
                     hours("CoolingHours", cooling),
                     hours("HeatingHours", heating),
                     afterGap(valueRow("DaysPerWeek", Text::DaysOccupiedPerWeek,
                                       zone ? quantity::plain.text(zone->days, units) : QString()))});
}

Tables designDayLoads(const Zone *zone, Units units)
{
    std::vector<Row> blocks;
    for (size_t block = 0; block < textList::timeBlocks.size(); ++block) {
        Row &row = blocks.emplace_back(lineRow(QString("Block%1").arg(block), textList::timeBlocks[block], 1));
        for (const int side : {cooling, heating})
            row.cells.push_back({zone ? quantity::blockLoad.text(zone->gains[block][side], units) : QString()});
    }
    Row heads = sideHeads(Text::HeatGains, Text::HeatLosses);
    heads.cells.front() = {GetResString(Text::DesignDayLoads), Look::Strong};
    const Cell unit{quantity::blockLoad.unit(units), Look::Unit};
    const Row unitRow{{}, {{GetResString(Text::TimeOfDay), Look::Muted}, unit, unit}};
    Table loads = form(Text::Loads, blocks, {heads, ruled(unitRow)});
    loads.columns.front().share = 6;
    return {loads, fullLoadHoursAndDaysPerWeek(zone, units)};
}

static std::vector<Row> monthlyLoadHeads(Units units)
{
    const QString total = GetResString(Text::Total) + ' ' + textFor(units, Text::InKilowattHours, Text::InKBtu);
    const QString peak = GetResString(Text::Peak) + ' ' + loadUnit(units);
    Row sides{{}, {{}}}, kinds{{}, {{}}};
    for (const int side : {cooling, heating}) {
        sides.cells.insert(sides.cells.end(), 2, {GetResString(textList::sides[side]), sideLooks[side]});
        kinds.cells.insert(kinds.cells.end(), {{total, Look::Strong}, {peak, Look::Strong}});
    }
    return {sides, ruled(kinds)};
}

Table monthlyLoads(const Zone *zone, Units units)
{
    const Zone none, &loads = zone ? *zone : none;
    const auto figure = [&](double stored, const Quantity &quantity) {
        return Cell{zone ? quantity.text(stored, units) : QString()};
    };
    std::vector<Row> rows;
    for (size_t month = 0; month < textList::months.size(); ++month) {
        Row &row = rows.emplace_back(lineRow(QString("Month%1").arg(month + 1), textList::months[month], 1));
        for (const int side : {cooling, heating}) {
            row.cells.push_back(figure(loads.totalLoads[month][side], quantity::monthTotal));
            row.cells.push_back(figure(loads.peakLoads[month][side], quantity::monthPeak));
        }
    }
    rows.back().rule = true;
    Row year{"Total", {{GetResString(Text::Total)}}}, peaks{"PeakHours", {{GetResString(Text::HoursAtPeak)}}};
    for (const int side : {cooling, heating}) {
        year.cells.insert(year.cells.end(), {figure(summariseYear(loads, side).total(), quantity::monthTotal), {}});
        peaks.cells.insert(peaks.cells.end(), {{}, figure(loads.hoursAtPeak[side], quantity::plain)});
    }
    rows.insert(rows.end(), {emphasised(year), emphasised(peaks)});
    Table table = form(Text::MonthlyLoadsData, rows, monthlyLoadHeads(units));
    table.columns.front().share = 4;
    return table;
}

static QString hourlyLoadsFile(const LoadsDocument &loads)
{
    return loads.ZoneList.empty() ? QString() : QFileInfo(loads.ZoneList.front().hourlyLoadsFile).fileName();
}

Table hourlyLoadsFileTable(const LoadsDocument *loads)
{
    const bool included = loads && loads->includesHourlyData;
    const QString none = GetResString(Text::None);
    const QString source = included ? GetResString(Text::ImportDataFile) : none;
    return arrangedForFullWidth(form(Text::HourlyLoadsData, {valueRow("HourlyIncluded", Text::Included, source),
                                                             valueRow("HourlyFileName", Text::Filename,
                                                                      included ? hourlyLoadsFile(*loads) : none)}));
}

}
