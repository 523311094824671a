#pragma once

#include "core/base/Units.h"

// Units and number formats for values of designs, where the quantities of Units.h don't fit.
namespace quantity {
inline constexpr Quantity temperatureSwing{
    0, 5 / 9.0, "###0.0", "###0.0", Text::DegreesFahrenheit, Text::DegreesCelsius};
inline constexpr Quantity typedMotorEfficiency = asTyped(motorEfficiency);
inline constexpr Quantity annualEnergy{0, 1, "#.00E+0", "#.00E+0"}; // kWh

// Trenches and slabs
inline constexpr Quantity trenchLayout{0, metresPerFoot, "###0.0", "###0.00", Text::UnitFeet, Text::UnitMetres};
inline constexpr Quantity inches{0, 2.54, "###0.0", "###0", Text::UnitInches, Text::UnitCentimetres};
inline constexpr Quantity fieldArea{
    0, metresPerFoot * metresPerFoot, "###0.0", "###0.0", Text::SquareFeet, Text::SquareMetres};
inline constexpr Quantity slabLength = asTyped(exactLength), slabConductivity = asTyped(conductivity);
inline constexpr Quantity slabDiffusivity
    = asTyped({0, 1 / 10.7639104, "###0.00", "###0.00", Text::SquareFeetPerDay, Text::SquareMetresPerDay});

// Surface water. The head loss of a circuit is given in feet per 100 feet of pipe, or in metres per 100 metres. Both
// are the same number. The head loss of a header is always given per 100 feet of pipe, in feet or in metres.
inline constexpr Quantity circuitHeadLoss
    = asTyped({0, 1, "###0.0", "###0.0", Text::FeetOfHead, Text::MetresOfHead});
inline constexpr Quantity headerHeadLoss
    = asTyped({0, metresPerFoot, "###0.0", "###0.00", Text::FeetOfHead, Text::MetresOfHead});
inline constexpr Quantity headerDepth = trenchLayout;
inline constexpr Quantity leastCircuitFlow = asTyped(flow);
inline constexpr Quantity waterArea{0, 0.09294, "######0", "######0.0", Text::SquareFeet, Text::SquareMetres};
}
