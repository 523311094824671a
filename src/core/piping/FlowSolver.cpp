#include "FlowSolver.h"

#include <algorithm>
#include <limits>
#include <numeric>

// Loops are purged with water, whatever fluid they get later. This is the viscosity of water in lbf·s/ft².
static constexpr double purgingViscosity = 3.7384927E-05;

static double lengthWithFittings(const PipingUnit &unit, PipeSide side)
{
    double length = unit.pipeSection[side].length + unit.pipeSection[side].extraEqvLength;
    for (int category = 0; category < unit.fittingCategoryCount; ++category) {
        if (pipeOfFittings(category) != side)
            continue;
        for (const PipeFitting &fitting : unit.fittingList[category])
            length += fitting.eqvLength;
    }
    return length;
}

FlowSolver::FlowSolver(PipingDocument &document, std::span<const int> places)
    : m_document(document), m_units(document.network.units)
{
    std::vector<int> nodeAt(m_units.size()); // indexes in m_nodes; `places` has parents before their children
    m_nodes.reserve(places.size());
    for (const int place : places) {
        const PipingUnit &unit = m_units[place];
        Node node{place, unit.unitType, unit.parent == none ? none : nodeAt[unit.parent]};
        for (const PipeSide side : pipeSides) {
            node.diameter[side] = unit.pipeSection[side].pipeDiameter[pipeInside];
            node.length[side] = lengthWithFittings(unit, side);
        }
        nodeAt[place] = int(m_nodes.size());
        m_nodes.push_back(node);
        // A reverse-return header is a chain of reverse-return pipe pairs, each one below the pair before. The flow
        // through such a header can only be calculated for the whole chain, so m_headers lists its pairs.
        if (unit.isReverseReturn())
            addPairToHeaderOfParent(nodeAt[place]);
    }
}

// Adds a reverse-return pair to the header of its parent. If the parent belongs to no header, a new one begins there.
void FlowSolver::addPairToHeaderOfParent(int pair)
{
    Node &node = m_nodes[pair], &parent = m_nodes[node.parent];
    if (parent.header == none) {
        parent.header = int(m_headers.size());
        m_headers.push_back({.outlets = {node.parent}});
    }
    std::vector<int> &outlets = m_headers[parent.header].outlets;
    node.header = parent.header;
    node.outlet = int(outlets.size());
    outlets.push_back(pair);
}

double FlowSolver::calculateSlowestPurgingVelocity()
{
    solveFlowCases(std::array{purgeFlow});
    double slowest = std::numeric_limits<double>::infinity();
    for (size_t node = 0; node < m_nodes.size(); ++node) {
        if (m_nodes[node].type == UnitType::Circuit) {
            const double widest = std::ranges::max(m_nodes[node].diameter);
            slowest = std::min(slowest, CalculateVelocity(m_states[purgeFlow][node].wholeFlow, widest));
        }
    }
    return slowest;
}

void FlowSolver::storePurgingFlows()
{
    for (size_t node = 0; node < m_nodes.size(); ++node) {
        for (const PipeSide side : pipeSides) {
            Pipe &pipe = m_units[m_nodes[node].place].pipeSection[side];
            pipe.pipeFlowInfo[purgeFlow].flowRate = m_states[purgeFlow][node].flow[side];
        }
    }
}

void FlowSolver::calculateAndStoreAllFlows()
{
    // The purging flow must come first, because the others divide in reverse-return headers as it does.
    solveFlowCases(std::array{purgeFlow, peakLoadFlow, equipmentFlow});
    for (int node = int(m_nodes.size()) - 1; node >= 0; --node) {
        for (const FlowCase flowCase : flowCases)
            storeElementResults(node, flowCase);
    }
}

void FlowSolver::solveFlowCases(std::span<const FlowCase> cases)
{
    for (const Sweep sweep : {Sweep::Estimate, Sweep::Refine}) {
        for (const FlowCase flowCase : cases) {
            calculateResistancesAndSolveHeaders(flowCase, sweep);
            distributeFlow(flowCase);
        }
    }
}

// Calculates the resistance coefficient of each element, and that of everything below it. The resistance depends on the
// flow. So the first sweep only estimates it, and the second one uses the flows that followed from this estimate.
//
// A reverse-return header is a chain of pipe pairs, each with circuits or other branches. It is calculated as a whole.
void FlowSolver::calculateResistancesAndSolveHeaders(FlowCase flowCase, Sweep sweep)
{
    std::vector<State> &states = m_states[flowCase];
    states.resize(m_nodes.size());
    for (State &state : states)
        state.branches = {};

    for (int at = int(m_nodes.size()) - 1; at >= 0; --at) { // children come before their parents
        const Node &node = m_nodes[at];
        State &state = states[at];
        state.localResistance = 0;
        for (const PipeSide side : pipeSides) {
            state.resistancePerFoot[side] =
                calculateResistancePerFoot(state.flow[side], node.diameter[side], flowCase, sweep);
            state.localResistance += state.resistancePerFoot[side] * node.length[side];
        }
        // The pairs of a header get no resistance for what is below them. The element above the header gets that of the
        // whole header instead.
        if (node.isHeaderPair())
            continue;
        const bool isAboveHeader = node.leadsToHeader();
        state.childResistance =
            isAboveHeader ? solveHeader(m_headers[node.header], flowCase, sweep) : state.branches.resistance();
        if (node.parent != none)
            states[node.parent].branches.add(state.totalResistance());
    }
}

// Returns the resistance coefficient of one foot of pipe. It depends on the flow, which isn't known yet in the first
// sweep. So this sweep ignores `flowRate` and assumes the same Reynolds number for all pipes.
double FlowSolver::calculateResistancePerFoot(double flowRate, double diameter, FlowCase flowCase, Sweep sweep) const
{
    constexpr double assumedReynoldsNumber = 3000, oneFoot = 1;
    // Below this Reynolds number a pipe has practically no flow. The formula for its friction would give infinity, so
    // assumedReynoldsNumber is used instead.
    constexpr double lowestReynoldsNumber = 1e-100;

    double usedNumber = assumedReynoldsNumber;
    if (sweep == Sweep::Refine) {
        const double ownNumber = reynoldsNumber(flowRate, diameter, flowCase);
        if (ownNumber > lowestReynoldsNumber)
            usedNumber = ownNumber;
    }
    return pressureLossPerSquaredFlow(usedNumber, oneFoot, diameter, m_document.fluid.fluidDensity);
}

// Returns the resistances in a reverse-return header. Its pipes form a ladder, and the branches at each outlet are one
// of the rungs.
Ladder FlowSolver::headerLadder(const Header &header, FlowCase flowCase) const
{
    const std::vector<State> &states = m_states[flowCase];
    Ladder ladder;
    for (const int outlet : header.outlets) {
        ladder.rungs.push_back(states[outlet].branches.resistance());
        if (!m_nodes[outlet].isHeaderPair())
            continue; // the pipes of the element above the header don't belong to the header
        const auto &[supplyLength, returnLength] = m_nodes[outlet].length;
        ladder.supplies.push_back(states[outlet].resistancePerFoot[supplyPipe] * supplyLength);
        ladder.returns.push_back(states[outlet].resistancePerFoot[returnPipe] * returnLength);
    }
    return ladder;
}

// Returns the resistance coefficient of a whole reverse-return header, with all its branches. The first sweep through
// the network only estimates it. The second one calculates it exactly, and throws NoSolution if that isn't possible.
//
// Also stores how the purging flow divides in the header. The flows of the other cases are divided in the same way.
double FlowSolver::solveHeader(Header &header, FlowCase flowCase, Sweep sweep)
{
    const Ladder ladder = headerLadder(header, flowCase); // the resistances of the header's pipes and branches
    if (sweep == Sweep::Estimate) {
        // For the split, estimatePurgingSplit() first adapts the resistances of the branches. Otherwise, an outlet with
        // a single circuit would get too little flow. The resistance of the header is estimated with the unchanged
        // ones. The second sweep calculates both exactly.
        if (flowCase == purgeFlow)
            header.purgingSplit = estimatePurgingSplit(header, ladder);
        return estimateFlowSplit(ladder).resistance;
    }
    const std::optional<LadderSplit> split = calculateFlowSplit(ladder);
    if (!split)
        throw NoSolution{};
    if (flowCase == purgeFlow) {
        requireForwardFlow(header, *split);
        header.purgingSplit = *split;
    }
    return split->resistance;
}

// Returns a first estimate of how the purging flow divides in a header. The estimate assumes that losses grow in
// proportion to the flow, not to its square. So the branches at each outlet must be combined under the same assumption.
// Otherwise, an outlet with a single circuit would get too little flow.
LadderSplit FlowSolver::estimatePurgingSplit(const Header &header, Ladder ladder) const
{
    const auto sum = [](const std::vector<double> &rungs) { return std::accumulate(rungs.begin(), rungs.end(), 0.0); };
    std::vector<double> linearRungs;
    for (const int outlet : header.outlets)
        linearRungs.push_back(m_states[purgeFlow][outlet].branches.linearResistance());

    // Only the proportions between the rungs change. Their sum stays, so that it still suits the header's pipes.
    const double scale = sum(ladder.rungs) / sum(linearRungs);
    for (double &rung : linearRungs)
        rung *= scale;
    ladder.rungs = std::move(linearRungs);
    return estimateFlowSplit(ladder);
}

// Throws NoSolution with the key of the first branch that would have a backward flow.
void FlowSolver::requireForwardFlow(const Header &header, const LadderSplit &split) const
{
    constexpr double backwards = -1e-9; // smaller negative shares are rounding errors
    const auto isBranch = [this](int child) { return !m_units[child].isReverseReturn(); };
    for (size_t outlet = 0; outlet < header.outlets.size(); ++outlet) {
        if (split.rungShare(outlet) < backwards) {
            const Places &children = m_units[m_nodes[header.outlets[outlet]].place].children;
            throw NoSolution{m_units[*std::ranges::find_if(children, isBranch)].key};
        }
    }
}

// Calculates the flow through each element from the flow through its parent, which divides among the branches below.
//
// A reverse-return header is a chain of pipe pairs, each with branches of its own. How the flow divides along the chain
// is known already: as shares of the flow that enters the header. So `wholeFlow` of each pair is this entering flow.
void FlowSolver::distributeFlow(FlowCase flowCase)
{
    std::vector<State> &states = m_states[flowCase];
    for (size_t at = 0; at < m_nodes.size(); ++at) { // parents come before their children
        const Node &node = m_nodes[at];
        State &state = states[at];
        if (node.parent == none) {
            state.wholeFlow = m_document.flowRate[flowCase]; // each tree gets this whole flow
        } else if (node.isHeaderPair()) {
            // The parent is the pair before or the element above the header. Both have the flow that enters the header.
            state.wholeFlow = states[node.parent].wholeFlow;
        } else {
            // Branches can be connected to a header: to the element above it or to one of its pairs, the outlets. All
            // branches at an outlet together get only a share of the flow that enters the header.
            const Node &parent = m_nodes[node.parent];
            const bool isAtHeader = parent.leadsToHeader() || parent.isHeaderPair();
            const double shareOfBranches = isAtHeader ? m_headers[parent.header].branchesShare(parent.outlet) : 1;
            const double shareOfThisBranch = states[node.parent].branches.share(state.totalResistance());
            state.wholeFlow = states[node.parent].wholeFlow * (shareOfBranches * shareOfThisBranch);
        }

        // The two pipes of a header pair carry different shares of the flow. In other elements, both carry all of it.
        const ByPipe shares = node.isHeaderPair() ? m_headers[node.header].pipeShares(node.outlet) : ByPipe{1, 1};
        for (const PipeSide side : pipeSides)
            state.flow[side] = state.wholeFlow * shares[side];
    }
}

double FlowSolver::reynoldsNumber(double flowRate, double diameter, FlowCase flowCase) const
{
    const FluidInputs &fluid = m_document.fluid;
    return CalculateReynoldsNumber(fluid.fluidDensity, CalculateVelocity(flowRate, diameter), diameter,
                                   flowCase == purgeFlow ? purgingViscosity : fluid.fluidViscosity);
}

// Returns whether all results of the element are finite. Absurdly large inputs lead to infinity or not-a-number.
static bool areResultsFinite(const PipingUnit &unit, FlowCase flowCase)
{
    const FlowResults &results = unit.flowResults[flowCase];
    double sum = results.totalEquivalentResistanceCoefficient + results.localPressureDrop + results.childPressureDrop
                 + results.branchTotalPressureDrop;
    for (const Pipe &pipe : unit.pipeSection)
        sum += pipe.pipeFlowInfo[flowCase].reynoldsNumber;
    return std::isfinite(sum);
}

// Writes the results of an element to the document. Call this for the children first, because it needs their pressure
// drops. Files have two values for the drop below an element: childPressureDrop for all branches together, and
// childPressureDropMax for the worst one. They differ only by rounding, because parallel branches have the same drop.
void FlowSolver::storeElementResults(int node, FlowCase flowCase)
{
    PipingUnit &unit = m_units[m_nodes[node].place];
    const State &state = m_states[flowCase][node];

    FlowResults results;
    results.localEquivalentResistanceCoefficient = state.localResistance;
    results.childEquivalentResistanceCoefficient = state.childResistance;
    results.totalEquivalentResistanceCoefficient = state.totalResistance();
    results.localEquivalentFlowRate = state.flow[supplyPipe];
    results.localPressureDrop =
        storePipeResults(node, supplyPipe, flowCase) + storePipeResults(node, returnPipe, flowCase);

    // A reverse-return pair has only local results. Those of the whole header are stored in the element above it.
    if (!unit.isReverseReturn()) {
        results.childEquivalentFlowRate = unit.children.empty() ? 0 : state.wholeFlow; // all of it flows on to them
        results.childPressureDrop =
            CalculatePressureDropFromCoefficient(state.childResistance, results.childEquivalentFlowRate);
        if (m_nodes[node].leadsToHeader()) {
            // The pairs of a reverse-return header have no branchTotalPressureDrop of their own to compare.
            results.childPressureDropMax = results.childPressureDrop;
        } else {
            for (const int child : unit.children)
                results.childPressureDropMax = std::max(results.childPressureDropMax,
                                                        m_units[child].flowResults[flowCase].branchTotalPressureDrop);
        }
        results.branchTotalPressureDrop = results.localPressureDrop + results.childPressureDropMax;
    }

    unit.flowResults[flowCase] = results;
    if (!areResultsFinite(unit, flowCase))
        throw NoSolution{};
}

static void setCoefficientAndPressureDrop(FlowInfo &flow, double resistanceCoefficient, double flowRate)
{
    flow.resistanceCoefficient = resistanceCoefficient;
    flow.pressureDrop = CalculatePressureDropFromCoefficient(resistanceCoefficient, flowRate);
}

// Writes the results of the fitting at this place of the list. Returns its pressure drop in ft of water.
static double storeFittingResults(Fittings &fittings, int place, FlowCase flowCase, double resistancePerFoot,
                                  double flowRate)
{
    const PipeFitting &fitting = fittings.at(place);
    FlowInfo found = fitting.fittingFlowInfo[flowCase];
    setCoefficientAndPressureDrop(found, resistancePerFoot * fitting.eqvLength, flowRate);
    // Copies of an element share the memory of their fittings until one of them is written to. So a fitting whose
    // results haven't changed isn't written.
    if (found != fitting.fittingFlowInfo[flowCase])
        fittings[place].fittingFlowInfo[flowCase] = found;
    return found.pressureDrop;
}

// Writes the results of a pipe and its fittings to the document. Returns their pressure drop in ft of water.
double FlowSolver::storePipeResults(int node, PipeSide side, FlowCase flowCase)
{
    PipingUnit &unit = m_units[m_nodes[node].place];
    const State &state = m_states[flowCase][node];
    const double flowRate = state.flow[side], diameter = m_nodes[node].diameter[side];
    const double resistancePerFoot = state.resistancePerFoot[side];

    Pipe &pipe = unit.pipeSection[side];
    FlowInfo &flow = pipe.pipeFlowInfo[flowCase];
    flow.flowRate = flowRate;
    flow.velocity = CalculateVelocity(flowRate, diameter);
    flow.reynoldsNumber = reynoldsNumber(flowRate, diameter, flowCase);
    setCoefficientAndPressureDrop(flow, resistancePerFoot * (pipe.length + pipe.extraEqvLength), flowRate);

    double pressureDrop = flow.pressureDrop;
    for (int category = 0; category < unit.fittingCategoryCount; ++category) {
        if (pipeOfFittings(category) != side)
            continue;
        Fittings &fittings = unit.fittingList[category];
        for (int place = 0; place < fittings.size(); ++place)
            pressureDrop += storeFittingResults(fittings, place, flowCase, resistancePerFoot, flowRate);
    }
    return pressureDrop;
}
