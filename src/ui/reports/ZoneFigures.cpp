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
    return {.head = GetResString(head), .text = [units](const Zone &zone, int side) {
                return side == cooling ? quantity::plain.text(zone.days, units) : QString(); // one text for both sides
            }};
}

std::vector<ZoneFigure> blockLoadFigures(Units units, bool shortHeads)
{
    static constexpr auto hours = textList::run<Text::MorningBlockShort, Text::NightBlockShort>();
    std::vector<ZoneFigure> figures;
    for (size_t block = 0; block < hours.size(); ++block) {
        figures.push_back({.head = GetResString((shortHeads ? hours : textList::timeBlocks)[block]),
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

std::vector<ZoneFigure> pumpFigures(const std::vector<Zone> &zones, Units units)
{
    const auto byUnits = [units](Text metric, Text english) { return textFor(units, metric, english); };
    const auto of = [units](Sides<double> MiniPump::*values, const Quantity &quantity) {
        return [=, &quantity](const Zone &zone, int side) { return quantity.text((zone.pump.*values)[side], units); };
    };
    const auto power = [units](const Zone &zone, int side) {
        return quantity::pumpPower.text(zone.pump.power(side), units);
    };
    const auto efficiency = [units](const Zone &zone, int side) {
        return quantity::COP[side].text(zone.pump.efficiency[side], units);
    };
    const auto loadTemp = [units](const Zone &zone, int side) {
        return zone.pump.customPump ? QString() : quantity::temperature.text(zone.pump.elt[side], units);
    };
    QStringList flowUnits;
    for (const Zone &zone : zones) {
        if (!zone.pump.customPump)
            flowUnits.append('(' + loadFlowOf(zone.pump).unit(units) + ')');
    }
    flowUnits.removeDuplicates();
    const bool mixed = flowUnits.size() > 1; // if true, each number gets its own unit
    if (mixed)
        flowUnits.clear();
    const auto loadFlow = [=](const Zone &zone, int side) {
        if (zone.pump.customPump)
            return QString();
        const Quantity &flow = loadFlowOf(zone.pump);
        const QString ofOneUnit = flow.text(zone.pump.elf[side], units) + (mixed ? ' ' + flow.unit(units) : QString());
        return zone.pump.number > 1 ? GetResString(Text::OfEachUnit).arg(ofOneUnit) : ofOneUnit;
    };
    const QString COP = quantity::coolingEfficiency.unit(units);
    return {{"Capacity", GetResString(Text::Capacity), {report::loadUnit(units)},
             quantity::pumpCapacity.unit(units), of(&MiniPump::capacity, quantity::pumpCapacity), true},
            {"Power", GetResString(Text::Power), {GetResString(Text::InKilowatts)},
             quantity::pumpPower.unit(units), power},
            {"COP", COP, {}, COP, efficiency},
            {"FlowRate", GetResString(Text::Flow), {byUnits(Text::InLitresPerMinute, Text::InGpm)},
             quantity::pumpFlow.unit(units), of(&MiniPump::flowRate, quantity::pumpFlow)},
            {"PLF", GetResString(Text::PLF), {},
             quantity::partLoadFactor.unit(units), of(&MiniPump::plf, quantity::partLoadFactor)},
            {"LoadTemp", GetResString(Text::LoadTemperatureShort), {byUnits(Text::InCelsius, Text::InFahrenheit)},
             byUnits(Text::LoadTempMetric, Text::LoadTempEnglish), loadTemp},
            {"LoadFlows", GetResString(Text::Load) + ' ' + GetResString(Text::Flow), flowUnits,
             (QStringList(GetResString(Text::LoadFlows)) + flowUnits).join(' '), loadFlow}};
}
