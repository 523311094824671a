#pragma once

#include "core/base/Units.h"

// Units, limits and usual values for the boxes of two calculators: for the diffusivity of soil, and for the power of a
// circulation pump. The conductivity window has the boxes for the diffusivity, too.
namespace quantity {
inline constexpr Quantity soilConductivity{.factor = 1 / 0.5777892, .english = "###0.00", .metric = "###0.00",
                                           .englishUnit = Text::ConductivityUnitEnglish,
                                           .metricUnit = Text::SoilConductivityUnitMetric};
inline constexpr Quantity drySpecificHeat{.factor = 4.184, .english = "###0.000", .metric = "###0.000",
                                          .englishUnit = Text::BtuPerPoundFahrenheit,
                                          .metricUnit = Text::KilojoulesPerKgKelvin};
// Only for typed values, which are converted with a slightly different factor than shown ones.
inline constexpr Quantity typedDrySpecificHeat{.factor = 4.186, .english = "###0.000", .metric = "###0.000",
                                               .englishUnit = Text::BtuPerPoundFahrenheit,
                                               .metricUnit = Text::KilojoulesPerKgKelvin};
inline constexpr Quantity horsepower{.factor = 0.74571, .english = "###0.0", .metric = "###0.0",
                                     .englishUnit = Text::UnitHorsepower, .metricUnit = Text::UnitKilowatts};
}

namespace calculatorRule {
inline constexpr FieldRule conductivity = upTo(quantity::soilConductivity, 1000).outOfRangeBecomes(1.3);
inline constexpr FieldRule drySpecificHeat{.quantity = &quantity::typedDrySpecificHeat, .low = 0, .high = 10000,
                                           .outside = 0.2, .insteadOfZero = 0.2, .shownAs = &quantity::drySpecificHeat};
inline constexpr FieldRule dryDensity = upTo(quantity::density, 10000).outOfRangeBecomes(165).zeroBecomes(100);
inline constexpr FieldRule moisture = upTo(quantity::percent, 100).outOfRangeBecomes(0);

inline constexpr FieldRule pumpHead = upTo(quantity::deliveryHead, 10000).outOfRangeBecomes(50);
inline constexpr FieldRule pumpFlow = upTo(quantity::flow, 100000).outOfRangeBecomes(100);
inline constexpr FieldRule pumpEfficiency = upTo(quantity::percent, 100).outOfRangeBecomes(80);
}
