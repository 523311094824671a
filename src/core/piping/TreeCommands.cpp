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
    const bool hasReverseReturnChild =
        unit && std::ranges::any_of(unit->children, [&](int child) { return network.units[child].isReverseReturn(); });
    const bool isOrdinaryPipePair = unit && unit->unitType == UnitType::PipePair;

    // A reverse-return header is a chain of reverse-return pairs with circuits in parallel. So below such a pair, the
    // menu offers only circuits and the next pair of the chain. Beside a pair it offers only circuits, because the
    // chain can't fork.
    //
    // Moving and pasting have other rules. For example, a pipe pair can be added below a circuit, but not moved there.
    using enum TreeCommand;
    switch (command) {
    case AddPipePair: return !unit || (!unit->isReverseReturn() && !hasReverseReturnChild);
    case AddReverseReturnPipePair: return unit && !unit->isCircuit() && !hasReverseReturnChild;
    case AddCircuit: return true;
    case AddGHXModule:
    case AddManifold:
    case AddUltraManifold: return !unit || (isOrdinaryPipePair && !hasReverseReturnChild);
    case ManagePipesAndFittings:
    case Copy:
    case Delete: return unit;
    case Paste: return copyPending;
    // A reverse-return pair has no results for its whole branch, so a pump there would get no head.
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
