#pragma once

#include "RequiredLength.h"

#include <vector>

// The g-function describes how the temperature of a bore field changes over time under a constant heat rate.
namespace modGFunction {

// The values of g by the logarithm of time, ln(t/ts). The time scale is ts = H²/9α, for bores of length H in ground of
// diffusivity α.
struct GFunctionTable {
    struct Row {
        double logTime = 0, g = 0;
        bool operator==(const Row &) const = default;
    };
    std::array<Row, 41> rows{}; // rows for ln(t/ts) from -15 to 5 in steps of 0.5; all 0 if the bore length is 0

    // Returns g at this ln(t/ts), interpolated with a smooth curve through the rows. Beyond the table, returns the
    // value of its first or last row.
    double at(double logTime) const;

    bool operator==(const GFunctionTable &) const = default;
};

// The positions of the bores in a field, prepared for calculating g-functions. The preparation takes long for many
// bores, but it is valid for every bore length.
class BoreField
{
public:
    // Makes a rectangular pattern with this distance between neighbours, in ft. Throws Overflow if it has more than
    // 32767 bores.
    BoreField(int rowsAcross, int rowsDown, double separation);

    // Makes a field of bores at any points, with x and y in metres. Throws Overflow if the field extends over 100 km or
    // more.
    explicit BoreField(const std::vector<std::array<double, 2>> &coordinates);

    int numberOfBoreholes() const { return m_bores; }

private:
    friend GFunctionTable CalculateGFunction(const BoreField &, double boreLength, double boreDiameterInFeet);

    double effectOfNeighbours(double decay, double boreRadius) const;

    int m_bores;

    // The numbers of rows of a rectangular pattern, across and down. Both are 0 for a field without a pattern.
    std::array<int, 2> m_rows{};

    double m_separation = 0; // m

    // For a field without a pattern: the number of pairs of bores that lie about this distance apart. Bores that are
    // equally far apart affect each other equally, so one calculation is enough for all pairs of a group. The groups
    // are sorted by distance, the nearest first.
    struct Group {
        double distance; // m
        double pairs = 0;
    };
    class Grouping;
    std::vector<Group> m_groups;
};

// Returns the g-function of a field of bores: how much the temperature at the bores has changed after each time, if
// heat flows at a constant rate. The result is g for a single bore, plus the effect of its neighbours.
GFunctionTable CalculateGFunction(const BoreField &, double boreLength, double boreDiameterInFeet);

// Returns the number of the point that is farthest from the mean position of all points. The first point has number 1.
size_t numberOfPointFarthestFromCentre(const std::vector<std::array<double, 2>> &coordinates);

// Returns for each distance how much a neighbouring bore at this distance adds to g. `logRelativeTime` is ln(t/ts). The
// distances and the bore length have the same unit.
std::vector<double> gAddedByNeighbours(const std::vector<double> &distances, double boreLength, double logRelativeTime);

}

namespace modCalculations {

// Returns the temperature penalty of the field in °F, calculated from the field's g-function. Lengths are in ft, and
// the diameter is in inches.
double CalculateTemperaturePenaltyFromGFunction(const FieldInputs &, double totalLength, double boreLength,
                                                double boreholeDiameter, const modGFunction::GFunctionTable &);

// Returns by how much the neighbours of a bore raise the ground's thermal resistance, in h·ft·°F/Btu, after heat has
// flowed for this number of days.
double CalculateNeighbourResistance(const FieldInputs &, double days, double boreLength, double boreholeDiameter,
                                    const modGFunction::GFunctionTable &);

}
