#pragma once

#include "Hydraulics.h"
#include "PipingDocument.h"

#include <span>

struct LadderSplit;

// Thrown when no sensible flows can be found for a network.
struct NoSolution {
    QString key; // the key of the element that causes the failure; empty if this element is unknown
};

// Calculates the flows and pressure drops of a piping network. Pass only trees without faults, see LayoutFaults.h.
//
// The flow divides according to the friction in the pipes, but the friction itself depends on the flow. So each
// calculation consists of two sweeps. The first sweep uses the same Reynolds number for all pipes. The second sweep
// uses the Reynolds number that each pipe had in the first one. A sweep adds up the resistances from the circuits to
// the roots of the trees. Then it divides the flow from the roots down to the circuits.
//
// The search for the purging flow needs many sweeps. So that they are fast, they work on a compact copy of the elements
// (Node and State). Only the functions whose names contain "store" write results to the document.
class FlowSolver
{
public:
    // `places` are the indexes of all elements of one or more trees, each tree in depth-first order. Create a new
    // solver after a change of pipe sizes, because this constructor copies them.
    FlowSolver(PipingDocument &, std::span<const int> places);

    // Calculates the flows for the document's present purging flow. Returns the velocity in ft/s in the slowest
    // circuit.
    double calculateSlowestPurgingVelocity();

    // Writes the flows that calculateSlowestPurgingVelocity() calculated last to the document's pipes.
    void storePurgingFlows();

    // Calculates the flows and pressure drops for all flow cases (peak load, equipment and purge), and writes them to
    // the document.
    void calculateAndStoreAllFlows();

private:
    static constexpr int none = PipingNetwork::none;
    enum class Sweep { First, Second };
    using ByPipe = std::array<double, 2>;

    struct Node {
        int place; // the element's index in the network
        UnitType type;
        int parent = none, nextPair = none; // indexes in m_nodes; nextPair is the child that is a reverse-return pair
        ByPipe length{}, diameter{};        // the length includes the equivalent length of the fittings

        // For an element of a reverse-return header: which shares of the header's flow its two pipes and its branches
        // carry. The shares are calculated for the purging flow, and all flow cases use them. For any other element
        // they are 1.
        ByPipe ownShares{1, 1};
        double branchesShare = 1;
    };

    // Values of a node in one flow case.
    struct State {
        ByPipe coefficientPerFoot{};
        ParallelBranches branches; // all children except a reverse-return pair
        double localCoefficient = 0, childCoefficient = 0;
        // The flow through the element in gpm. For an element of a reverse-return header, it is the flow that enters
        // the whole header.
        double wholeFlow = 0;
        ByPipe flow{};
    };

    void solveFlowCases(std::span<const FlowCase>);
    void sumResistances(FlowCase, Sweep);

    // Calculates how the flow divides in the reverse-return header that begins at the node `inlet`. Returns the
    // resistance coefficient of the whole header.
    double solveHeader(int inlet, FlowCase, Sweep);
    void setHeaderShares(int inlet, const LadderSplit &, Sweep);
    void distributeFlow(FlowCase);
    double reynoldsNumber(double flowRate, double diameter, FlowCase) const;

    // Writes the results of a pipe and its fittings to the document. Returns their pressure drop in ft of water.
    double storePipeResults(int node, PipeSide, FlowCase);
    void storeElementResults(int node, FlowCase);

    PipingDocument &m_document;
    std::vector<PipingUnit> &m_units;
    std::vector<Node> m_nodes; // parents come before their children
    ByFlowCase<std::vector<State>> m_states;
};
