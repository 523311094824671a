#pragma once

#include "RequiredLength.h"

#include <vector>

// The g-function: how a field of bores answers a constant heat rate over time.
namespace modGFunction {

// g against ln(t/ts), with ts = H²/9α for bores of length H in ground of diffusivity α.
struct GFunctionTable {
    struct Row {
        double logTime = 0, g = 0;
        bool operator==(const Row &) const = default;
    };
    std::array<Row, 41> rows{}; // ln(t/ts) from -15 to 5 in steps of 0.5; all 0 without a bore length

    double at(double logTime) const; // between two rows on a cubic, beyond them the last one's value
    bool operator==(const GFunctionTable &) const = default;
};

// Where the bores stand, ready for one table after another: what doesn't depend on their length is found once.
class BoreField
{
public:
    BoreField(int rowsAcross, int rowsDown, double separation);                // a rectangular pattern, ft
    explicit BoreField(const std::vector<std::array<double, 2>> &coordinates); // x and y in metres

    int numberOfBoreholes() const { return m_bores; }

private:
    friend GFunctionTable CalculateGFunction(const BoreField &, double boreLength, double boreDiameter);

    double neighbours(double decay, double boreRadius) const;

    int m_bores;
    std::array<int, 2> m_rows{}; // of a pattern, across and down
    double m_separation = 0;     // m

    // Of any other field: pairs of bores at nearly the same distance, which answer each other alike. The nearest first.
    struct Group {
        double distance; // m
        double pairs = 0;
    };
    class Grouping;
    std::vector<Group> m_groups;
};

GFunctionTable CalculateGFunction(const BoreField &, double boreLength, double boreDiameter); // ft

// The number of the point that lies farthest from the middle of all.
size_t farthestPoint(const std::vector<std::array<double, 2>> &coordinates);

// What a neighbour at each of these distances adds at one time; distances and length in one unit.
std::vector<double> PairResponses(const std::vector<double> &distances, double boreLength, double logTime);

}

namespace modCalculations {

// The temperature penalty from the field's table, °F. Length of one bore in ft, diameter in inches.
double CalculateTemperaturePenaltyFromGFunction(const FieldInputs &, double totalLength, double boreLength,
                                                double boreholeDiameter, const modGFunction::GFunctionTable &);

// What the neighbours add to a bore's resistance for heat that set in so long ago, h·ft·°F/Btu.
double CalculateNeighbourResistance(const FieldInputs &, double days, double boreLength, double boreholeDiameter,
                                    const modGFunction::GFunctionTable &);

}
