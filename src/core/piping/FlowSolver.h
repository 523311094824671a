#pragma once

#include "Hydraulics.h"
#include "PipingDocument.h"

#include <span>

struct LadderSplit;

// Thrown when a network has no flows that make sense.
struct NoSolution {
    QString key; // of a branch that would run backwards; else empty
};

// Finds the flows and pressure drops of trees without a fault.
//
// Friction depends on the flow that it divides, so there are two sweeps: the first with one Reynolds number for all
// pipes, the second with each pipe's own from the first. A sweep sums the resistances from the circuits up to the
// roots, then hands the flow down. A search for the purging flow sweeps often, so this works on a digest of the
// elements that is small enough for the processor's cache, and writes into them only when asked.
class FlowSolver
{
public:
    FlowSolver(PipingDocument &, std::span<const int> places); // whole trees, each depth first; takes their sizes now

    double slowestPurgingVelocity(); // of the circuits, at the document's present purging flow
    void storePurgingFlows();        // those that this was found with; nothing else

    void solveAndStore(); // all results of all flow cases

private:
    static constexpr int none = PipingNetwork::none;
    enum class Sweep { First, Second };
    using ByPipe = std::array<double, 2>;

    struct Node {
        int place;
        UnitType type;
        int parent = none, nextPair = none; // nodes; the second is the reverse-return pair among its children
        ByPipe length{}, diameter{};        // the length with that of the fittings

        // Of the whole flow. Along a reverse-return header all flow cases divide it as the purge case does.
        ByPipe ownShares{1, 1};
        double branchesShare = 1;
    };

    // A node in one flow case.
    struct State {
        ByPipe coefficientPerFoot{};
        ParallelBranches branches; // all children but a reverse-return pair
        double localCoefficient = 0, childCoefficient = 0;
        double wholeFlow = 0;      // gpm through the element; along a reverse-return header, into the whole header
        ByPipe flow{};
    };

    void sweepTwice(std::span<const FlowCase>);
    void sumResistances(FlowCase, Sweep);
    double solveHeader(int inlet, FlowCase, Sweep); // returns its coefficient
    void takeShares(int inlet, const LadderSplit &, Sweep);
    void handFlowDown(FlowCase);
    double reynoldsNumber(double flowRate, double diameter, FlowCase) const;
    double storePipe(int node, PipeSide, FlowCase); // returns its pressure drop with that of its fittings
    void storeElement(int node, FlowCase);

    PipingDocument &m_document;
    std::vector<PipingUnit> &m_units;
    std::vector<Node> m_nodes; // parents before their children
    ByFlowCase<std::vector<State>> m_states;
};
