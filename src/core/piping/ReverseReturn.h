#pragma once

#include <optional>
#include <vector>

// A reverse-return header is a ladder. The flow enters at the first rung and leaves behind the last:
//
//     in ──┬── supply[0] ──┬── supply[1] ──┐
//        rung[0]         rung[1]         rung[2]
//          └── return[0] ──┴── return[1] ──┴── out
struct Ladder { // resistance coefficients; the rungs' are above 0
    std::vector<double> rungs, supplies, returns;
};

// How the flow divides, as shares of what enters. A share below 0 runs backwards.
struct LadderSplit {
    std::vector<double> supplyShares; // the return pipe beside each carries the rest
    double coefficient = 0;           // of the whole ladder

    double returnShare(size_t pair) const { return 1 - supplyShares[pair]; }
    double rungShare(size_t rung) const;
};

LadderSplit estimateSplit(const Ladder &);             // as if losses grew in proportion to the flow
std::optional<LadderSplit> solveSplit(const Ladder &); // with its square; nothing when the steps don't settle
