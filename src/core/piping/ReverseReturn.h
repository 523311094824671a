#pragma once

#include <optional>
#include <vector>

// The pipes of a reverse-return header form a ladder, whose rungs are the circuits. The flow enters at the first rung
// and leaves after the last one:
//
//     in ──┬── supply[0] ──┬── supply[1] ──┐
//        rung[0]         rung[1]         rung[2]
//          └── return[0] ──┴── return[1] ──┴── out
struct Ladder {
    // The flow resistance coefficients of these pipes, see Hydraulics.h. Those of the rungs must be above 0.
    std::vector<double> rungs, supplies, returns;
};

// How the flow divides in a ladder of pipes. Each share is the flow in a pipe divided by the flow that enters the
// ladder. A negative share means that the pipe has a backward flow.
struct LadderSplit {
    // The share of the flow in each supply pipe. The return pipe beside it carries the rest of the flow.
    std::vector<double> supplyShares;
    double resistance = 0; // the flow resistance coefficient of all pipes of the ladder together

    double returnShare(size_t pair) const { return 1 - supplyShares[pair]; }
    double rungShare(size_t rung) const;
};

// Returns an estimate of how the flow divides. It assumes that losses grow in proportion to the flow.
LadderSplit estimateFlowSplit(const Ladder &);

// Returns exactly how the flow divides, with losses that grow with the square of the flow. Returns nothing if the
// calculation doesn't converge.
std::optional<LadderSplit> calculateFlowSplit(const Ladder &);
