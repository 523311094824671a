#include "TreeCommands.h"

#include "PumpLinks.h"

#include <algorithm>

bool addsElements(TreeCommand command)
{
    using enum TreeCommand;
    switch (command) {
    case AddPipePair:
    case AddReverseReturnPipePair:
    case AddCircuit:
    case AddGHXModule:
    case AddManifold:
    case AddUltraManifold:
    case Paste: return true;
    default: return false;
    }
}

bool isOffered(TreeCommand command, const PipingDocument &document, const QString &key, bool copyPending)
{
    const PipingNetwork &network = document.network;
    const PipingUnit *unit = network.find(key);
    const bool headerGoesOn =
        unit && std::ranges::any_of(unit->children, [&](int child) { return network.units[child].isReverseReturn(); });

    using enum TreeCommand;
    switch (command) {
    case AddPipePair: return !unit || (!unit->isReverseReturn() && !headerGoesOn);
    case AddReverseReturnPipePair: return unit && !unit->isCircuit() && !headerGoesOn;
    case AddCircuit: return true;
    case AddGHXModule:
    case AddManifold:
    case AddUltraManifold: return !unit || (unit->unitType == UnitType::PipePair && !headerGoesOn);
    case ManagePipesAndFittings:
    case Copy:
    case Delete: return unit;
    case Paste: return copyPending;
    case AddCirculationPump: return unit && !unit->isReverseReturn() && !pumpOf(document, key);
    case RemoveCirculationPump: return unit && pumpOf(document, key);
    }
    return false;
}

bool deletingCancelsCopy(const PipingNetwork &network, const QString &deletedKey, const QString &copiedKey)
{
    const int deleted = network.FindPipingUnitIndex(deletedKey), copied = network.FindPipingUnitIndex(copiedKey);
    return network.contains(deleted, copied) || network.contains(copied, deleted);
}
