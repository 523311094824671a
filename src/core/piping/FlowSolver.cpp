#include "FlowSolver.h"

#include "ReverseReturn.h"

#include <algorithm>
#include <limits>
#include <numeric>

static constexpr double firstPassReynoldsNumber = 3000;
// Below this Reynolds number a pipe has practically no flow. The formula for its friction would give infinity, so
// firstPassReynoldsNumber is used instead.
static constexpr double lowestReynoldsNumber = 1e-100;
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

// Returns whether all results of the element are finite. Absurdly large inputs lead to infinity or not-a-number.
static bool areResultsFinite(const PipingUnit &unit, FlowCase flowCase)
{
    double sum = unit.totalEquivalentResistanceCoefficient[flowCase] + unit.localPressureDrop[flowCase]
                 + unit.childPressureDrop[flowCase] + unit.branchTotalPressureDrop[flowCase];
    for (const Pipe &pipe : unit.pipeSection)
        sum += pipe.pipeFlowInfo[flowCase].reynoldsNumber;
    return std::isfinite(sum);
}

FlowSolver::FlowSolver(PipingDocument &document, std::span<const int> places)
    : m_document(document), m_units(document.network.units)
{
    std::vector<int> nodeAt(m_units.size());
    m_nodes.reserve(places.size());
    for (const int place : places) {
        const PipingUnit &unit = m_units[place];
        Node node{place, unit.unitType, unit.parent == none ? none : nodeAt[unit.parent]};
        for (const PipeSide side : pipeSides) {
            node.diameter[side] = unit.pipeSection[side].pipeDiameter[pipeInside];
            node.length[side] = lengthWithFittings(unit, side);
        }
        nodeAt[place] = int(m_nodes.size());
        if (unit.isReverseReturn())
            m_nodes[node.parent].nextPair = nodeAt[place];
        m_nodes.push_back(node);
    }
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
    solveFlowCases(std::array{purgeFlow, peakLoadFlow, equipmentFlow});
    for (int node = int(m_nodes.size()) - 1; node >= 0; --node) {
        for (const FlowCase flowCase : flowCases)
            storeElementResults(node, flowCase);
    }
}

void FlowSolver::solveFlowCases(std::span<const FlowCase> cases)
{
    for (const Sweep sweep : {Sweep::First, Sweep::Second}) {
        for (const FlowCase flowCase : cases) {
            sumResistances(flowCase, sweep);
            distributeFlow(flowCase);
        }
    }
}

void FlowSolver::sumResistances(FlowCase flowCase, Sweep sweep)
{
    std::vector<State> &states = m_states[flowCase];
    states.resize(m_nodes.size());
    for (State &state : states)
        state.branches = {};

    for (int at = int(m_nodes.size()) - 1; at >= 0; --at) {
        const Node &node = m_nodes[at];
        State &state = states[at];
        state.localCoefficient = 0;
        for (const PipeSide side : pipeSides) {
            const double diameter = node.diameter[side];
            const double own = sweep == Sweep::First ? 0 : reynoldsNumber(state.flow[side], diameter, flowCase);
            state.coefficientPerFoot[side] = CalculatePipeResistanceCoefficient(
                own > lowestReynoldsNumber ? own : firstPassReynoldsNumber, 1, diameter, m_document.fluid.fluidDensity);
            state.localCoefficient += state.coefficientPerFoot[side] * node.length[side];
        }
        // The resistance of a reverse-return pair isn't added to its parent here, because solveHeader calculates that
        // of the whole header.
        if (node.type == UnitType::ReverseReturn)
            continue;
        state.childCoefficient =
            node.nextPair == none ? state.branches.coefficient() : solveHeader(at, flowCase, sweep);
        if (node.parent != none)
            states[node.parent].branches.add(state.localCoefficient + state.childCoefficient);
    }
}

// Returns a first estimate of how the flow divides in a reverse-return header. The estimate assumes that losses grow in
// proportion to the flow, not to its square. `linearRungs` are the resistances of the circuits at each outlet under
// this assumption. With the true resistances, an outlet with a single circuit would get too little flow. The linear
// ones are scaled, so that their sum is the same as that of the true ones.
static LadderSplit estimateHeaderSplit(const Ladder &ladder, std::vector<double> linearRungs)
{
    const auto sum = [](const std::vector<double> &rungs) { return std::accumulate(rungs.begin(), rungs.end(), 0.0); };
    const double scale = sum(ladder.rungs) / sum(linearRungs);
    for (double &rung : linearRungs)
        rung *= scale;
    LadderSplit split = estimateFlowSplit({std::move(linearRungs), ladder.supplies, ladder.returns});
    split.coefficient = estimateFlowSplit(ladder).coefficient;
    return split;
}

double FlowSolver::solveHeader(int inlet, FlowCase flowCase, Sweep sweep)
{
    const std::vector<State> &states = m_states[flowCase];
    Ladder ladder;
    std::vector<double> linearRungs;
    const auto addOutlet = [&](const ParallelBranches &branches) {
        ladder.rungs.push_back(branches.coefficient());
        linearRungs.push_back(branches.linearCoefficient());
    };
    addOutlet(states[inlet].branches);
    for (int pair = m_nodes[inlet].nextPair; pair != none; pair = m_nodes[pair].nextPair) {
        ladder.supplies.push_back(states[pair].coefficientPerFoot[supplyPipe] * m_nodes[pair].length[supplyPipe]);
        ladder.returns.push_back(states[pair].coefficientPerFoot[returnPipe] * m_nodes[pair].length[returnPipe]);
        addOutlet(states[pair].branches);
    }
    const std::optional<LadderSplit> split =
        sweep == Sweep::First ? estimateHeaderSplit(ladder, std::move(linearRungs)) : calculateFlowSplit(ladder);
    if (!split)
        throw NoSolution{};
    if (flowCase == purgeFlow)
        setHeaderShares(inlet, *split, sweep);
    return split->coefficient;
}

// Stores how the flow divides in a header. Throws NoSolution if a branch would have a backward flow. The first sweep
// ignores this, because it is only an estimate to find the Reynolds numbers.
void FlowSolver::setHeaderShares(int inlet, const LadderSplit &split, Sweep sweep)
{
    constexpr double backwards = -1e-9;
    size_t rung = 0;
    for (int at = inlet; at != none; at = m_nodes[at].nextPair, ++rung) {
        Node &node = m_nodes[at];
        if (sweep == Sweep::Second && split.rungShare(rung) < backwards) {
            const Places &children = m_units[node.place].children;
            throw NoSolution{m_units[children[m_units[children.front()].isReverseReturn() ? 1 : 0]].key};
        }
        node.branchesShare = std::abs(split.rungShare(rung));
        if (rung > 0)
            node.ownShares = {std::abs(split.supplyShares[rung - 1]), std::abs(split.returnShare(rung - 1))};
    }
}

void FlowSolver::distributeFlow(FlowCase flowCase)
{
    std::vector<State> &states = m_states[flowCase];
    for (size_t at = 0; at < m_nodes.size(); ++at) {
        const Node &node = m_nodes[at];
        State &state = states[at];
        state.wholeFlow = node.parent == none ? m_document.flowRate[flowCase] : states[node.parent].wholeFlow;
        if (node.parent != none && node.type != UnitType::ReverseReturn) {
            state.wholeFlow *= m_nodes[node.parent].branchesShare
                               * states[node.parent].branches.share(state.localCoefficient + state.childCoefficient);
        }
        for (const PipeSide side : pipeSides)
            state.flow[side] = state.wholeFlow * node.ownShares[side];
    }
}

double FlowSolver::reynoldsNumber(double flowRate, double diameter, FlowCase flowCase) const
{
    const FluidInputs &fluid = m_document.fluid;
    return CalculateReynoldsNumber(fluid.fluidDensity, CalculateVelocity(flowRate, diameter), diameter,
                                   flowCase == purgeFlow ? purgingViscosity : fluid.fluidViscosity);
}

double FlowSolver::storePipeResults(int node, PipeSide side, FlowCase flowCase)
{
    PipingUnit &unit = m_units[m_nodes[node].place];
    const State &state = m_states[flowCase][node];
    Pipe &pipe = unit.pipeSection[side];
    FlowInfo &flow = pipe.pipeFlowInfo[flowCase];
    flow.flowRate = state.flow[side];
    flow.velocity = CalculateVelocity(flow.flowRate, m_nodes[node].diameter[side]);
    flow.reynoldsNumber = reynoldsNumber(flow.flowRate, m_nodes[node].diameter[side], flowCase);

    const auto withLoss = [&](FlowInfo part, double length) {
        part.resistanceCoefficient = state.coefficientPerFoot[side] * length;
        part.pressureDrop = CalculatePressureDropFromCoefficient(part.resistanceCoefficient, flow.flowRate);
        return part;
    };
    flow = withLoss(flow, pipe.length + pipe.extraEqvLength);
    double pressureDrop = flow.pressureDrop;
    for (int category = 0; category < unit.fittingCategoryCount; ++category) {
        Fittings &fittings = unit.fittingList[category];
        for (int place = 0; pipeOfFittings(category) == side && place < fittings.size(); ++place) {
            const PipeFitting &fitting = fittings.at(place);
            const FlowInfo found = withLoss(fitting.fittingFlowInfo[flowCase], fitting.eqvLength);
            // Copies of an element share the memory of their fittings until one of them is written to. So fittings
            // whose results haven't changed aren't written.
            if (found != fitting.fittingFlowInfo[flowCase])
                fittings[place].fittingFlowInfo[flowCase] = found;
            pressureDrop += found.pressureDrop;
        }
    }
    return pressureDrop;
}

// Writes the results of an element to the document. Call this for the children first, because it needs their pressure
// drops.
void FlowSolver::storeElementResults(int node, FlowCase flowCase)
{
    PipingUnit &unit = m_units[m_nodes[node].place];
    const State &state = m_states[flowCase][node];
    const double childFlow = unit.children.empty() || unit.isReverseReturn() ? 0 : state.wholeFlow;
    const double localDrop =
        storePipeResults(node, supplyPipe, flowCase) + storePipeResults(node, returnPipe, flowCase);
    const double childDrop = CalculatePressureDropFromCoefficient(state.childCoefficient, childFlow);
    double worstBranch = 0;
    if (unit.isReverseReturn() || m_nodes[node].nextPair != none) {
        worstBranch = childDrop; // all paths through a reverse-return header have the same pressure drop
    } else {
        for (const int child : unit.children)
            worstBranch = std::max(worstBranch, m_units[child].branchTotalPressureDrop[flowCase]);
    }

    unit.localEquivalentResistanceCoefficient[flowCase] = state.localCoefficient;
    unit.childEquivalentResistanceCoefficient[flowCase] = state.childCoefficient;
    unit.totalEquivalentResistanceCoefficient[flowCase] = state.localCoefficient + state.childCoefficient;
    unit.localEquivalentFlowRate[flowCase] = state.flow[supplyPipe];
    unit.childEquivalentFlowRate[flowCase] = childFlow;
    unit.localPressureDrop[flowCase] = localDrop;
    unit.childPressureDrop[flowCase] = childDrop;
    unit.childPressureDropMax[flowCase] = worstBranch;
    unit.branchTotalPressureDrop[flowCase] = unit.isReverseReturn() ? 0 : localDrop + worstBranch;
    if (!areResultsFinite(unit, flowCase))
        throw NoSolution{};
}
