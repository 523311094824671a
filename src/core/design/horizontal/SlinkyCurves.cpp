#include "SlinkyCurves.h"

#include <algorithm>
#include <array>

using Cubic = std::array<double, 4>; // constant term first
using Nodes = std::array<double, 4>;

static constexpr Nodes pitches{smallestLoopPitch, 18, 36, largestLoopPitch}, partLoads{30, 50, 70, 100};

static constexpr std::array<Cubic, 4> overPartLoad{{ // at each pitch
    {60.04141, 0.02241, -0.000387, 0.0000254},
    {76.47498, 0.08024, 0.001039, -0.0000064},
    {107.58641, -0.06748, 0.00262, -0.0000159},
    {129, 0, 0, 0}}};
static constexpr std::array<Cubic, 4> overPitch{{ // at each part load
    {31.99116, 3.34444, -0.044088, 0.0002732},
    {27.38602, 4.30166, -0.080464, 0.0006438},
    {48.00898, 2.47271, -0.023238, 0.0000876},
    {87.39849, -1.0219, 0.073747, -0.0007542}}};

static double valueOfCubic(const Cubic &curve, double x)
{
    return curve[0] + x * (curve[1] + x * (curve[2] + x * curve[3]));
}

// Calculates the values at x of the two curves whose nodes lie on both sides of `place`, and interpolates linearly
// between them. `place` must lie between the first and the last node.
static double interpolateBetweenCurves(const std::array<Cubic, 4> &curves, const Nodes &nodes, double place, double x)
{
    size_t node = 0;
    while (node < 2 && place >= nodes[node + 1])
        ++node;
    const double low = valueOfCubic(curves[node], x), high = valueOfCubic(curves[node + 1], x);
    return low + (place - nodes[node]) * (high - low) / (nodes[node + 1] - nodes[node]);
}

double slinkyFactor(double pitch, double partLoad)
{
    pitch = std::clamp(pitch, pitches.front(), pitches.back());
    partLoad = std::clamp(partLoad, partLoads.front(), partLoads.back());
    // There are curves over the part load for some pitches, and curves over the pitch for some part loads. Both
    // describe the same factor, but not with equal results, so their mean is used.
    const double byPitch = interpolateBetweenCurves(overPartLoad, pitches, pitch, partLoad);
    const double byPartLoad = interpolateBetweenCurves(overPitch, partLoads, partLoad, pitch);
    return (byPitch + byPartLoad) / 2;
}
