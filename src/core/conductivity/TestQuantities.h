/*
 * Lets a value held in English units be shown in either system: the factor turns the English
 * number into the metric one, and each system has its own number format. Quantities without a
 * factor, such as hours and watts, read the same in both systems.
 */
#pragma once

#include "core/base/Units.h"

// Units and number formats for the values of a conductivity test, in the window and in the report.
namespace testQuantity {
inline constexpr Quantity hours{.english = "###0.0", .metric = "###0.0",
                                .englishUnit = Text::UnitHours, .metricUnit = Text::UnitHours};
inline constexpr Quantity threshold{
    .english = "###0.00", .metric = "###0.00", .unitForm = "%"};
inline constexpr Quantity heatFlux{.factor = 1 / metresPerFoot, .english = "###0.0", .metric = "###0.0",
                                   .englishUnit = Text::WattsPerFoot, .metricUnit = Text::WattsPerMetre};
inline constexpr Quantity power{.english = "####0.0", .metric = "####0.0",
                                .englishUnit = Text::UnitWatts, .metricUnit = Text::UnitWatts};
// Only the size of a degree matters for a slope, so the offset of 32 plays no part: 1.80 in °F
// becomes 1.00 in °C.
inline constexpr Quantity slope{.factor = 5 / 9.0, .english = "###0.00", .metric = "###0.00"};
inline constexpr Quantity flow{.factor = 0.0630902, .english = "###0.0#", .metric = "###0.0#",
                               .englishUnit = Text::UnitGpm, .metricUnit = Text::LitresPerSecond};
// Metric flows need three decimals here: 1 gpm is about 0.063 L/s, which one decimal would show as
// 0.1.
inline constexpr Quantity fitFlow{.factor = 0.0630902, .english = "###0.0", .metric = "###0.000",
                                  .englishUnit = Text::UnitGpm, .metricUnit = Text::LitresPerSecond};
inline constexpr Quantity fitPressure{.factor = 6.89475, .english = "###0.00", .metric = "###0.00",
                                      .englishUnit = Text::UnitPsi, .metricUnit = Text::UnitKilopascals};
inline constexpr Quantity specificHeat{.factor = 4.184, .english = "###0.000", .metric = "###0.000",
                                       .englishUnit = Text::BtuPerPoundFahrenheit,
                                       .metricUnit = Text::KilojoulesPerKgKelvin};
}
