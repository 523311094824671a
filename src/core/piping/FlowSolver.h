#pragma once

#include "Hydraulics.h"
#include "PipingDocument.h"
#include "ReverseReturn.h"

#include <cmath>
#include <span>

// Thrown when no sensible flows can be found for a network. The document then contains only a part of the new results.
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
    enum class Sweep { Estimate, Refine };
    using ByPipe = std::array<double, 2>; // index: PipeSide

    struct Node {
        int place; // the element's index in the network
        UnitType type;
        int parent = none;           // index in m_nodes
        ByPipe length{}, diameter{}; // the length includes the equivalent length of the fittings

        // If the element belongs to a reverse-return header: the index of this header, and which of its outlets the
        // element is.
        int header = none, outlet = 0;

        // Returns whether the element is one of the pipe pairs that form a reverse-return header.
        bool isHeaderPair() const { return type == UnitType::ReverseReturn; }
        // Returns whether the first pair of a reverse-return header lies directly below this element.
        bool leadsToHeader() const { return !isHeaderPair() && header != none; }
    };

    // A reverse-return header. Its outlets are the elements to which circuits and other branches are connected: first
    // the element above the header, then each reverse-return pair of the header.
    struct Header {
        std::vector<int> outlets; // indexes in m_nodes
        // How the purging flow divides in the header. The flows of the other cases are divided in the same way.
        LadderSplit purgingSplit = {};

        // These functions return shares of the flow that enters the header: that of all branches at an outlet together,
        // and those of a pair's two pipes. Backward flows of an estimate count as forward ones.
        double branchesShare(int outlet) const { return std::abs(purgingSplit.rungShare(outlet)); }
        ByPipe pipeShares(int outlet) const
        {
            const int pair = outlet - 1;
            return {std::abs(purgingSplit.supplyShares[pair]), std::abs(purgingSplit.returnShare(pair))};
        }
    };

    // The resistances and flows of an element in one flow case.
    struct State {
        ByPipe resistancePerFoot{};
        ParallelBranches branches; // all children except a reverse-return pair
        double localResistance = 0, childResistance = 0;
        // The flow through the element in gpm. For a reverse-return pair, it is the flow that enters the whole header.
        double wholeFlow = 0;
        ByPipe flow{};

        double totalResistance() const { return localResistance + childResistance; }
    };

    void addPairToHeaderOfParent(int pair);
    void solveFlowCases(std::span<const FlowCase>);

    void calculateResistancesAndSolveHeaders(FlowCase, Sweep);
    double calculateResistancePerFoot(double flowRate, double diameter, FlowCase, Sweep) const;
    Ladder headerLadder(const Header &, FlowCase) const;
    double solveHeader(Header &, FlowCase, Sweep);
    LadderSplit estimatePurgingSplit(const Header &, Ladder) const;
    void requireForwardFlow(const Header &, const LadderSplit &) const;
    void distributeFlow(FlowCase);
    double reynoldsNumber(double flowRate, double diameter, FlowCase) const;

    void storeElementResults(int node, FlowCase);
    double storePipeResults(int node, PipeSide, FlowCase);

    PipingDocument &m_document;
    std::vector<PipingUnit> &m_units;
    std::vector<Node> m_nodes; // parents come before their children
    std::vector<Header> m_headers;
    ByFlowCase<std::vector<State>> m_states;
};
