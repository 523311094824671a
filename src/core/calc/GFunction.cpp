#include "GFunction.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"

#include <algorithm>
#include <numbers>

using namespace modGFunction;

static constexpr double reach = 0.1; // distances that differ by less count as one, m

double GFunctionTable::at(double logTime) const
{
    if (logTime <= rows.front().logTime)
        return rows.front().g;
    if (logTime >= rows.back().logTime)
        return rows.back().g;
    const size_t row = size_t(2 * (logTime + 15));
    const double part = 2 * (logTime - rows[row].logTime);
    return (1 - part) * rows[row].g + part * rows[row + 1].g;
}

// A line source of finite length answers with a term of the place and one of the time, each in a short-time and a
// long-time form: after P. Eskilson, "Thermal Analysis of Heat Extraction Boreholes", Lund 1987.
struct PlaceTerms {
    double early = 0, late = 0;
};

// At the bore's own wall: the first terms of a series, for a radius that is small beside the length.
static PlaceTerms atWall(double boreRadius, double boreLength)
{
    const double early = logarithm(quotient(boreLength, boreRadius));
    return {early, early - 1 + 1.5 * boreRadius / boreLength};
}

// At a neighbour x lengths away: in the end the mean over its whole length, which is
// 2 asinh(1/x) - asinh(2/x) - 2 sqrt(1 + x²) + sqrt(4 + x²) / 2 + 3x/2.
static PlaceTerms atNeighbour(double distance, double boreLength)
{
    const double early = logarithm(quotient(boreLength, distance)), x = distance / boreLength;
    const double one = std::sqrt(1 + x * x), two = std::sqrt(4 + x * x);
    return {early, early + std::log((1 + one) * (1 + one) / (2 + two)) - 2 * one + 0.5 * two + 1.5 * x};
}

struct TimeTerm {
    bool isLate;
    double value;

    explicit TimeTerm(double logTime)
    {
        const double time = std::exp(logTime); // t/ts
        isLate = time >= 0.5;
        value = isLate ? -1 / (24 * std::sqrt(3.14159 * time * time * time)) : 0.5 * logTime - std::numbers::ln2;
    }
    double operator()(const PlaceTerms &place, double pairs = 1) const
    {
        return (isLate ? place.late : place.early) + pairs * value;
    }
};

// A neighbour is felt from t = r²/α on; one that just reaches the limit, but for rounding, is not. Where a group's
// common distance is the longer one, t = r²/81α holds for that.
static double feltWithin(double boreLength, double logTime)
{
    return boreLength / 3 * std::exp(logTime / 2) * (1 - 0.5e-9);
}

static double feltAs(double distance, double commonDistance)
{
    return std::max(distance, commonDistance / 9);
}

double modGFunction::SelfResponse(double boreRadius, double boreLength, double logTime)
{
    return TimeTerm(logTime)(atWall(boreRadius, boreLength));
}

double modGFunction::PairResponse(double distance, double boreLength, double logTime)
{
    if (feltAs(0, distance) >= feltWithin(boreLength, logTime))
        return 0;
    return TimeTerm(logTime)(atNeighbour(distance, boreLength));
}

BoreField::BoreField(int rowsAcross, int rowsDown, double separation)
    : m_bores(toInt16(double(rowsAcross) * rowsDown)), m_rowsAcross(rowsAcross), m_rowsDown(rowsDown),
      m_separation(separation * roughMetresPerFoot)
{
    group(m_separation * (rowsAcross + rowsDown));
}

BoreField::BoreField(std::vector<std::array<double, 2>> coordinates)
    : m_bores(int(coordinates.size())), m_coordinates(std::move(coordinates))
{
    double extent = 0;
    for (int axis : {0, 1}) {
        const auto less = [axis](const auto &a, const auto &b) { return a[axis] < b[axis]; };
        const auto [first, last] = std::minmax_element(m_coordinates.begin(), m_coordinates.end(), less);
        if (first != m_coordinates.end())
            extent += (*last)[axis] - (*first)[axis];
    }
    group(extent);
}

// Passes the distance and the number of pairs that have it. In a pattern the first bore sees every distance there is.
template <class Visit> void BoreField::forEachDistance(Visit visit) const
{
    for (int down = 0; down < m_rowsDown; ++down) {
        for (int across = down == 0; across < m_rowsAcross; ++across) {
            const double x = across * m_separation, y = down * m_separation;
            const double mirrored = across > 0 && down > 0 ? 2 : 1;
            visit(std::sqrt(x * x + y * y), mirrored * (m_rowsAcross - across) * (m_rowsDown - down));
        }
    }
    for (size_t i = 0; i < m_coordinates.size(); ++i) {
        for (size_t j = i + 1; j < m_coordinates.size(); ++j) {
            const double x = m_coordinates[j][0] - m_coordinates[i][0], y = m_coordinates[j][1] - m_coordinates[i][1];
            visit(std::sqrt(x * x + y * y), 1);
        }
    }
}

static size_t stretchOf(double distance)
{
    return size_t(distance * (1 / reach)) + 1;
}

// The older of the groups within reach, which are two at most. This runs for every pair, hence a mask for a branch.
unsigned BoreField::find(double distance) const
{
    const Stretch *stretch = &m_stretches[stretchOf(distance) - 1];
    unsigned found = noGroup;
    for (int i = 0; i < 3; ++i) {
        const unsigned beyond = std::abs(distance - stretch[i].distance) >= reach;
        found = std::min(found, stretch[i].group | -beyond);
    }
    return found;
}

void BoreField::group(double extent)
{
    if (!(extent >= 0 && extent < 1e5)) // m
        throw RuntimeError(RuntimeError::Overflow);
    m_stretches.resize(stretchOf(extent) + 3);
    forEachDistance([this](double distance, double pairs) {
        unsigned group = find(distance);
        if (group == noGroup) {
            group = unsigned(m_groups.size());
            m_stretches[stretchOf(distance)] = {distance, group};
            m_groups.push_back({distance, distance, distance});
        }
        Group &found = m_groups[group];
        found.nearest = std::min(found.nearest, distance);
        found.farthest = std::max(found.farthest, distance);
        found.pairs += pairs;
    });
}

GFunctionTable modGFunction::CalculateGFunction(const BoreField &field, double boreLength, double boreDiameter)
{
    GFunctionTable table;
    const double length = boreLength * roughMetresPerFoot, boreRadius = boreDiameter / 2 * roughMetresPerFoot;
    if (length == 0)
        return table;
    std::array<double, 41> limits;
    for (size_t row = 0; row < limits.size(); ++row) {
        table.rows[row].logTime = -15 + 0.5 * double(row);
        limits[row] = feltWithin(length, table.rows[row].logTime);
    }

    // The pairs by the row that first feels them, as sums of what their response needs.
    struct Felt {
        double pairs = 0;
        PlaceTerms places;
    };
    std::array<Felt, 42> felt{};
    const auto firstRow = [&](double distance, double common) {
        return size_t(std::upper_bound(limits.begin(), limits.end(), feltAs(distance, common)) - limits.begin());
    };
    const auto add = [&](size_t row, const PlaceTerms &place, double pairs) {
        felt[row].pairs += pairs;
        felt[row].places.early += pairs * place.early;
        felt[row].places.late += pairs * place.late;
    };
    const auto common = [&](const BoreField::Group &group) {
        return group.distance == 0 ? boreRadius : group.distance;
    };

    std::vector<PlaceTerms> places(field.m_groups.size());
    std::vector<bool> divided(field.m_groups.size());
    std::vector<char> nearLimit(field.m_stretches.size());
    bool anyDivided = false;
    for (size_t i = 0; i < divided.size(); ++i) {
        const BoreField::Group &group = field.m_groups[i];
        places[i] = atNeighbour(common(group), length);
        const size_t row = firstRow(group.nearest, common(group));
        divided[i] = row != firstRow(group.farthest, common(group));
        if (!divided[i]) {
            add(row, places[i], group.pairs);
            continue;
        }
        anyDivided = true;
        std::fill(nearLimit.begin() + stretchOf(group.nearest), nearLimit.begin() + stretchOf(group.farthest) + 1, 1);
    }
    if (anyDivided) {
        field.forEachDistance([&](double distance, double pairs) {
            if (!nearLimit[stretchOf(distance)])
                return;
            const unsigned i = field.find(distance);
            if (divided[i])
                add(firstRow(distance, common(field.m_groups[i])), places[i], pairs);
        });
    }

    Felt sum;
    for (size_t row = 0; row < limits.size(); ++row) {
        sum.pairs += felt[row].pairs;
        sum.places.early += felt[row].places.early;
        sum.places.late += felt[row].places.late;
        const TimeTerm response(table.rows[row].logTime);
        table.rows[row].g = response(atWall(boreRadius, length));
        if (sum.pairs > 0) // each pair answers both ways
            table.rows[row].g += 2 * response(sum.places, sum.pairs) / field.m_bores;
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
