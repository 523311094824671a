#include "TreeEdits.h"

#include <algorithm>

static int placeOrThrow(const PipingNetwork &network, const QString &key)
{
    const int place = network.FindPipingUnitIndex(key);
    if (place == PipingNetwork::none)
        throw RuntimeError(RuntimeError::Subscript, key);
    return place;
}

static int parentPlace(const PipingNetwork &network, const QString &target)
{
    return target.isEmpty() ? PipingNetwork::none : placeOrThrow(network, target);
}

// Returns the key of the new branch's top element.
static QString addBranch(PipingNetwork &network, PipingBranch branch, const QString &target)
{
    const int top = network.add(std::move(branch), parentPlace(network, target));
    return network.units[top].key;
}

QString addElement(PipingDocument &document, UnitType type, const QString &target)
{
    const ModuleSettings &preset = document.presets[ghxModule];
    const double length = type == UnitType::Circuit ? preset.oneWayCircuitLength : preset.leadPipeDistance;
    return addBranch(document.network, {newPipingUnit(type, unitTypeName(type), length)}, target);
}

QString addModule(PipingDocument &document, ModuleKind kind, const ModuleSettings &settings, const QString &groupName,
                  const QString &target)
{
    return addBranch(document.network, buildModule(kind, settings, groupName), target);
}

// Returns the message why an element of this kind can't be placed below the target, or an empty text if it can. In the
// message "\r" begins a new line, and the user sees the "*", too.
//
// The rules depend on the children that the target already has. If an element is moved to its present parent, it is one
// of these children itself. So this move can be refused, which does no harm, because it would only change the order.
static QString refusalByKind(const PipingNetwork &network, UnitType placed, const PipingUnit &target)
{
    const auto childrenOfType = [&](UnitType type) {
        return std::ranges::count(target.children, type, [&](int child) { return network.units[child].unitType; });
    };
    const auto circuits = childrenOfType(UnitType::Circuit);
    const bool hasReverseReturnChild = childrenOfType(UnitType::ReverseReturn) > 0;

    if (target.isCircuit()) // a circuit below another one is connected in series with it
        return placed == UnitType::Circuit ? "" : "*Can't copy pipe pairs to circuits.";
    // A reverse-return header is a chain of reverse-return pairs. The element above it and each pair have one circuit
    // beside the next pair. The following rules keep this shape.
    switch (placed) {
    case UnitType::PipePair:
        if (target.isReverseReturn())
            return "*Can't copy Pipe Pairs to Reverse Return Pipe Pairs.";
        break;
    case UnitType::Circuit:
        if (circuits > 0 && hasReverseReturnChild)
            return "*Can't copy circuits to elements with Reverse Return \rpipes and one or more existing circuits.";
        if (circuits > 0 && target.isReverseReturn())
            return "*Can't copy circuits to Reverse Return elements\rwith one or more existing circuits.";
        break;
    case UnitType::ReverseReturn:
        if (hasReverseReturnChild)
            return "*Can't copy reverse return pipe pairs to \relements with existing reverse return pairs.";
        if (circuits > 1)
            return "*Can't copy reverse return pipe pairs to \relements with more than one circuit.";
        break;
    }
    return {};
}

// Returns why the branch that begins with `top` can't be moved or copied below the parent, or an empty text if it can.
// Neither can be done if the parent belongs to this branch.
static QString refusalToAttach(const PipingNetwork &network, int top, int parent)
{
    const UnitType type = network.units[top].unitType;
    if (parent == PipingNetwork::none)
        return type == UnitType::ReverseReturn ? reverseReturnAtRootLevel : "";
    if (const QString byKind = refusalByKind(network, type, network.units[parent]); !byKind.isEmpty())
        return byKind;
    return network.contains(top, parent) ? "Can't create circular relations." : "";
}

Placement pasteElement(PipingDocument &document, const QString &copiedKey, const QString &parentKey)
{
    PipingNetwork &network = document.network;
    const int top = placeOrThrow(network, copiedKey), parent = parentPlace(network, parentKey);
    if (const QString reason = refusalToAttach(network, top, parent); !reason.isEmpty())
        return {.refusal = reason};
    const int copy = network.copy(top, parent);
    return {.key = network.units[copy].key};
}

Placement moveElement(PipingDocument &document, const QString &movedKey, const QString &parentKey)
{
    PipingNetwork &network = document.network;
    const int top = placeOrThrow(network, movedKey), parent = parentPlace(network, parentKey);
    if (const QString reason = refusalToAttach(network, top, parent); !reason.isEmpty())
        return {.refusal = reason};
    network.move(top, parent);
    return {.key = movedKey};
}

void deleteElement(PipingDocument &document, const QString &key)
{
    document.network.remove(placeOrThrow(document.network, key));
    std::erase_if(document.circPump, [&](const CirculationPumpInfo &pump) {
        return !pump.associationKey.isEmpty() && !document.network.find(pump.associationKey);
    });
}
