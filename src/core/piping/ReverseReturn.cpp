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
    // Without this lower limit, pipes without flow would have the slope 0, and improveFlowSplit could divide by 0.
    constexpr double nearlyStill = 1e-12;
    return {coefficient * share * std::abs(share), 2 * coefficient * std::max(std::abs(share), nearlyStill)};
}

// Improves the shares in `split` by one step of Newton's method. Returns the largest change of a share.
//
// Two neighbouring rungs and the pipes between them form a mesh. The flow can take two ways through a mesh: through the
// supply pipe and the next rung, or through the previous rung and the return pipe. Both must have the same loss. The
// flow in a rung is the difference between the supply pipes before and after it, so neighbouring meshes affect each
// other. This gives one equation for each mesh, where change[mesh] is the change of its supply pipe's share:
//
//     (sum of the slopes of all four pipes) * change[mesh]
//         = imbalance + previousRung.slope * change[mesh - 1] + nextRung.slope * change[mesh + 1]
//
// Thomas' algorithm solves such equations.
double improveFlowSplit(LadderSplit &split, const Ladder &ladder, Loss (*loss)(double, double))
{
    const size_t meshes = ladder.supplies.size();

    // From the first mesh to the last: in each equation, change[mesh - 1] is replaced by what the equation before says.
    // Then a change only depends on that of the next mesh, which isn't known yet:
    //     change[mesh] = constantPart[mesh] + factorOfNext[mesh] * change[mesh + 1]
    std::vector<double> constantPart(meshes), factorOfNext(meshes);
    Loss previousRung = loss(ladder.rungs[0], split.rungShare(0));
    // What replaces change[mesh - 1] contains change[mesh], too. This part moves to the left side of the equation,
    // where it leaves only previousRung.slope * (1 - factorOfNext[mesh - 1]). For the first mesh, nothing is replaced.
    double restOfPreviousSlope = previousRung.slope;
    for (size_t mesh = 0; mesh < meshes; ++mesh) {
        const Loss nextRung = loss(ladder.rungs[mesh + 1], split.rungShare(mesh + 1));
        const Loss supplyPipe = loss(ladder.supplies[mesh], split.supplyShares[mesh]);
        const Loss returnPipe = loss(ladder.returns[mesh], split.returnShare(mesh));
        const double imbalance = previousRung.value + returnPipe.value - supplyPipe.value - nextRung.value;
        const double knownPartOfPrevious = mesh > 0 ? previousRung.slope * constantPart[mesh - 1] : 0;
        const double slopeWithoutNextRung = restOfPreviousSlope + supplyPipe.slope + returnPipe.slope;
        const double slopeOfMesh = slopeWithoutNextRung + nextRung.slope;
        constantPart[mesh] = (imbalance + knownPartOfPrevious) / slopeOfMesh;
        factorOfNext[mesh] = nextRung.slope / slopeOfMesh;
        // For the next mesh: nextRung.slope * (1 - factorOfNext[mesh]), without the rounding error of the subtraction.
        restOfPreviousSlope = slopeWithoutNextRung * factorOfNext[mesh];
        previousRung = nextRung;
    }

    // From the last mesh back to the first: now the change of the next mesh is known.
    double change = 0, largestChange = 0;
    for (size_t mesh = meshes; mesh-- > 0;) {
        change = constantPart[mesh] + factorOfNext[mesh] * change;
        split.supplyShares[mesh] += change;
        largestChange = std::max(largestChange, std::abs(change));
    }
    return largestChange;
}

// Returns the flow resistance coefficient of the whole ladder. This is the loss along one path: through the first rung
// and all return pipes. With the exact split, all paths have the same loss. With an estimated one they differ a little.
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
    const bool isFirst = rung == 0, isLast = rung == supplyShares.size();
    const double arriving = isFirst ? 1 : supplyShares[rung - 1];
    const double flowingOn = isLast ? 0 : supplyShares[rung];
    return arriving - flowingOn;
}

LadderSplit estimateFlowSplit(const Ladder &ladder)
{
    LadderSplit split{std::vector<double>(ladder.supplies.size())};
    improveFlowSplit(split, ladder, linearLoss);
    split.resistance = ladderFlowResistance(ladder, split);
    return split;
}

std::optional<LadderSplit> calculateFlowSplit(const Ladder &ladder)
{
    constexpr int mostSteps = 100;
    constexpr double settled = 1e-10;
    LadderSplit split = estimateFlowSplit(ladder);
    for (int step = 0; step < mostSteps; ++step) {
        if (improveFlowSplit(split, ladder, squareLoss) < settled) {
            split.resistance = ladderFlowResistance(ladder, split);
            return split;
        }
    }
    return {};
}
