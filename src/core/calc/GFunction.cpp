#include "GFunction.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"

#include <algorithm>
#include <numbers>

using namespace modGFunction;

static constexpr double rowStep = 0.5; // difference of ln(t/ts) between two rows of the table
static constexpr size_t rowCount = std::tuple_size_v<decltype(GFunctionTable::rows)>;
static constexpr double pi = 3.14159265359; // rounded, because results must stay the same to the last digit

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
    // The cubic polynomial that has the values and the slopes of both rows.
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

// Returns the four nodes of the integration step that ends at this ln(t/ts). The places and weights are those of
// Gauss-Legendre quadrature on the interval from 0 to 1.
Step integrationStepEndingAt(double logRelativeTime)
{
    constexpr double places[] = {0.0694318442029737, 0.3300094782075719, 0.6699905217924281, 0.9305681557970263};
    constexpr double weights[] = {0.1739274225687269, 0.3260725774312731, 0.3260725774312731, 0.1739274225687269};
    Step step;
    for (size_t i = 0; i < step.size(); ++i) {
        const double logTimeOfNode = logRelativeTime - rowStep * places[i];
        // The heat has spread as far as 2√(αt). This is the bore length divided by this distance. With ts = H²/9α, it
        // follows from t/ts alone.
        const double length = 1.5 * std::exp(-logTimeOfNode / 2);
        // For a bore without end, this would be 2 · length. The end and the surface make its effect smaller.
        const double ofFiniteBore = 4 * integralOfErf(length) - integralOfErf(2 * length);
        step[i] = {.decay = length * length, .weight = weights[i] * rowStep * ofFiniteBore / (4 * length)};
    }
    return step;
}

constexpr double negligible = 1e-13;

// Returns g for a single bore at this ln(t/ts). The formulas are valid if the radius is much smaller than the length:
// P. Eskilson, "Thermal Analysis of Heat Extraction Boreholes", Lund 1987.
double singleBoreGFunction(double boreRadius, double boreLength, double logRelativeTime)
{
    const double logLength = logarithm(quotientOrThrow(boreLength, boreRadius));
    const double time = std::exp(logRelativeTime); // t/ts
    return time < 0.5 ? logLength - std::numbers::ln2 + 0.5 * logRelativeTime
                      : logLength - 1 + 1.5 * boreRadius / boreLength
                            - 1 / (24 * std::sqrt(std::numbers::pi * time * time * time));
}

}

std::vector<double> modGFunction::gAddedByNeighbours(const std::vector<double> &distances, double boreLength,
                                                     double logRelativeTime)
{
    std::vector<double> responses(distances.size());
    // The response is an integral over time. It is calculated in steps, from the last to the first. The first step is
    // so early that no heat has reached a neighbour yet.
    for (size_t step = 0; step < rowCount; ++step) {
        for (const auto &[decay, weight] : integrationStepEndingAt(logRelativeTime - rowStep * double(step))) {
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
    static size_t stretchOf(double distance) { return size_t(distance * (1 / reach)) + 1; }

    // Begins a new group and returns its index. This happens rarely. If the compiler put this code into the loop over
    // all pairs, that loop would be three times slower.
    //
    // The group also gets the distances of both neighbouring stretches that lie within its reach, unless they already
    // belong to an older group. If a group began in such a stretch, all distances there have their group.
    [[gnu::noinline]] unsigned begin(double distance)
    {
        const unsigned group = unsigned(m_groups.size());
        m_groups.push_back({distance});
        const size_t place = stretchOf(distance);
        m_stretches[place].groups[1] = group;
        if (Stretch &before = m_stretches[place - 1]; before.groups[1] == none) {
            before.groups[2] = group;
            before.upperFrom = std::max(distance - reach, before.lowerUpTo);
        }
        if (Stretch &next = m_stretches[place + 1]; next.groups[1] == none) {
            next.groups[0] = group;
            next.lowerUpTo = std::min(distance + reach, next.upperFrom);
        }
        return group;
    }

    // The first stretch is before distance 0 and stays empty, so that each stretch has one before it.
    std::vector<Stretch> m_stretches;
    std::vector<Group> m_groups;
};

size_t modGFunction::numberOfPointFarthestFromCentre(const std::vector<std::array<double, 2>> &coordinates)
{
    std::array<double, 2> middle{};
    for (const auto &[x, y] : coordinates) {
        middle[0] += x / double(coordinates.size());
        middle[1] += y / double(coordinates.size());
    }
    const auto distance = [&](const auto &point) { return std::hypot(point[0] - middle[0], point[1] - middle[1]); };
    return size_t(std::ranges::max_element(coordinates, {}, distance) - coordinates.begin()) + 1;
}

// Makes a field of bores at any points. Counts how many pairs of bores lie at each distance.
BoreField::BoreField(const std::vector<std::array<double, 2>> &coordinates) : m_bores(int(coordinates.size()))
{
    double extent = 0; // width plus height of the field, because no two bores can be farther apart
    for (int axis : {0, 1}) {
        const auto less = [axis](const auto &a, const auto &b) { return a[axis] < b[axis]; };
        const auto [first, last] = std::minmax_element(coordinates.begin(), coordinates.end(), less);
        if (first != coordinates.end())
            extent += (*last)[axis] - (*first)[axis];
    }
    constexpr double widest = 1e5; // m
    const bool isUsable = extent < widest; // false also if the extent isn't a number
    if (!isUsable)
        throw RuntimeError::withMessage(RuntimeError::Overflow, modResource::GetResString(Text::GridPointsTooFarApart)
                                                               .arg(numberOfPointFarthestFromCentre(coordinates)));
    Grouping grouping(extent);
    for (size_t i = 0; i < coordinates.size(); ++i) {
        for (size_t j = i + 1; j < coordinates.size(); ++j) {
            const double x = coordinates[j][0] - coordinates[i][0], y = coordinates[j][1] - coordinates[i][1];
            grouping.add(std::sqrt(x * x + y * y));
        }
    }
    m_groups = grouping.nearestFirst();
}

// Returns exp(-decay·distance²). Bores at the same place affect each other at the distance of their radius.
static double effectAt(double distance, double decay, double boreRadius)
{
    const double reached = std::max(distance, boreRadius);
    return std::exp(-decay * reached * reached);
}

// Returns the sum of exp(-decay·distance²) over the distances from a bore to the others in a row of bores, as a mean
// over all bores of the row.
static double meanEffectOfNeighboursInRow(int bores, double separation, double decay, double boreRadius)
{
    double sum = 0;
    for (int apart = 1; apart < bores; ++apart) {
        const double effect = effectAt(apart * separation, decay, boreRadius);
        if (effect < negligible)
            break;
        sum += 2 * (1 - double(apart) / bores) * effect;
    }
    return sum;
}

// Returns the sum of exp(-decay·distance²) over the distances from a bore to all others, as a mean over all bores.
// Several bores may be at the same place, so a distance below the radius of a bore is taken as this radius.
double BoreField::effectOfNeighbours(double decay, double boreRadius) const
{
    const bool isRectangular = m_rows != std::array{0, 0};
    if (isRectangular) {
        const double across = meanEffectOfNeighboursInRow(m_rows[0], m_separation, decay, boreRadius);
        const double down = meanEffectOfNeighboursInRow(m_rows[1], m_separation, decay, boreRadius);
        // In a rectangular pattern, distance² is x² + y², so the effect of a bore is the product of an effect across
        // and one down. Together with the bore itself, whose effect is 1, all bores have the effect
        // (1 + across)·(1 + down). This is the effect without that 1.
        return across + (down + across * down);
    }
    double sum = 0;
    for (const auto &[distance, pairs] : m_groups) {
        const double effect = effectAt(distance, decay, boreRadius);
        if (effect < negligible) // the groups are sorted by distance, so the effect of all others is smaller still
            break;
        sum += 2 * pairs / m_bores * effect; // in each pair, both bores are affected
    }
    return sum;
}

// Calculates the g-function of a bore field. It tells how the ground at the bores warms up or cools down over the
// years, if heat flows at a constant rate. The change is that around a single bore, plus the effect of its neighbours.
GFunctionTable modGFunction::CalculateGFunction(const BoreField &field, double boreLength, double boreDiameterInFeet)
{
    GFunctionTable table;
    // The factor is a little too small, but all results so far are based on it.
    const double length = boreLength * roughMetresPerFoot, boreRadius = boreDiameterInFeet / 2 * roughMetresPerFoot;
    if (length == 0)
        return table;
    constexpr double firstLogTime = -15; // the rows have logarithms of time, relative to a time scale of the bore
    double ofNeighbours = 0;
    for (size_t row = 0; row < table.rows.size(); ++row) {
        const double logTime = firstLogTime + rowStep * double(row);
        if (field.numberOfBoreholes() > 1) {
            // The effect of the neighbours is an integral over time, so each row adds a part to that of the row before.
            // The part is a weighted sum over a few moments. At each of them, the effect of a bore decreases with its
            // distance as exp(-decay·distance²), where the distance is measured in bore lengths.
            for (const auto &[decay, weight] : integrationStepEndingAt(logTime)) {
                const double decayPerSquareMetre = decay / (length * length);
                ofNeighbours += weight * field.effectOfNeighbours(decayPerSquareMetre, boreRadius);
            }
        }
        table.rows[row] = {logTime, singleBoreGFunction(boreRadius, length, logTime) + ofNeighbours};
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
    // The table has g for the wall of the bore. The penalty is the change of temperature at the radiation limit. There,
    // g is smaller by the logarithm of this limit divided by the bore's radius.
    const double g = table.at(logarithmicTime(365 * in.years, in.diffusivity, boreLength))
                     - logarithm(quotientOrThrow(in.radiationLimit, boreholeDiameter / 12 / 2));
    return quotientOrZero(1000 * in.annualGroundLoad * g, 2 * pi * in.conductivity * totalLength);
}

double modCalculations::CalculateNeighbourResistance(const FieldInputs &in, double days, double boreLength,
                                                     double boreholeDiameter, const GFunctionTable &table)
{
    const GFunctionTable single = CalculateGFunction(BoreField(1, 1, 0), boreLength, boreholeDiameter / 12);
    const double time = logarithmicTime(days, in.diffusivity, boreLength);
    return std::max(quotientOrZero(table.at(time) - single.at(time), 2 * pi * in.conductivity), 0.0);
}
