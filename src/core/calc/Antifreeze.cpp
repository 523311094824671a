#include "Antifreeze.h"

#include <algorithm>
#include <cmath>

struct Row {
    double percentByWeight, fluidDensity, specificHeat;
};

struct Fluid {
    double specificGravity; // of the pure antifreeze, 0 for the salts
    std::array<Row, 5> rows;
};

static constexpr Row pureWater{0, 62.4, 1};

// Fluid types 1 to 6 at the listed freezing points.
static constexpr std::array<Fluid, 6> fluids{{
    {0.7913, {{pureWater, {2, 61.766, 1.022}, {6.3, 61.744, 1.027}, {10, 61.4, 1.022}, {13.6, 61.19, 1.012}}}},
    {0.7892, {{pureWater, {1.9, 62.1, 1.021}, {9, 61.3, 1.021}, {12.9, 60.9, 1.021}, {16.5, 60.5, 1.011}}}},
    {1.09678, {{pureWater, {2.5, 62.612, 1.001}, {8.8, 63.509, 0.98}, {14.6, 63.958, 0.95}, {20, 64.577, 0.9197}}}},
    {0.96527,
     {{pureWater, {5.9, 62.761, 0.9916}, {12.9, 63.21, 0.9816}, {18.3, 63.509, 0.9716}, {23.5, 63.958, 0.9608}}}},
    {0, {{pureWater, {2, 63, 0.96}, {6.4, 65.454, 0.9195}, {10.1, 67.25, 0.8815}, {13.3, 68.895, 0.8669}}}},
    {0, {{pureWater, pureWater, pureWater, {11.3, 68.895, 0.835}, {14.3, 70.84, 0.795}}}},
}};

bool alwaysByWeight(int fluidType)
{
    return fluidType == 5 || fluidType == 6;
}

std::optional<AntifreezeSolution> antifreezeSolution(int fluidType, double freezePoint, bool percentByWeight)
{
    if (fluidType == 0)
        return AntifreezeSolution{32, 100, 62.4, 1};
    const auto listed = std::find(listedFreezePoints.begin(), listedFreezePoints.end(), freezePoint);
    if (fluidType < 0 || fluidType > int(fluids.size()) || listed == listedFreezePoints.end())
        return {};
    const Fluid &fluid = fluids[size_t(fluidType - 1)];
    const Row &row = fluid.rows[size_t(listed - listedFreezePoints.begin())];
    double percent = row.percentByWeight;
    if (!percentByWeight && !alwaysByWeight(fluidType)) // as volumes of 100 lb
        percent = 100 * percent / (percent + (100 - percent) * fluid.specificGravity);
    return AntifreezeSolution{percent == 0 ? 32 : freezePoint, percent, row.fluidDensity, row.specificHeat};
}

std::optional<double> freezePointOf(int fluidType, double percentAntifreeze, bool percentByWeight)
{
    for (const double listed : listedFreezePoints) {
        const auto solution = antifreezeSolution(fluidType, listed, percentByWeight);
        if (solution && std::abs(solution->percentAntifreeze - percentAntifreeze) < 1e-6)
            return solution->freezePoint;
    }
    return {};
}
