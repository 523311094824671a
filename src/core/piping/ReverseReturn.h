#pragma once

#include <optional>
#include <vector>

// The pipes of a reverse-return header form a ladder. The flow enters at the first rung and leaves after the last one:
//
//     in ──┬── supply[0] ──┬── supply[1] ──┐
//        rung[0]         rung[1]         rung[2]
//          └── return[0] ──┴── return[1] ──┴── out
struct Ladder { // resistance coefficients; those of the rungs are above 0
    std::vector<double> rungs, supplies, returns;
};

// How the flow divides in a ladder. Each share is a part of the flow that enters. A negative share flows backwards.
struct LadderSplit {
    std::vector<double> supplyShares; // the return pipe beside each one carries the rest
    double coefficient = 0;           // resistance coefficient of the whole ladder

    double returnShare(size_t pair) const { return 1 - supplyShares[pair]; }
    double rungShare(size_t rung) const;
};

// Returns a first estimate, which assumes that losses grow in proportion to the flow.
LadderSplit estimateSplit(const Ladder &);

// Returns the exact division, with losses that grow with the square of the flow. Empty if it doesn't converge.
std::optional<LadderSplit> solveSplit(const Ladder &);
