#pragma once

#include "core/base/Units.h"

// Units and number formats for values of designs, where the quantities of Units.h don't fit.
namespace quantity {
inline constexpr Quantity temperatureSwing{.factor = 5 / 9.0, .english = "###0.0", .metric = "###0.0",
                                           .englishUnit = Text::DegreesFahrenheit, .metricUnit = Text::DegreesCelsius};
inline constexpr Quantity typedMotorEfficiency = asTyped(motorEfficiency);
inline constexpr Quantity annualEnergy{.english = "#.00E+0", .metric = "#.00E+0"}; // kWh

// Trenches and slabs
inline constexpr Quantity trenchLayout{.factor = metresPerFoot, .english = "###0.0", .metric = "###0.00",
                                       .englishUnit = Text::UnitFeet, .metricUnit = Text::UnitMetres};
inline constexpr Quantity inches{.factor = 2.54, .english = "###0.0", .metric = "###0",
                                 .englishUnit = Text::UnitInches, .metricUnit = Text::UnitCentimetres};
inline constexpr Quantity fieldArea{.factor = metresPerFoot * metresPerFoot, .english = "###0.0", .metric = "###0.0",
                                    .englishUnit = Text::SquareFeet, .metricUnit = Text::SquareMetres};
inline constexpr Quantity slabLength = asTyped(exactLength), slabConductivity = asTyped(conductivity);
inline constexpr Quantity slabDiffusivity
    = asTyped({.factor = 1 / 10.7639104, .english = "###0.00", .metric = "###0.00",
               .englishUnit = Text::SquareFeetPerDay, .metricUnit = Text::SquareMetresPerDay});

// Surface water. The head loss of a circuit is given in feet per 100 feet of pipe, or in metres per 100 metres. Both
// are the same number. The head loss of a header is always given per 100 feet of pipe, in feet or in metres.
inline constexpr Quantity circuitHeadLoss
    = asTyped({.english = "###0.0", .metric = "###0.0",
               .englishUnit = Text::FeetOfHead, .metricUnit = Text::MetresOfHead});
inline constexpr Quantity headerHeadLoss
    = asTyped({.factor = metresPerFoot, .english = "###0.0", .metric = "###0.00",
               .englishUnit = Text::FeetOfHead, .metricUnit = Text::MetresOfHead});
inline constexpr Quantity headerDepth = trenchLayout;
inline constexpr Quantity leastCircuitFlow = asTyped(flow);
inline constexpr Quantity waterArea{.factor = 0.09294, .english = "######0", .metric = "######0.0",
                                    .englishUnit = Text::SquareFeet, .metricUnit = Text::SquareMetres};
}
