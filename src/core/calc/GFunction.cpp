#include "GFunction.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"

#include <algorithm>
#include <limits>
#include <numbers>

using namespace modGFunction;

static constexpr double rowStep = 0.5; // of ln(t/ts)

double GFunctionTable::at(double logTime) const
{
    if (logTime <= rows.front().logTime)
        return rows.front().g;
    if (logTime >= rows.back().logTime)
        return rows.back().g;
    const auto slopeAt = [this](size_t row) {
        const size_t before = std::max<size_t>(row, 1) - 1, after = std::min(row + 1, rows.size() - 1);
        return (rows[after].g - rows[before].g) / double(after - before);
    };
    const size_t row = size_t((logTime - rows.front().logTime) / rowStep);
    const double part = (logTime - rows[row].logTime) / rowStep, rise = rows[row + 1].g - rows[row].g;
    const double start = slopeAt(row), end = slopeAt(row + 1);
    return rows[row].g + part * (start + part * (3 * rise - 2 * start - end + part * (start + end - 2 * rise)));
}

namespace {

// How much a neighbour's answer grows within one step of ln(t/ts): a line source of finite length below a surface that
// keeps its temperature, as a mean over the neighbour's length. The integral of J. Claesson and S. Javed, ASHRAE
// Transactions 117, 2011, by four nodes for each step.
class Growth
{
public:
    explicit Growth(double end)
    {
        constexpr double places[] = {0.0694318442029737, 0.3300094782075719, 0.6699905217924281, 0.9305681557970263};
        constexpr double weights[] = {0.1739274225687269, 0.3260725774312731, 0.3260725774312731, 0.1739274225687269};
        for (size_t i = 0; i < m_nodes.size(); ++i) {
            const double u = 1.5 * std::exp((rowStep * places[i] - end) / 2);
            m_nodes[i] = {u * u, weights[i] * rowStep * (4 * integralOfErf(u) - integralOfErf(2 * u)) / (4 * u)};
        }
    }

    double operator()(double distance) const // in lengths of a bore
    {
        double sum = 0;
        for (const auto &[decay, weight] : m_nodes)
            sum += weight * std::exp(-decay * distance * distance);
        return sum;
    }

private:
    static double integralOfErf(double x)
    {
        return x * std::erf(x) - (1 - std::exp(-x * x)) * std::numbers::inv_sqrtpi;
    }

    struct Node {
        double decay, weight;
    };
    std::array<Node, 4> m_nodes;
};

// The first terms of a series, for a radius that is small beside the length: P. Eskilson, "Thermal Analysis of Heat
// Extraction Boreholes", Lund 1987.
double selfResponse(double boreRadius, double boreLength, double logTime)
{
    const double logLength = logarithm(quotient(boreLength, boreRadius)), time = std::exp(logTime); // t/ts
    return time < 0.5 ? logLength - std::numbers::ln2 + 0.5 * logTime
                      : logLength - 1 + 1.5 * boreRadius / boreLength
                            - 1 / (24 * std::sqrt(std::numbers::pi * time * time * time));
}

}

std::vector<double> modGFunction::PairResponses(const std::vector<double> &distances, double boreLength, double logTime)
{
    std::vector<double> responses(distances.size());
    for (size_t step = 0; step < GFunctionTable().rows.size(); ++step) {
        const Growth growth(logTime - rowStep * double(step));
        for (size_t i = 0; i < distances.size(); ++i)
            responses[i] += growth(quotient(distances[i], boreLength));
    }
    return responses;
}

// Distances that differ by less than 0.1 m count as one, which is that of the pair seen first.
class BoreField::Grouping
{
public:
    explicit Grouping(double extent)
    {
        if (!(extent >= 0 && extent < 1e5)) // m
            throw RuntimeError(RuntimeError::Overflow);
        m_stretches.resize(stretchOf(extent) + 3);
    }

    void add(double x, double y, double pairs)
    {
        const double distance = std::sqrt(x * x + y * y);
        unsigned group = find(distance);
        if (group == none) {
            group = unsigned(m_groups.size());
            m_stretches[stretchOf(distance)] = {distance, group};
            m_groups.push_back({distance});
        }
        m_groups[group].pairs += pairs;
    }

    std::vector<Group> nearestFirst()
    {
        std::ranges::sort(m_groups, {}, &Group::distance);
        return std::move(m_groups);
    }

private:
    static constexpr double reach = 0.1;
    static constexpr unsigned none = ~0u;

    // The one group that can begin in a stretch as long as the reach.
    struct Stretch {
        double distance = std::numeric_limits<double>::infinity();
        unsigned group = none;
    };

    static size_t stretchOf(double distance) { return size_t(distance * (1 / reach)) + 1; }

    // The older of the groups within reach, which are two at most. This runs for every pair, hence a mask for a branch.
    unsigned find(double distance) const
    {
        const Stretch *stretch = &m_stretches[stretchOf(distance) - 1];
        unsigned found = none;
        for (int i = 0; i < 3; ++i) {
            const unsigned beyond = std::abs(distance - stretch[i].distance) >= reach;
            found = std::min(found, stretch[i].group | -beyond);
        }
        return found;
    }

    std::vector<Stretch> m_stretches; // from one before distance 0 on
    std::vector<Group> m_groups;      // in the order in which they were seen
};

// The first bore of a pattern sees every distance there is.
BoreField::BoreField(int rowsAcross, int rowsDown, double separation) : m_bores(toInt16(double(rowsAcross) * rowsDown))
{
    separation *= roughMetresPerFoot;
    Grouping grouping(separation * (rowsAcross + rowsDown));
    for (int down = 0; down < rowsDown; ++down) {
        for (int across = down == 0; across < rowsAcross; ++across) {
            const double mirrored = across > 0 && down > 0 ? 2 : 1;
            grouping.add(across * separation, down * separation,
                         mirrored * (rowsAcross - across) * (rowsDown - down));
        }
    }
    m_groups = grouping.nearestFirst();
}

static double extentOf(const std::vector<std::array<double, 2>> &coordinates)
{
    double extent = 0;
    for (int axis : {0, 1}) {
        const auto less = [axis](const auto &a, const auto &b) { return a[axis] < b[axis]; };
        const auto [first, last] = std::minmax_element(coordinates.begin(), coordinates.end(), less);
        if (first != coordinates.end())
            extent += (*last)[axis] - (*first)[axis];
    }
    return extent;
}

BoreField::BoreField(const std::vector<std::array<double, 2>> &coordinates) : m_bores(int(coordinates.size()))
{
    Grouping grouping(extentOf(coordinates));
    for (size_t i = 0; i < coordinates.size(); ++i) {
        for (size_t j = i + 1; j < coordinates.size(); ++j)
            grouping.add(coordinates[j][0] - coordinates[i][0], coordinates[j][1] - coordinates[i][1], 1);
    }
    m_groups = grouping.nearestFirst();
}

GFunctionTable modGFunction::CalculateGFunction(const BoreField &field, double boreLength, double boreDiameter)
{
    GFunctionTable table;
    const double length = boreLength * roughMetresPerFoot, boreRadius = boreDiameter / 2 * roughMetresPerFoot;
    if (length == 0)
        return table;
    double neighbours = 0;
    for (size_t row = 0; row < table.rows.size(); ++row) {
        const double logTime = -15 + rowStep * double(row);
        const Growth growth(logTime);
        for (const auto &[distance, pairs] : field.m_groups) {
            const double felt = growth(std::max(distance, boreRadius) / length);
            if (felt < 1e-12) // nor are those farther away
                break;
            neighbours += 2 * pairs / field.m_bores * felt; // each pair answers both ways
        }
        table.rows[row] = {logTime, selfResponse(boreRadius, length, logTime) + neighbours};
    }
    return table;
}

Sides<double> modCalculations::CalculateTemperaturePenaltyFromGFunction(const FieldInputs &in,
                                                                        const Sides<double> &totalLength,
                                                                        double boreLength, double boreholeDiameter,
                                                                        const GFunctionTable &table)
{
    constexpr double pi = 3.14159265359;
    const double length = metresPerFoot * boreLength; // m
    const double diffusivity = squareMetresPerSecond(in.diffusivity);
    const double characteristicTime = quotient(length * length, 9 * diffusivity);
    const double time = in.years * 365 * 86400;
    const double g = table.at(logarithm(quotient(time, characteristicTime)))
                     - logarithm(quotient(in.radiationLimit, boreholeDiameter / 12 / 2)); // at the radiation limit

    Sides<double> penalty{};
    for (int side : {cooling, heating}) {
        penalty[side] = quotientOrZero(1000 * in.annualGroundLoad * g, 2 * pi * in.conductivity * totalLength[side]);
        if (std::abs(penalty[side]) > 100)
            penalty[side] = 1000;
    }
    return penalty;
}
