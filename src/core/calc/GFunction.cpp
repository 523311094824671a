#include "GFunction.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"

#include <algorithm>
#include <numbers>

using namespace modGFunction;

static constexpr double rowStep = 0.5; // difference of ln(t/ts) between two rows of the table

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
    // A rounding error in the division could give the last row, which has no next row.
    const size_t row = std::min(size_t((logTime - rows.front().logTime) / rowStep), rows.size() - 2);
    const double part = (logTime - rows[row].logTime) / rowStep, rise = rows[row + 1].g - rows[row].g;
    const double start = slopeAt(row), end = slopeAt(row + 1);
    return rows[row].g + part * (start + part * (3 * rise - 2 * start - end + part * (start + end - 2 * rise)));
}

namespace {

// A node of a numerical integration. The effect of one bore on another is an integral over time: that of a line source
// of finite length below a surface of constant temperature, by J. Claesson and S. Javed, ASHRAE Transactions 117, 2011.
// Each step of ln(t/ts) has four nodes. Each node adds weight·exp(-decay·distance²) to the integral, where the distance
// between the bores is measured in bore lengths.
struct Node {
    double decay, weight;
};
using Step = std::array<Node, 4>;

double integralOfErf(double x)
{
    return x * std::erf(x) - (1 - std::exp(-x * x)) * std::numbers::inv_sqrtpi;
}

// Returns the four nodes of the integration step that ends at this ln(t/ts).
Step integrationStepEndingAt(double logTime)
{
    constexpr double places[] = {0.0694318442029737, 0.3300094782075719, 0.6699905217924281, 0.9305681557970263};
    constexpr double weights[] = {0.1739274225687269, 0.3260725774312731, 0.3260725774312731, 0.1739274225687269};
    Step step;
    for (size_t i = 0; i < step.size(); ++i) {
        const double u = 1.5 * std::exp((rowStep * places[i] - logTime) / 2);
        step[i] = {u * u, weights[i] * rowStep * (4 * integralOfErf(u) - integralOfErf(2 * u)) / (4 * u)};
    }
    return step;
}

constexpr double negligible = 1e-13;

// Returns g for a single bore at this ln(t/ts). The formulas are valid if the radius is much smaller than the length:
// P. Eskilson, "Thermal Analysis of Heat Extraction Boreholes", Lund 1987.
double singleBoreGFunction(double boreRadius, double boreLength, double logTime)
{
    const double logLength = logarithm(quotientOrThrow(boreLength, boreRadius)), time = std::exp(logTime); // t/ts
    return time < 0.5 ? logLength - std::numbers::ln2 + 0.5 * logTime
                      : logLength - 1 + 1.5 * boreRadius / boreLength
                            - 1 / (24 * std::sqrt(std::numbers::pi * time * time * time));
}

}

std::vector<double> modGFunction::PairResponses(const std::vector<double> &distances, double boreLength, double logTime)
{
    std::vector<double> responses(distances.size());
    for (size_t row = 0; row < GFunctionTable().rows.size(); ++row) {
        for (const auto &[decay, weight] : integrationStepEndingAt(logTime - rowStep * double(row))) {
            for (size_t i = 0; i < distances.size(); ++i) {
                const double distance = quotientOrThrow(distances[i], boreLength);
                responses[i] += weight * std::exp(-decay * distance * distance);
            }
        }
    }
    return responses;
}

BoreField::BoreField(int rowsAcross, int rowsDown, double separation)
    : m_bores(toInt16(double(rowsAcross) * rowsDown)), m_rows{rowsAcross, rowsDown},
      m_separation(separation * roughMetresPerFoot)
{
}

// Divides the pairs of bores of a field into groups of nearly equal distance. A group has the distance of its first
// pair. Another pair belongs to the group if its distance differs by less than 0.1 m.
class BoreField::Grouping
{
public:
    explicit Grouping(double extent) : m_stretches(stretchOf(extent) + 3) {}

    void add(double distance)
    {
        // This runs for every pair of bores. Calculating the index from two comparisons is faster than branching.
        const Stretch &stretch = m_stretches[stretchOf(distance)];
        unsigned group = stretch.groups[1 + (distance > stretch.upperFrom) - (distance < stretch.lowerUpTo)];
        if (group == none)
            group = begin(distance);
        ++m_groups[group].pairs;
    }

    std::vector<Group> nearestFirst()
    {
        std::ranges::sort(m_groups, {}, &Group::distance);
        return std::move(m_groups);
    }

private:
    static constexpr double reach = 0.1;
    static constexpr unsigned none = ~0u;

    // Distances are divided into stretches of 0.1 m, so that the group of a distance is found without a search. At most
    // three groups have distances in one stretch: a group that began in the stretch before, one that began in this
    // stretch and one that began in the next. The first has the distances below lowerUpTo, and the last those above
    // upperFrom.
    struct Stretch {
        double lowerUpTo = -HUGE_VAL, upperFrom = HUGE_VAL;
        // The groups that can have distances in this stretch, as indexes in m_groups. Their first distances lie in the
        // stretch before, in this stretch and in the next one.
        std::array<unsigned, 3> groups{none, none, none};
    };

    static size_t stretchOf(double distance) { return size_t(distance * (1 / reach)) + 1; }

    // Begins a new group and returns its index. This happens rarely. If the compiler put this code into the loop over
    // all pairs, that loop would be three times slower.
    [[gnu::noinline]] unsigned begin(double distance)
    {
        const unsigned group = unsigned(m_groups.size());
        m_groups.push_back({distance});
        Stretch *stretch = &m_stretches[stretchOf(distance)], &before = stretch[-1], &next = stretch[1];
        stretch->groups[1] = group;
        if (before.groups[1] == none) {
            before.groups[2] = group;
            before.upperFrom = std::max(distance - reach, before.lowerUpTo);
        }
        if (next.groups[1] == none) {
            next.groups[0] = group;
            next.lowerUpTo = std::min(distance + reach, next.upperFrom);
        }
        return group;
    }

    // The first stretch is before distance 0 and stays empty, so that each stretch has one before it.
    std::vector<Stretch> m_stretches;
    std::vector<Group> m_groups;
};

size_t modGFunction::numberOfFarthestPoint(const std::vector<std::array<double, 2>> &coordinates)
{
    std::array<double, 2> middle{};
    for (const auto &[x, y] : coordinates) {
        middle[0] += x / double(coordinates.size());
        middle[1] += y / double(coordinates.size());
    }
    const auto distance = [&](const auto &point) { return std::hypot(point[0] - middle[0], point[1] - middle[1]); };
    return size_t(std::ranges::max_element(coordinates, {}, distance) - coordinates.begin()) + 1;
}

BoreField::BoreField(const std::vector<std::array<double, 2>> &coordinates) : m_bores(int(coordinates.size()))
{
    double extent = 0;
    for (int axis : {0, 1}) {
        const auto less = [axis](const auto &a, const auto &b) { return a[axis] < b[axis]; };
        const auto [first, last] = std::minmax_element(coordinates.begin(), coordinates.end(), less);
        if (first != coordinates.end())
            extent += (*last)[axis] - (*first)[axis];
    }
    constexpr double widest = 1e5; // m
    if (!(extent < widest))
        throw RuntimeError::withMessage(RuntimeError::Overflow, modResource::GetResString(Text::GridPointsTooFarApart)
                                                               .arg(numberOfFarthestPoint(coordinates)));
    Grouping grouping(extent);
    for (size_t i = 0; i < coordinates.size(); ++i) {
        for (size_t j = i + 1; j < coordinates.size(); ++j) {
            const double x = coordinates[j][0] - coordinates[i][0], y = coordinates[j][1] - coordinates[i][1];
            grouping.add(std::sqrt(x * x + y * y));
        }
    }
    m_groups = grouping.nearestFirst();
}

// Returns the sum of exp(-decay·distance²) over the distances from a bore to all others, as a mean over all bores. For
// a rectangular pattern, this is calculated from the sums along a row and along a column.
double BoreField::neighbourSum(double decay, double boreRadius) const
{
    const auto effectAt = [&](double distance) {
        const double reached = std::max(distance, boreRadius);
        return std::exp(-decay * reached * reached);
    };
    double sum = 0;
    for (const auto &[distance, pairs] : m_groups) {
        const double share = effectAt(distance);
        if (share < negligible)
            break;
        sum += 2 * pairs / m_bores * share; // in each pair, both bores are affected
    }
    for (const int bores : m_rows) {
        double row = 0;
        for (int i = 1; i < bores; ++i) {
            const double share = effectAt(i * m_separation);
            if (share < negligible)
                break;
            row += 2 * (1 - double(i) / bores) * share;
        }
        sum += row + sum * row;
    }
    return sum;
}

GFunctionTable modGFunction::CalculateGFunction(const BoreField &field, double boreLength, double boreDiameter)
{
    GFunctionTable table;
    const double length = boreLength * roughMetresPerFoot, boreRadius = boreDiameter / 2 * roughMetresPerFoot;
    if (length == 0)
        return table;
    double neighbourSum = 0;
    for (size_t row = 0; row < table.rows.size(); ++row) {
        const double logTime = -15 + rowStep * double(row);
        if (field.numberOfBoreholes() > 1) {
            for (const auto &[decay, weight] : integrationStepEndingAt(logTime))
                neighbourSum += weight * field.neighbourSum(decay / (length * length), boreRadius);
        }
        table.rows[row] = {logTime, singleBoreGFunction(boreRadius, length, logTime) + neighbourSum};
    }
    return table;
}

static double logarithmicTime(double days, double diffusivity, double boreLength)
{
    const double length = metresPerFoot * boreLength; // m
    const double characteristicTime = quotientOrThrow(length * length, 9 * squareMetresPerSecond(diffusivity));
    return logarithm(quotientOrThrow(days * 86400, characteristicTime));
}

double modCalculations::CalculateTemperaturePenaltyFromGFunction(const FieldInputs &in, double totalLength,
                                                                 double boreLength, double boreholeDiameter,
                                                                 const GFunctionTable &table)
{
    constexpr double pi = 3.14159265359;
    // The table has g for the wall of the bore. The penalty is the change of temperature at the radiation limit. There,
    // g is smaller by the logarithm of this limit divided by the bore's radius.
    const double g = table.at(logarithmicTime(365 * in.years, in.diffusivity, boreLength))
                     - logarithm(quotientOrThrow(in.radiationLimit, boreholeDiameter / 12 / 2));
    return quotientOrZero(1000 * in.annualGroundLoad * g, 2 * pi * in.conductivity * totalLength);
}

double modCalculations::CalculateNeighbourResistance(const FieldInputs &in, double days, double boreLength,
                                                     double boreholeDiameter, const GFunctionTable &table)
{
    constexpr double pi = 3.14159265359;
    const GFunctionTable single = CalculateGFunction(BoreField(1, 1, 0), boreLength, boreholeDiameter / 12);
    const double time = logarithmicTime(days, in.diffusivity, boreLength);
    return std::max(quotientOrZero(table.at(time) - single.at(time), 2 * pi * in.conductivity), 0.0);
}
