#pragma once

#include "RequiredLength.h"

#include <limits>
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

    double at(double logTime) const; // between two rows in a straight line, beyond them the last one's value
    bool operator==(const GFunctionTable &) const = default;
};

// Where the bores stand, ready for one table after another: what doesn't depend on their length is found once.
class BoreField
{
public:
    BoreField(int rowsAcross, int rowsDown, double separation);         // a rectangular pattern, ft
    explicit BoreField(std::vector<std::array<double, 2>> coordinates); // x and y in metres

    int numberOfBoreholes() const { return m_bores; }

private:
    friend GFunctionTable CalculateGFunction(const BoreField &, double boreLength, double boreDiameter);

    // Pairs of bores at nearly the same distance, which answer each other alike. Metres.
    struct Group {
        double distance;          // of the pair seen first: it stands for all
        double nearest, farthest;
        double pairs = 0;
    };
    static constexpr unsigned noGroup = ~0u;

    // The group whose common distance lies in a stretch of 0.1 m.
    struct Stretch {
        double distance = std::numeric_limits<double>::infinity();
        unsigned group = noGroup;
    };
    template <class Visit> void forEachDistance(Visit visit) const;
    void group(double extent);
    unsigned find(double distance) const;

    int m_bores, m_rowsAcross = 0, m_rowsDown = 0;
    double m_separation = 0;                          // of a pattern
    std::vector<std::array<double, 2>> m_coordinates; // of any other field
    std::vector<Group> m_groups;                      // in the order in which they were seen
    std::vector<Stretch> m_stretches;                 // 0.1 m each, from -0.1 m on
};

GFunctionTable CalculateGFunction(const BoreField &, double boreLength, double boreDiameter); // ft

// The answer of a bore to itself and to a neighbour; radius, distance and length in one unit.
double SelfResponse(double boreRadius, double boreLength, double logTime);
double PairResponse(double distance, double boreLength, double logTime);

}

namespace modCalculations {

// The temperature penalty from the field's table, °F. Length of one bore in ft, diameter in inches.
Sides<double> CalculateTemperaturePenaltyFromGFunction(const FieldInputs &, const Sides<double> &totalLength,
                                                       double boreLength, double boreholeDiameter,
                                                       const modGFunction::GFunctionTable &);

}
