#pragma once

#include "Hydraulics.h"
#include "PipingDocument.h"

#include <span>

struct LadderSplit;

// Thrown when no sensible flows can be found for a network.
struct NoSolution {
    QString key; // of the element that causes the failure; empty if unknown
};

// Calculates the flows and pressure drops of trees that have no fault.
//
// The flow divides according to the friction in the pipes, but the friction itself depends on the flow. So each
// calculation consists of two sweeps. The first one uses the same Reynolds number for all pipes, the second one each
// pipe's own Reynolds number from the first sweep. A sweep adds up the resistances from the circuits to the roots. Then
// it divides the flow from the roots down to the circuits.
//
// The search for the purging flow needs many sweeps. To be fast, they work on a compact copy of the elements (Node and
// State). Only the functions whose names contain "store" write results to the document.
class FlowSolver
{
public:
    // `places` are the elements of whole trees, each tree in depth-first order. Their pipe sizes are copied now.
    FlowSolver(PipingDocument &, std::span<const int> places);

    // Returns the velocity in ft/s in the slowest circuit, at the document's present purging flow.
    double slowestPurgingVelocity();

    // Writes the pipes' flows of the last slowestPurgingVelocity() to the document, and no other results.
    void storePurgingFlows();

    // Calculates all flow cases and writes all results to the document.
    void solveAndStore();

private:
    static constexpr int none = PipingNetwork::none;
    enum class Sweep { First, Second };
    using ByPipe = std::array<double, 2>;

    struct Node {
        int place;
        UnitType type;
        int parent = none, nextPair = none; // indices of nodes; nextPair: the reverse-return child
        ByPipe length{}, diameter{};        // the length includes the fittings

        // Along a reverse-return header: the shares of the header's flow that this element's two pipes and its branches
        // carry. They were found for the purge case, and all flow cases use them. In all other elements they are 1.
        ByPipe ownShares{1, 1};
        double branchesShare = 1;
    };

    // Values of a node in one flow case.
    struct State {
        ByPipe coefficientPerFoot{};
        ParallelBranches branches; // all children except a reverse-return pair
        double localCoefficient = 0, childCoefficient = 0;
        // The flow through the element in gpm. Along a reverse-return header it is the flow into the whole header.
        double wholeFlow = 0;
        ByPipe flow{};
    };

    void solveFlowCases(std::span<const FlowCase>);
    void sumResistances(FlowCase, Sweep);

    // Returns the resistance coefficient of the whole header.
    double solveHeader(int inlet, FlowCase, Sweep);
    void setHeaderShares(int inlet, const LadderSplit &, Sweep);
    void distributeFlow(FlowCase);
    double reynoldsNumber(double flowRate, double diameter, FlowCase) const;

    // Writes the results of a pipe and returns its pressure drop, including that of its fittings.
    double storePipeResults(int node, PipeSide, FlowCase);
    void storeElementResults(int node, FlowCase);

    PipingDocument &m_document;
    std::vector<PipingUnit> &m_units;
    std::vector<Node> m_nodes; // parents come before their children
    ByFlowCase<std::vector<State>> m_states;
};
