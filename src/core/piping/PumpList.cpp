/*
 * Copies, sorts and totals the pumps of a list, and formats them as a table for display.
 */
#include "PumpList.h"

#include "core/base/Names.h"
#include "core/base/Texts.h"

#include <algorithm>

using modResource::GetResString;

void appendCopyOfPump(PumpList &pumps, int place)
{
    // `at` throws for a place outside the list, before anything has changed.
    CirculationPumpInfo copy = pumps.at(place);
    const qsizetype numberOfCopy = qsizetype(pumps.size()) + 1;
    copy.name = unusedName(pumps, GetResString(Text::Pump), numberOfCopy);
    // With the key kept, two pumps would claim one element, and `pumpOf` would find only the
    // first.
    copy.associationKey.clear();
    copy.associatedName.clear();
    pumps.push_back(copy);
}

void sortPumps(PumpList &pumps)
{
    // Pumps with equal names keep their order. Sorting moves pumps within the list, so an earlier
    // pointer or index may then mean another pump.
    std::ranges::stable_sort(pumps, std::less(), &CirculationPumpInfo::name);
}

double totalCircPumpPower(const PumpList &pumps)
{
    double total = 0;
    for (const CirculationPumpInfo &pump : pumps)
        total += pump.inputPower();
    return total;
}

TextTable pumpSummary(const PumpList &pumps, Units units)
{
    const auto title = [units](Text name, const Quantity &quantity) {
        return GetResString(name) + "\n(" + quantity.unit(units) + ')';
    };
    TextTable summary{{GetResString(Text::PumpName), title(Text::PressureDrop, quantity::requiredHead),
                       title(Text::FlowRate, quantity::requiredFlow), title(Text::PumpPowerTitle, quantity::power)},
                      {}};
    // The cells must follow the order of the titles above. Units affect only the texts, not the
    // stored values.
    for (const CirculationPumpInfo &pump : pumps)
        summary.rows.append({pump.name, quantity::requiredHead.text(pump.pressureDrop, units),
                             quantity::requiredFlow.text(pump.flowRate, units),
                             quantity::power.text(pump.inputPower(), units)});
    return summary;
}
