/*
 * Turns the loads of a zone into tables for reports: the design day with its full-load hours, the
 * monthly loads, and the source of the hourly loads. The zone and the loads document are passed as
 * pointers that may be null. The tables then keep their rows and captions, so that the layout of a
 * report doesn't depend on whether loads exist. Cooling comes before heating throughout, and the
 * heads and the values are built separately, so both must keep that order.
 */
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

static Table fullLoadHoursAndDaysPerWeek(const Zone *zone, Units units)
{
    const auto hours = [&](const char *name, int side) {
        return indented(valueRow(name, textList::sides[side], zone ? QString::number(zone->hours[side]) : QString()));
    };
    // The table has no title. Its first row spans both columns and serves as a heading for the two
    // indented rows, while the gap sets the days per week apart from them.
    return form({}, {headingAcross(2, Text::AnnualEquivalentFullLoadHours, Look::Strong),
                     hours("CoolingHours", cooling),
                     hours("HeatingHours", heating),
                     afterGap(valueRow("DaysPerWeek", Text::DaysOccupiedPerWeek,
                                       zone ? quantity::plain.text(zone->days, units) : QString()))});
}

Tables designDayLoadsAndFullLoadHours(const Zone *zoneOrNull, Units units)
{
    std::vector<Row> blocks;
    // The index of a block selects both its caption and its gains, so textList::timeBlocks must
    // list the blocks in the order in which the zone stores them.
    for (size_t block = 0; block < textList::timeBlocks.size(); ++block) {
        Row &row = blocks.emplace_back(textRow(QString("Block%1").arg(block), textList::timeBlocks[block]));
        for (const int side : {cooling, heating})
            row.cells.push_back(
                {zoneOrNull ? quantity::blockLoad.text(zoneOrNull->gains[block][side], units) : QString()});
    }
    Row heads = sideHeads(Text::HeatGains, Text::HeatLosses);
    // sideHeads() left the first cell empty, and this fills it with a heading for the column of
    // times.
    heads.cells.front() = {GetResString(Text::DesignDayLoads), Look::Strong};
    const Cell unit{quantity::blockLoad.unit(units), Look::Unit};
    const Row unitRow{.cells = {{GetResString(Text::TimeOfDay), Look::Muted}, unit, unit}};
    Table loads = withHeads(form(Text::Loads, blocks), {heads, ruled(unitRow)});
    // This gives 4 * 3 / 2 = 6 instead of the usual 9, so the times take 6 of 14 parts of the
    // width rather than 9 of 17.
    loads.columns.front().share = valueShare * 3 / 2; // the times of day are shorter than most captions
    return {loads, fullLoadHoursAndDaysPerWeek(zoneOrNull, units)};
}

// Returns two rows of headings: the side, and below it "Total" and "Peak".
static std::vector<Row> monthlyLoadHeads(Units units)
{
    const QString total = GetResString(Text::Total) + ' ' + textFor(units, Text::InKilowattHours, Text::InKBtu);
    const QString peak = GetResString(Text::Peak) + ' ' + loadUnit(units);
    Row sides{.cells = {emptyCell}}, kinds{.cells = {emptyCell}};
    // The columns run cooling total, cooling peak, heating total, heating peak, and monthlyLoads()
    // must add its cells in this order. The name of a side is repeated above both of its columns.
    for (const int side : {cooling, heating}) {
        for (const QString &kind : {total, peak}) {
            sides.cells.push_back({GetResString(textList::sides[side]), sideLooks[side]});
            kinds.cells.push_back({kind, Look::Strong});
        }
    }
    return {sides, ruled(kinds)};
}

Table monthlyLoads(const Zone *zone, Units units)
{
    // This stands in for a missing zone, so that the loops and summariseYear() can run unchanged.
    // None of its values are printed, because figure() tests the pointer and returns an empty
    // cell.
    const Zone withoutLoads;
    const Zone &loads = zone ? *zone : withoutLoads;
    const auto figure = [&](double stored, const Quantity &quantity) { // empty if there is no zone
        return Cell{zone ? quantity.text(stored, units) : QString()};
    };
    std::vector<Row> rows;
    for (size_t month = 0; month < textList::months.size(); ++month) {
        Row &row = rows.emplace_back(textRow(QString("Month%1").arg(month + 1), textList::months[month]));
        for (const int side : {cooling, heating}) {
            row.cells.push_back(figure(loads.totalLoads[month][side], quantity::monthTotal));
            row.cells.push_back(figure(loads.peakLoads[month][side], quantity::monthPeak));
        }
    }
    rows.back().rule = true;
    // The yearly totals fill only the total columns and the hours at peak only the peak columns.
    // An empty cell in each pair keeps the other values under their heads.
    Row year{"Total", {{GetResString(Text::Total)}}}, peaks{"PeakHours", {{GetResString(Text::HoursAtPeak)}}};
    for (const int side : {cooling, heating}) {
        const Cell total = figure(summariseYear(loads, side).total(), quantity::monthTotal);
        const Cell hoursAtPeak = figure(loads.hoursAtPeak[side], quantity::plain);
        year.cells.insert(year.cells.end(), {total, emptyCell});
        peaks.cells.insert(peaks.cells.end(), {emptyCell, hoursAtPeak});
    }
    // emphasised() changes the cells that a row already has, so it is applied after the rows are
    // filled.
    rows.insert(rows.end(), {emphasised(year), emphasised(peaks)});
    Table table = withHeads(form(Text::MonthlyLoadsData, rows), monthlyLoadHeads(units));
    // All five columns now have a share of 4, and so a fifth of the width each.
    table.columns.front().share = valueShare; // the names of the months are short
    return table;
}

// Returns the name of the file from which the hourly loads were read. Only the average-block window has such loads, and
// it has a single zone.
static QString hourlyLoadsFile(const LoadsDocument &loads)
{
    return loads.ZoneList.empty() ? QString() : QFileInfo(loads.ZoneList.front().hourlyLoadsFile).fileName();
}

Table hourlyLoadsFileTable(const LoadsDocument *loads)
{
    // A null pointer counts as no hourly data. Therefore `*loads` below is reached only if there
    // is a document. Without hourly data both rows say that there is none.
    const bool included = loads && loads->includesHourlyData;
    const QString none = GetResString(Text::None);
    const QString source = included ? GetResString(Text::ImportDataFile) : none;
    return arrangedForFullWidth(form(Text::HourlyLoadsData, {valueRow("HourlyIncluded", Text::Included, source),
                                                             valueRow("HourlyFileName", Text::Filename,
                                                                      included ? hourlyLoadsFile(*loads) : none)}));
}

}
