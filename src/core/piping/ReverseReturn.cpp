#include "ReverseReturn.h"

#include <algorithm>
#include <cmath>

namespace {

// The pressure loss of a pipe, and how fast it grows with the pipe's share of the flow (the derivative).
struct Loss {
    double value, slope;
};

Loss linearLoss(double coefficient, double share)
{
    return {coefficient * share, coefficient};
}

Loss squareLoss(double coefficient, double share)
{
    constexpr double nearlyStill = 1e-12; // a slope of 0 would make the equations unsolvable
    return {coefficient * share * std::abs(share), 2 * coefficient * std::max(std::abs(share), nearlyStill)};
}

// Improves the shares in `split` by one step of Newton's method. Returns the largest change of a share.
//
// Two neighbouring rungs and the pipes between them form a mesh. The flow can take two ways through a mesh, and both
// must have the same loss. This gives one equation for each mesh. Each equation depends only on the two neighbouring
// meshes, so Thomas' algorithm solves them.
double improveFlowSplit(LadderSplit &split, const Ladder &ladder, Loss (*loss)(double, double))
{
    const size_t meshes = ladder.supplies.size();
    std::vector<double> change(meshes), byNextChange(meshes);
    Loss before = loss(ladder.rungs[0], split.rungShare(0));
    double slopeBefore = before.slope; // the combined slope of all meshes before the present one
    for (size_t mesh = 0; mesh < meshes; ++mesh) {
        const Loss behind = loss(ladder.rungs[mesh + 1], split.rungShare(mesh + 1));
        const Loss supply = loss(ladder.supplies[mesh], split.supplyShares[mesh]);
        const Loss back = loss(ladder.returns[mesh], split.returnShare(mesh));
        const double imbalance = before.value + back.value - supply.value - behind.value;
        const double ownSlope = slopeBefore + supply.slope + back.slope;
        const double pivot = ownSlope + behind.slope;
        change[mesh] = (imbalance + (mesh > 0 ? before.slope * change[mesh - 1] : 0)) / pivot;
        byNextChange[mesh] = behind.slope / pivot;
        slopeBefore = ownSlope * byNextChange[mesh];
        before = behind;
    }

    double largest = 0, next = 0;
    for (size_t mesh = meshes; mesh-- > 0;) {
        next = change[mesh] + byNextChange[mesh] * next;
        split.supplyShares[mesh] += next;
        largest = std::max(largest, std::abs(next));
    }
    return largest;
}

// Returns the flow resistance coefficient of the whole ladder. This is the loss along one path, through the first rung
// and all return pipes. Any other path would do, because all have the same loss.
double ladderFlowResistance(const Ladder &ladder, const LadderSplit &split)
{
    double coefficient = ladder.rungs[0] * split.rungShare(0) * split.rungShare(0);
    for (size_t pair = 0; pair < ladder.returns.size(); ++pair)
        coefficient += ladder.returns[pair] * split.returnShare(pair) * split.returnShare(pair);
    return coefficient;
}

}

double LadderSplit::rungShare(size_t rung) const
{
    return (rung == 0 ? 1 : supplyShares[rung - 1]) - (rung == supplyShares.size() ? 0 : supplyShares[rung]);
}

LadderSplit estimateFlowSplit(const Ladder &ladder)
{
    LadderSplit split{std::vector<double>(ladder.supplies.size())};
    improveFlowSplit(split, ladder, linearLoss);
    split.coefficient = ladderFlowResistance(ladder, split);
    return split;
}

std::optional<LadderSplit> calculateFlowSplit(const Ladder &ladder)
{
    constexpr int mostSteps = 100;
    constexpr double settled = 1e-10;
    LadderSplit split = estimateFlowSplit(ladder);
    for (int step = 0; step < mostSteps; ++step) {
        if (improveFlowSplit(split, ladder, squareLoss) < settled) {
            split.coefficient = ladderFlowResistance(ladder, split);
            return split;
        }
    }
    return {};
}
