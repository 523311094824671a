#pragma once

#include "core/base/Units.h"

// Units, limits and usual values for the boxes of two calculators: for the diffusivity of soil, and for the power of a
// circulation pump. The conductivity window has the boxes for the diffusivity, too.
namespace quantity {
inline constexpr Quantity soilConductivity{
    0, 1 / 0.5777892, "###0.00", "###0.00", Text::ConductivityUnitEnglish, Text::SoilConductivityUnitMetric};
inline constexpr Quantity drySpecificHeat{
    0, 4.184, "###0.000", "###0.000", Text::BtuPerPoundFahrenheit, Text::KilojoulesPerKgKelvin};
inline constexpr Quantity typedDrySpecificHeat{
    0, 4.186, "###0.000", "###0.000", Text::BtuPerPoundFahrenheit, Text::KilojoulesPerKgKelvin};
inline constexpr Quantity horsepower{0, 0.74571, "###0.0", "###0.0", Text::UnitHorsepower, Text::UnitKilowatts};
}

namespace calculatorRule {
inline constexpr FieldRule conductivity = upTo(quantity::soilConductivity, 1000).otherwise(1.3);
inline constexpr FieldRule drySpecificHeat{.quantity = &quantity::typedDrySpecificHeat, .low = 0, .high = 10000,
                                           .outside = 0.2, .insteadOfZero = 0.2, .shownAs = &quantity::drySpecificHeat};
inline constexpr FieldRule dryDensity = upTo(quantity::density, 10000).otherwise(165).zeroBecomes(100);
inline constexpr FieldRule moisture = upTo(quantity::percent, 100).otherwise(0);

inline constexpr FieldRule pumpHead = upTo(quantity::deliveryHead, 10000).otherwise(50).with(&FieldRule::aboveLow);
inline constexpr FieldRule pumpFlow = upTo(quantity::flow, 10000).otherwise(100).with(&FieldRule::aboveLow);
inline constexpr FieldRule pumpEfficiency = upTo(quantity::percent, 100).otherwise(80).with(&FieldRule::aboveLow);
}
