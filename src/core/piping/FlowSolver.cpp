#include "FlowSolver.h"

#include "ReverseReturn.h"

#include <algorithm>

static constexpr int none = PipingNetwork::none;
static constexpr double firstPassReynoldsNumber = 3000;
static constexpr double purgingViscosity = 3.7384927E-05; // lbf·s/ft²: loops are flushed with water

// Calls `visit` with the flow record and the equivalent length of a pipe, and of each fitting on it.
template <class Visit> static void forEachPart(PipingUnit &unit, PipeSide side, FlowCase flowCase, Visit visit)
{
    Pipe &pipe = unit.pipeSection[side];
    visit(pipe.pipeFlowInfo[flowCase], pipe.length + pipe.extraEqvLength);
    for (int category = 0; category < unit.fittingCategoryCount; ++category) {
        if (pipeOfFittings(category) != side)
            continue;
        for (PipeFitting &fitting : unit.fittingList[category])
            visit(fitting.fittingFlowInfo[flowCase], fitting.eqvLength);
    }
}

// Returns the coefficient of the pipe with its fittings.
static double takeResistances(PipingUnit &unit, PipeSide side, FlowCase flowCase, double reynoldsNumber, double density)
{
    const double diameter = unit.pipeSection[side].pipeDiameter[innerDiameter];
    const double perFoot = CalculatePipeResistanceCoefficient(reynoldsNumber, 1, diameter, density);
    double sum = 0;
    forEachPart(unit, side, flowCase, [&](FlowInfo &part, double length) {
        part.resistanceCoefficient = perFoot * length;
        sum += part.resistanceCoefficient;
    });
    return sum;
}

static void takeFlow(Pipe &pipe, FlowCase flowCase, double flowRate, const FluidInputs &fluid)
{
    const double diameter = pipe.pipeDiameter[innerDiameter];
    FlowInfo &flow = pipe.pipeFlowInfo[flowCase];
    flow.flowRate = flowRate;
    flow.velocity = CalculateVelocity(flowRate, diameter);
    flow.reynoldsNumber = CalculateReynoldsNumber(fluid.fluidDensity, flow.velocity, diameter,
                                                  flowCase == purgeFlow ? purgingViscosity : fluid.fluidViscosity);
}

// Returns the drop of both pipes with their fittings.
static double takePressureDrops(PipingUnit &unit, FlowCase flowCase)
{
    double sum = 0;
    for (const PipeSide side : pipeSides) {
        const double flowRate = unit.pipeSection[side].pipeFlowInfo[flowCase].flowRate;
        forEachPart(unit, side, flowCase, [&](FlowInfo &part, double) {
            part.pressureDrop = CalculatePressureDropFromCoefficient(part.resistanceCoefficient, flowRate);
            sum += part.pressureDrop;
        });
    }
    return sum;
}

// A fluid without density, or a length beyond all measure, leaves infinity or not-a-number behind.
static bool resultsAreNumbers(const PipingUnit &unit, FlowCase flowCase)
{
    double sum = unit.totalEquivalentResistanceCoefficient[flowCase] + unit.localPressureDrop[flowCase]
                 + unit.childPressureDrop[flowCase] + unit.branchTotalPressureDrop[flowCase];
    for (const Pipe &pipe : unit.pipeSection)
        sum += pipe.pipeFlowInfo[flowCase].reynoldsNumber;
    return std::isfinite(sum);
}

FlowSolver::FlowSolver(PipingDocument &document, std::vector<int> places)
    : m_document(document), m_units(document.network.units), m_places(std::move(places)), m_junctions(m_units.size())
{
    for (const int place : m_places) {
        if (m_units[place].isReverseReturn())
            m_junctions[m_units[place].parent].nextPair = place;
    }
}

void FlowSolver::solvePurge()
{
    sweepTwice(std::array{purgeFlow});
}

void FlowSolver::solveAll()
{
    sweepTwice(std::array{purgeFlow, peakLoadFlow, equipmentFlow}); // all divide a header as the first does
    sumPressureDrops();
}

void FlowSolver::sweepTwice(std::span<const FlowCase> cases)
{
    for (const Sweep sweep : {Sweep::First, Sweep::Second}) {
        for (const FlowCase flowCase : cases) {
            sumResistances(flowCase, sweep);
            handFlowDown(flowCase);
        }
    }
}

void FlowSolver::sumResistances(FlowCase flowCase, Sweep sweep)
{
    for (auto place = m_places.rbegin(); place != m_places.rend(); ++place) {
        PipingUnit &unit = m_units[*place];
        Junction &junction = m_junctions[*place];
        for (const PipeSide side : pipeSides) {
            const double own = sweep == Sweep::First ? 0 : unit.pipeSection[side].pipeFlowInfo[flowCase].reynoldsNumber;
            junction.ownCoefficients[side] = takeResistances(
                unit, side, flowCase, own > 0 ? own : firstPassReynoldsNumber, m_document.fluid.fluidDensity);
        }
        junction.branches = {};
        for (const int child : unit.children) {
            if (child != junction.nextPair)
                junction.branches.add(m_units[child].totalEquivalentResistanceCoefficient[flowCase]);
        }

        const double local = junction.ownCoefficients[supplyPipe] + junction.ownCoefficients[returnPipe];
        double below = 0;
        if (!unit.isReverseReturn())
            below = junction.nextPair == none ? junction.branches.coefficient() : solveHeader(*place, flowCase, sweep);
        unit.localEquivalentResistanceCoefficient[flowCase] = local;
        unit.childEquivalentResistanceCoefficient[flowCase] = below;
        unit.totalEquivalentResistanceCoefficient[flowCase] = local + below;
    }
}

double FlowSolver::solveHeader(int inlet, FlowCase flowCase, Sweep sweep)
{
    Ladder ladder;
    ladder.rungs.push_back(m_junctions[inlet].branches.coefficient());
    for (int pair = m_junctions[inlet].nextPair; pair != none; pair = m_junctions[pair].nextPair) {
        ladder.supplies.push_back(m_junctions[pair].ownCoefficients[supplyPipe]);
        ladder.returns.push_back(m_junctions[pair].ownCoefficients[returnPipe]);
        ladder.rungs.push_back(m_junctions[pair].branches.coefficient());
    }
    const std::optional<LadderSplit> split = sweep == Sweep::First ? estimateSplit(ladder) : solveSplit(ladder);
    if (!split)
        throw NoSolution{};
    if (flowCase == purgeFlow)
        takeShares(inlet, *split, sweep);
    return split->coefficient;
}

// The first sweep only sets Reynolds numbers, which know no direction.
void FlowSolver::takeShares(int inlet, const LadderSplit &split, Sweep sweep)
{
    constexpr double backwards = -1e-9;
    size_t rung = 0;
    for (int place = inlet; place != none; place = m_junctions[place].nextPair, ++rung) {
        Junction &junction = m_junctions[place];
        if (sweep == Sweep::Second && split.rungShare(rung) < backwards) {
            const std::vector<int> &children = m_units[place].children;
            throw NoSolution{m_units[children[children.front() == junction.nextPair ? 1 : 0]].key};
        }
        junction.branchesShare = std::abs(split.rungShare(rung));
        if (rung > 0)
            junction.ownShares = {std::abs(split.supplyShares[rung - 1]), std::abs(split.returnShare(rung - 1))};
    }
}

void FlowSolver::handFlowDown(FlowCase flowCase)
{
    for (const int place : m_places) {
        PipingUnit &unit = m_units[place];
        Junction &junction = m_junctions[place];
        junction.wholeFlow = unit.parent == none ? m_document.flowRate[flowCase] : m_junctions[unit.parent].wholeFlow;
        if (unit.parent != none && !unit.isReverseReturn()) {
            const Junction &above = m_junctions[unit.parent];
            junction.wholeFlow *=
                above.branchesShare * above.branches.share(unit.totalEquivalentResistanceCoefficient[flowCase]);
        }
        for (const PipeSide side : pipeSides)
            takeFlow(unit.pipeSection[side], flowCase, junction.wholeFlow * junction.ownShares[side], m_document.fluid);
        unit.localEquivalentFlowRate[flowCase] = junction.wholeFlow * junction.ownShares[supplyPipe];
        const bool passesAllOn = !unit.children.empty() && !unit.isReverseReturn();
        unit.childEquivalentFlowRate[flowCase] = passesAllOn ? junction.wholeFlow : 0;
    }
}

void FlowSolver::sumPressureDrops()
{
    for (auto place = m_places.rbegin(); place != m_places.rend(); ++place) {
        PipingUnit &unit = m_units[*place];
        for (const FlowCase flowCase : flowCases) {
            const double local = takePressureDrops(unit, flowCase);
            const double below = CalculatePressureDropFromCoefficient(
                unit.childEquivalentResistanceCoefficient[flowCase], unit.childEquivalentFlowRate[flowCase]);
            double worst = 0;
            for (const int child : unit.children)
                worst = std::max(worst, m_units[child].branchTotalPressureDrop[flowCase]);
            if (unit.isReverseReturn() || m_junctions[*place].nextPair != none) // the ladder knows its whole loss
                worst = below;

            unit.localPressureDrop[flowCase] = local;
            unit.childPressureDrop[flowCase] = below;
            unit.childPressureDropMax[flowCase] = worst;
            unit.branchTotalPressureDrop[flowCase] = unit.isReverseReturn() ? 0 : local + worst;
            if (!resultsAreNumbers(unit, flowCase))
                throw NoSolution{};
        }
    }
}
