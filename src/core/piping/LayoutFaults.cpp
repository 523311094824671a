#include "LayoutFaults.h"

#include "TreeEdits.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"

#include <algorithm>
#include <cmath>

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

// Returns whether a reverse-return pair has the circuit in parallel that each pair of a header needs. This must be its
// neighbour: the sibling before the pair, or the one after it if the pair is the first child. Also returns false if the
// parent has a second reverse-return pair, because a header can't fork.
static bool hasRequiredCircuitBeside(const PipingNetwork &network, int pair)
{
    const Places &siblings = network.childrenOf(network.units[pair].parent);
    const auto isPair = [&](int place) { return network.units[place].isReverseReturn(); };
    if (siblings.size() < 2 || std::ranges::count_if(siblings, isPair) > 1)
        return false;
    const auto at = siblings.indexOf(pair);
    const int neighbour = siblings[at == 0 ? 1 : at - 1];
    return network.units[neighbour].isCircuit();
}

// Returns the notices about a reverse-return pair without a circuit in parallel: the one about the whole header and,
// unless the pair is its parent's first child, before it one about the pair itself.
static Notices noticesOfMissingCircuit(const PipingNetwork &network, int pair, const PipingNotice &aboutHeader)
{
    const PipingNotice aboutPair{"*Reverse return system requires \rat least one circuit per pipe pair.",
                                 network.units[pair].key};
    const bool isFirstChild = network.childrenOf(network.units[pair].parent).front() == pair;
    return isFirstChild ? Notices{aboutHeader} : Notices{aboutPair, aboutHeader};
}

// Returns the notices about the first fault of a reverse-return header. The header's pipe pairs form a chain that
// begins with `firstPair`. In the texts "\r" begins a new line. The user sees the "*", too.
static Notices noticesOfHeaderFault(const PipingNetwork &network, int firstPair)
{
    const QString rule = " requires \rat least one circuit in parallel with each Reverse Return pipe pair.";
    const QString firstKey = network.units[firstPair].key;
    if (!hasRequiredCircuitBeside(network, firstPair))
        return noticesOfMissingCircuit(network, firstPair, {"*Reverse return system" + rule, firstKey});

    const int secondPair = reverseReturnChild(network, firstPair);
    if (secondPair == PipingNetwork::none)
        return {{"*Reverse Return System requires \ra minimum of 2 cascaded Reverse Return pipe pairs (3 Circuits).",
                 firstKey}};

    // The notice about the whole header names the second pair, whichever pair is faulty. noticesOfMissingCircuit puts a
    // notice about the faulty pair itself before it, unless this pair is its parent's first child.
    const PipingNotice aboutHeader{"*Reverse Return System" + rule, network.units[secondPair].key};
    for (int pair = secondPair; pair != PipingNetwork::none; pair = reverseReturnChild(network, pair)) {
        if (!hasRequiredCircuitBeside(network, pair))
            return noticesOfMissingCircuit(network, pair, aboutHeader);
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

// Returns whether the catalogue has another inner diameter for the pipe. Returns false for a pipe that isn't made.
static bool hasFormerDiameter(const Pipe &pipe)
{
    constexpr double tolerance = 0.01; // in.
    const double listed = modPipeDiameterList::GetPipeDimension(pipeInside, pipe.pipeSize, pipe.pipeType);
    return listed > 0 && std::abs(pipe.pipeDiameter[pipeInside] - listed) > tolerance;
}

QString messageOnFormerCatalogue(const PipingNetwork &network)
{
    QStringList pipes;
    for (const PipingUnit &unit : network.units) {
        for (const Pipe &pipe : unit.pipeSection) {
            const QString name = modPipeDiameterList::GetPipeTypeName(pipe.pipeType) + ", "
                                 + modResource::GetResString(textList::pipeSizes[pipe.pipeSize]);
            if (hasFormerDiameter(pipe) && !pipes.contains(name))
                pipes.append(name);
        }
    }
    if (pipes.isEmpty())
        return {};
    return "The inner diameters of these pipes have been corrected in the catalogue:\n\n" + pipes.join('\n')
           + "\n\nThis project still has the former diameters, and the calculation uses them. To replace them, select "
             "each element with such a pipe. In its properties, choose another size, and then this one again.";
}

Notices noticesOfFirstFault(const PipingNetwork &network, const std::vector<int> &subTree)
{
    for (const int place : subTree) {
        if (Notices notices = noticesOfFault(network, place); !notices.empty())
            return notices;
    }
    return {};
}
