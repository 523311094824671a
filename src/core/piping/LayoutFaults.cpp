#include "LayoutFaults.h"

#include "TreeEdits.h"

#include "core/base/Texts.h"

#include <algorithm>

using Notices = std::vector<PipingNotice>;

std::optional<PipingNotice> noticeOfOpenRoot(const PipingNetwork &network)
{
    for (size_t number = 1; const int root : network.roots) {
        if (!network.units[root].isCircuit() && network.units[root].children.empty()) {
            return PipingNotice{
                QString("*Open loop, root node #%1.  Please close all loops by adding circuits.").arg(number), {}};
        }
        ++number;
    }
    return {};
}

static int reverseReturnChild(const PipingNetwork &network, int parent)
{
    for (const int child : network.units[parent].children) {
        if (network.units[child].isReverseReturn())
            return child;
    }
    return PipingNetwork::none;
}

// Returns whether a circuit is in parallel with a reverse-return pair: the sibling before the pair, or the one after it
// if the pair is the first child. Also returns false if the parent has two reverse-return pairs, because a header can't
// fork.
static bool hasParallelCircuit(const PipingNetwork &network, int pair)
{
    const Places &siblings = network.childrenOf(network.units[pair].parent);
    const auto isPair = [&](int place) { return network.units[place].isReverseReturn(); };
    if (siblings.size() < 2 || std::ranges::count_if(siblings, isPair) > 1)
        return false;
    const auto found = std::ranges::find(siblings, pair);
    return network.units[found == siblings.begin() ? found[1] : found[-1]].isCircuit();
}

static Notices noticesOfMissingCircuit(const PipingNetwork &network, int pair, const QString &opening, int selected)
{
    Notices notices;
    if (network.childrenOf(network.units[pair].parent).front() != pair)
        notices.push_back(
            {"*Reverse return system requires \rat least one circuit per pipe pair.", network.units[pair].key});
    notices.push_back({opening + " requires \rat least one circuit in parallel with each Reverse Return pipe pair.",
                       network.units[selected].key});
    return notices;
}

static Notices noticesOfHeaderFault(const PipingNetwork &network, int first)
{
    if (!hasParallelCircuit(network, first))
        return noticesOfMissingCircuit(network, first, "*Reverse return system", first);
    const int second = reverseReturnChild(network, first);
    if (second == PipingNetwork::none) {
        return {{"*Reverse Return System requires \ra minimum of 2 cascaded Reverse Return pipe pairs (3 Circuits).",
                 network.units[first].key}};
    }
    for (int pair = second; pair != PipingNetwork::none; pair = reverseReturnChild(network, pair)) {
        if (!hasParallelCircuit(network, pair))
            return noticesOfMissingCircuit(network, pair, "*Reverse Return System", second);
    }
    return {};
}

// Returns whether the element's pipes have diameters and no negative lengths. A circuit must also have a length above
// 0.
static bool hasValidDimensions(const PipingUnit &unit)
{
    double length = 0;
    for (const Pipe &pipe : unit.pipeSection) {
        if (pipe.pipeDiameter[pipeInside] <= 0 || pipe.length < 0 || pipe.extraEqvLength < 0)
            return false;
        length += pipe.length + pipe.extraEqvLength;
    }
    for (int category = 0; category < unit.fittingCategoryCount; ++category) {
        for (const PipeFitting &fitting : unit.fittingList[category]) {
            if (fitting.eqvLength < 0)
                return false;
            length += fitting.eqvLength;
        }
    }
    return length > 0 || !unit.isCircuit();
}

static Notices noticesOfFault(const PipingNetwork &network, int place)
{
    const PipingUnit &unit = network.units[place];
    if (unit.isReverseReturn() && unit.parent == PipingNetwork::none)
        return {{reverseReturnAtRootLevel, unit.key}};
    if (unit.isReverseReturn() && !network.units[unit.parent].isReverseReturn()) {
        if (Notices notices = noticesOfHeaderFault(network, place); !notices.empty())
            return notices;
    }
    if (!unit.isCircuit() && unit.children.empty())
        return {{"*Open loop detected.  Please close all loops by adding circuits.", unit.key}};
    if (!hasValidDimensions(unit))
        return {{"*Pipe without length or inner diameter.  Please modify design and recalculate.", unit.key}};
    return {};
}

Notices noticesOfPipesNotMade(const PipingNetwork &network, const std::vector<int> &places)
{
    Notices notices;
    std::vector<CataloguePipe> reportedPipes;
    for (const int place : places) {
        for (const Pipe &pipe : network.units[place].pipeSection) {
            const CataloguePipe choice{pipe.pipeSize, pipe.pipeType};
            if (choice.exists() || std::ranges::find(reportedPipes, choice) != reportedPipes.end())
                continue;
            reportedPipes.push_back(choice);
            notices.push_back({modPipeDiameterList::missingSizeMessage(choice.pipeSize, choice.pipeType)
                                   + modResource::GetResString(Text::StoredDiametersUsed),
                               network.units[place].key});
        }
    }
    return notices;
}

Notices noticesOfFirstFault(const PipingNetwork &network, const std::vector<int> &subTree)
{
    for (const int place : subTree) {
        if (Notices notices = noticesOfFault(network, place); !notices.empty())
            return notices;
    }
    return {};
}
