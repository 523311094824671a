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

    double at(double logTime) const; // between two rows in a straight line, beyond them the last one's value
    bool operator==(const GFunctionTable &) const = default;
};

// Where the bores stand, ready for one table after another: what does not depend on their length is found once.
class BoreField
{
public:
    BoreField(int rowsAcross, int rowsDown, double separation);         // a rectangular pattern, ft
    explicit BoreField(std::vector<std::array<double, 2>> coordinates); // x and y in metres

    int numberOfBoreholes() const;
};

GFunctionTable CalculateGFunction(const BoreField &, double boreLength, double boreDiameter); // ft

}

namespace modCalculations {

// The temperature penalty from the field's table, °F. Length of one bore in ft, diameter in inches.
Sides<double> CalculateTemperaturePenaltyFromGFunction(const FieldInputs &, const Sides<double> &totalLength,
                                                       double boreLength, double boreholeDiameter,
                                                       const modGFunction::GFunctionTable &);

}
