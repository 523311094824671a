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

static QString refusalByKind(const PipingNetwork &network, const PipingUnit &moved, const PipingUnit &target)
{
    const auto childrenOfType = [&](UnitType type) {
        return std::ranges::count(target.children, type, [&](int child) { return network.units[child].unitType; });
    };
    const auto circuits = childrenOfType(UnitType::Circuit);
    const bool headerGoesOn = childrenOfType(UnitType::ReverseReturn) > 0;

    if (target.isCircuit())
        return moved.isCircuit() ? "" : "*Can't copy pipe pairs to circuits.";
    switch (moved.unitType) {
    case UnitType::PipePair:
        if (target.isReverseReturn())
            return "*Can't copy Pipe Pairs to Reverse Return Pipe Pairs.";
        break;
    case UnitType::Circuit:
        if (circuits > 0 && headerGoesOn)
            return "*Can't copy circuits to elements with Reverse Return \rpipes and one or more existing circuits.";
        if (circuits > 0 && target.isReverseReturn())
            return "*Can't copy circuits to Reverse Return elements\rwith one or more existing circuits.";
        break;
    case UnitType::ReverseReturn:
        if (headerGoesOn)
            return "*Can't copy reverse return pipe pairs to \relements with existing reverse return pairs.";
        if (circuits > 1)
            return "*Can't copy reverse return pipe pairs to \relements with more than one circuit.";
        break;
    }
    return {};
}

static QString whyNotPlaceableBelow(const PipingNetwork &network, int top, int parent)
{
    if (parent == PipingNetwork::none)
        return network.units[top].isReverseReturn() ? reverseReturnAtRootLevel : "";
    const QString byKind = refusalByKind(network, network.units[top], network.units[parent]);
    return byKind.isEmpty() && network.contains(top, parent) ? "Can't create circular relations." : byKind;
}

Placement pasteElement(PipingDocument &document, const QString &source, const QString &target)
{
    PipingNetwork &network = document.network;
    const int top = placeOrThrow(network, source), parent = parentPlace(network, target);
    if (const QString refusal = whyNotPlaceableBelow(network, top, parent); !refusal.isEmpty())
        return {.refusal = refusal};
    const int copy = network.copy(top, parent);
    return {.key = network.units[copy].key};
}

Placement moveElement(PipingDocument &document, const QString &source, const QString &target)
{
    PipingNetwork &network = document.network;
    const int top = placeOrThrow(network, source), parent = parentPlace(network, target);
    if (const QString refusal = whyNotPlaceableBelow(network, top, parent); !refusal.isEmpty())
        return {.refusal = refusal};
    network.move(top, parent);
    return {.key = source};
}

void deleteElement(PipingDocument &document, const QString &key)
{
    document.network.remove(placeOrThrow(document.network, key));
    std::erase_if(document.circPump, [&](const CirculationPumpInfo &pump) {
        return !pump.associationKey.isEmpty() && !document.network.find(pump.associationKey);
    });
}
