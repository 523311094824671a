/*
 * Builds the descriptions of the values that zone reports show, each with its heads, units and a
 * function that formats the number for one zone and side. No number is formatted while a figure is
 * built: the report code calls `text` later, once for cooling and once for heating. The functions
 * therefore capture the units or a block index by value and receive the zone as an argument. The
 * list of zones matters only for the load flow, whose unit depends on the kinds of heat pumps that
 * occur in it.
 */
#include "ZoneFigures.h"

#include "LoadsBlocks.h"

#include "core/base/TextLists.h"
#include "core/loads/LoadsQuantities.h"

using modResource::GetResString;

ZoneFigure hoursFigure()
{
    return {.head = GetResString(Text::Hours),
            .text = [](const Zone &zone, int side) { return QString::number(zone.hours[side]); }};
}

ZoneFigure daysFigure(Units units, Text head)
{
    // The heating side gets an empty string, so in a table with two lines per zone the days stand
    // only in the upper line.
    return {.head = GetResString(head), .text = [units](const Zone &zone, int side) {
                return side == cooling ? quantity::plain.text(zone.days, units) : QString(); // one text for both sides
            }};
}

std::vector<ZoneFigure> blockLoadFigures(Units units, BlockHeads length)
{
    static constexpr auto shortHeads = textList::run<Text::MorningBlockShort, Text::NightBlockShort>();
    const auto &heads = length == BlockHeads::Short ? shortHeads : textList::timeBlocks;
    std::vector<ZoneFigure> figures;
    for (size_t block = 0; block < heads.size(); ++block) {
        // The position of a head is also the first index into `gains`, so the list of heads must
        // keep the order in which the blocks are stored there.
        figures.push_back({.head = GetResString(heads[block]),
                           .text = [units, block](const Zone &zone, int side) {
                               return quantity::blockLoad.text(zone.gains[block][side], units);
                           }});
    }
    return figures;
}

static const Quantity &loadFlowOf(const MiniPump &pump)
{
    return pump.pumpType == waterToAir ? quantity::airFlow : quantity::flow;
}

// Returns the units of the load flows, without repetition: one for water-to-air and one for water-to-water heat pumps.
static QStringList bracketedLoadFlowUnits(const std::vector<Zone> &zones, Units units)
{
    QStringList all;
    for (const Zone &zone : zones) {
        // A custom pump shows no load flow, so its unit must not count here. Otherwise it could
        // force units beside the numbers of the other pumps.
        if (!zone.pump.customPump)
            all.append('(' + loadFlowOf(zone.pump).unit(units) + ')');
    }
    // Duplicates are found by comparing texts, so two kinds of pump whose units read the same
    // share one entry.
    all.removeDuplicates();
    return all;
}

static QString loadFlowText(const Zone &zone, int side, Units units, bool withUnit)
{
    // An empty text on both sides makes the table of a single zone leave out this row. In a table
    // of all zones, the cells stay blank.
    if (zone.pump.customPump)
        return {};
    const Quantity &flow = loadFlowOf(zone.pump);
    QString ofOneUnit = flow.text(zone.pump.elf[side], units);
    // The unit is added before the text goes into the phrase for several units, so that it stays
    // next to the number.
    if (withUnit)
        ofOneUnit += ' ' + flow.unit(units);
    return zone.pump.number > 1 ? GetResString(Text::OfEachUnit).arg(ofOneUnit) : ofOneUnit;
}

// Returns the flow on the load side of the heat pumps. If they have different units of flow, each number is followed by
// its own unit.
static ZoneFigure loadFlowFigure(const std::vector<Zone> &zones, Units units)
{
    QStringList flowUnits = bracketedLoadFlowUnits(zones, units);
    // Three water-to-air pumps with one unit give a list of one, which goes into the head and the
    // caption. If a water-to-water pump with another unit joins them, the list has two entries: it
    // is cleared, and each number carries its unit instead. With only custom pumps the list is
    // empty, and the caption is just its title.
    const bool unitBesideNumber = flowUnits.size() > 1;
    if (unitBesideNumber)
        flowUnits.clear();
    return {.name = "LoadFlows",
            .head = GetResString(Text::Load) + ' ' + GetResString(Text::Flow),
            .units = flowUnits,
            .caption = (QStringList(GetResString(Text::LoadFlows)) + flowUnits).join(' '),
            .text = [units, unitBesideNumber](const Zone &zone, int side) {
                return loadFlowText(zone, side, units, unitBesideNumber);
            }};
}

std::vector<ZoneFigure> pumpFigures(const std::vector<Zone> &zones, Units units)
{
    // This one name labels both sides, although the numbers below it are formatted with the
    // quantity of their own side.
    const QString efficiencyName = quantity::coolingEfficiency.unit(units);
    const ZoneFigure capacity{
        .name = "Capacity",
        .head = GetResString(Text::Capacity),
        .units = {report::loadUnit(units)},
        .caption = quantity::pumpCapacity.unit(units),
        .text = [units](const Zone &zone, int side) {
            return quantity::pumpCapacity.text(zone.pump.capacity[side], units);
        },
        .strong = true};
    const ZoneFigure power{
        .name = "Power",
        .head = GetResString(Text::Power),
        .units = {GetResString(Text::InKilowatts)},
        .caption = quantity::pumpPower.unit(units),
        .text = [units](const Zone &zone, int side) {
            return quantity::pumpPower.text(zone.pump.power(side), units);
        }};
    const ZoneFigure efficiency{
        .name = "COP",
        .head = efficiencyName,
        .caption = efficiencyName,
        .text = [units](const Zone &zone, int side) {
            return quantity::COP[side].text(zone.pump.efficiency[side], units);
        }};
    const ZoneFigure flow{
        .name = "FlowRate",
        .head = GetResString(Text::Flow),
        .units = {textFor(units, Text::InLitresPerMinute, Text::InGpm)},
        .caption = quantity::pumpFlow.unit(units),
        .text = [units](const Zone &zone, int side) {
            return quantity::pumpFlow.text(zone.pump.flowRate[side], units);
        }};
    const ZoneFigure partLoadFactor{
        .name = "PLF",
        .head = GetResString(Text::PLF),
        .caption = quantity::partLoadFactor.unit(units),
        .text = [units](const Zone &zone, int side) {
            return quantity::partLoadFactor.text(zone.pump.plf[side], units);
        }};
    const ZoneFigure loadTemperature{
        .name = "LoadTemp",
        .head = GetResString(Text::LoadTemperatureShort),
        .units = {textFor(units, Text::InCelsius, Text::InFahrenheit)},
        .caption = textFor(units, Text::LoadTempMetric, Text::LoadTempEnglish),
        .text = [units](const Zone &zone, int side) {
            return zone.pump.customPump ? QString() : quantity::temperature.text(zone.pump.elt[side], units);
        }};
    // This order is the order of the columns in tables of all zones and of the rows in the table
    // of one zone.
    return {capacity, power, efficiency, flow, partLoadFactor, loadTemperature, loadFlowFigure(zones, units)};
}
