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
    std::array<Row, 41> rows{}; // ln(t/ts) from -15 to 5 in steps of 0.5; all 0 if the bore length is 0

    double at(double logTime) const; // interpolates between two rows; beyond the table, returns the nearest value
    bool operator==(const GFunctionTable &) const = default;
};

// The positions of the bores in a field. The constructor prepares everything that doesn't depend on the length of the
// bores, so that tables for several lengths are calculated quickly.
class BoreField
{
public:
    BoreField(int rowsAcross, int rowsDown, double separation);                // rectangular pattern, separation in ft
    explicit BoreField(const std::vector<std::array<double, 2>> &coordinates); // x and y in metres

    int numberOfBoreholes() const { return m_bores; }

private:
    friend GFunctionTable CalculateGFunction(const BoreField &, double boreLength, double boreDiameter);

    double neighbourSum(double decay, double boreRadius) const;

    int m_bores;
    std::array<int, 2> m_rows{}; // of a rectangular pattern, across and down
    double m_separation = 0;     // m

    // For fields without a pattern: pairs of bores with nearly the same distance, which therefore affect each other
    // equally. Groups with a small distance come first.
    struct Group {
        double distance; // m
        double pairs = 0;
    };
    class Grouping;
    std::vector<Group> m_groups;
};

GFunctionTable CalculateGFunction(const BoreField &, double boreLength, double boreDiameter); // both in ft

// Returns the number of the point that lies farthest from the centre of all points. The first point has number 1.
size_t farthestPoint(const std::vector<std::array<double, 2>> &coordinates);

// Returns for each distance how much a neighbouring bore at this distance adds to g, at the time with this ln(t/ts).
// The distances and the bore length are in the same unit.
std::vector<double> PairResponses(const std::vector<double> &distances, double boreLength, double logTime);

}

namespace modCalculations {

// Returns the temperature penalty of the field in °F, calculated from its g-function. Lengths are in ft, and the
// diameter is in inches.
double CalculateTemperaturePenaltyFromGFunction(const FieldInputs &, double totalLength, double boreLength,
                                                double boreholeDiameter, const modGFunction::GFunctionTable &);

// Returns how much the neighbouring bores add to the ground's thermal resistance at a bore, in h·ft·°F/Btu, after the
// heat has flowed for this number of days.
double CalculateNeighbourResistance(const FieldInputs &, double days, double boreLength, double boreholeDiameter,
                                    const modGFunction::GFunctionTable &);

}
