#pragma once

#include "Hydraulics.h"
#include "PipingDocument.h"

#include <span>

struct LadderSplit;

// Thrown when a network has no flows that make sense.
struct NoSolution {
    QString key; // of a branch that would run backwards; else empty
};

// Finds the flows and pressure drops of trees without a fault, and writes them into their elements.
//
// Friction depends on the flow that it divides, so there are two sweeps: the first with one Reynolds number for all
// pipes, the second with each pipe's own from the first. A sweep sums the resistances from the circuits up to the
// roots, then hands the flow down.
class FlowSolver
{
public:
    FlowSolver(PipingDocument &, std::vector<int> places); // whole trees, each depth first

    void solvePurge(); // only flows and velocities, which is all that a search for the purging flow needs
    void solveAll();

private:
    enum class Sweep { First, Second };

    // An element and its far end, where the flow divides between its branches and a header that goes on.
    struct Junction {
        int nextPair = PipingNetwork::none;      // the reverse-return pair among the children
        ParallelBranches branches;               // all other children
        std::array<double, 2> ownCoefficients{}; // of each pipe with its fittings
        double wholeFlow = 0; // gpm through the element; along a reverse-return header, into the whole header
        std::array<double, 2> ownShares{1, 1};   // of the whole flow, in each pipe
        double branchesShare = 1;
    };

    void sweepTwice(std::span<const FlowCase>);
    void sumResistances(FlowCase, Sweep);
    double solveHeader(int inlet, FlowCase, Sweep); // returns its coefficient
    void takeShares(int inlet, const LadderSplit &, Sweep);
    void handFlowDown(FlowCase);
    void sumPressureDrops();

    PipingDocument &m_document;
    std::vector<PipingUnit> &m_units;
    std::vector<int> m_places;
    std::vector<Junction> m_junctions; // by place
};
