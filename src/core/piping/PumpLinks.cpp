/*
 * Links circulation pumps to piping elements through the key stored in each pump, so a link is
 * found again by searching the list. Flow and head are copied from the results stored in the
 * element, not computed here. They therefore go stale until one of the last two functions copies
 * them again, after a calculation or a change of flow case.
 */
#include "PumpLinks.h"

#include "PumpList.h"

#include "core/base/Names.h"
#include "core/base/Texts.h"

#include <algorithm>

const CirculationPumpInfo *pumpOf(const PipingDocument &document, const QString &key)
{
    const auto found = std::ranges::find(document.circPump, key, &CirculationPumpInfo::associationKey);
    // Unlinked pumps have an empty key, so without the first test an empty key would find the
    // first of them.
    return key.isEmpty() || found == document.circPump.end() ? nullptr : &*found;
}

CirculationPumpInfo *pumpOf(PipingDocument &document, const QString &key)
{
    // `std::as_const` selects the const overload; without it, this function would call itself
    // forever.
    return const_cast<CirculationPumpInfo *>(pumpOf(std::as_const(document), key));
}

CirculationPumpInfo &addUnlinkedPump(PipingDocument &document)
{
    CirculationPumpInfo pump;
    pump.name = unusedName(document.circPump, modResource::GetResString(Text::Pump), 1);
    // The reference is valid only until the list changes again, because growing may move the
    // pumps.
    return document.circPump.emplace_back(pump);
}

namespace {
struct Duty {
    double flowRate, head; // gpm, ft of water
};
}

// Returns the flow and head that a pump for this element needs, according to the last calculation.
static Duty calculatedDuty(const PipingUnit &unit, FlowCase flowCase)
{
    return {unit.pipeSection[supplyPipe].pipeFlowInfo[flowCase].flowRate,
            unit.flowResults[flowCase].branchTotalPressureDrop};
}

static void setDuty(CirculationPumpInfo &pump, const Duty &duty)
{
    pump.flowRate = duty.flowRate;
    pump.pressureDrop = duty.head;
}

void addCirculationPump(PipingDocument &document, const QString &key)
{
    const PipingUnit *unit = document.network.find(key);
    // This test must come before the pump is added, or a refused call would leave an unlinked pump
    // behind.
    if (!unit || pumpOf(document, key))
        return;
    CirculationPumpInfo &pump = addUnlinkedPump(document);
    pump.associationKey = unit->key;
    pump.associatedName = unit->name;
    setDuty(pump, calculatedDuty(*unit, document.flowCase));
}

void removeCirculationPump(PipingDocument &document, const QString &key)
{
    if (const CirculationPumpInfo *pump = pumpOf(document, key))
        document.circPump.erase(document.circPump.begin() + (pump - document.circPump.data()));
}

bool renamePump(PipingDocument &document, CirculationPumpInfo &pump, const QString &name)
{
    // An unchanged name is accepted first, because the search would find the pump itself.
    if (name != pump.name && isTaken(document.circPump, name))
        return false;
    pump.name = name;
    return true;
}

void updateFlowAndHeadOfPumps(PipingDocument &document)
{
    for (CirculationPumpInfo &pump : document.circPump) {
        if (const PipingUnit *unit = document.network.find(pump.associationKey))
            setDuty(pump, calculatedDuty(*unit, document.flowCase));
    }
}

void applyFlowCaseToPumps(PipingDocument &document, FlowCase previous)
{
    for (CirculationPumpInfo &pump : document.circPump) {
        const PipingUnit *unit = document.network.find(pump.associationKey);
        if (!unit)
            continue;
        // Flow and head are judged separately. If the results change from 10 gpm and 20 ft to 12
        // gpm and 28 ft, a pump with 10 gpm and a typed head of 25 ft gets 12 gpm and keeps 25 ft.
        const Duty former = calculatedDuty(*unit, previous), present = calculatedDuty(*unit, document.flowCase);
        // If a value doesn't read like the former result, the user has typed it.
        if (quantity::requiredFlow.readsSame(pump.flowRate, former.flowRate))
            pump.flowRate = present.flowRate;
        if (quantity::requiredHead.readsSame(pump.pressureDrop, former.head))
            pump.pressureDrop = present.head;
    }
}
