#pragma once

#include "core/base/Units.h"

// Units and number formats for the values of a conductivity test, in the window and in the report.
namespace testQuantity {
inline constexpr Quantity hours{0, 1, "###0.0", "###0.0", Text::UnitHours, Text::UnitHours};
inline constexpr Quantity threshold{
    .offset = 0, .factor = 1, .english = "###0.00", .metric = "###0.00", .unitForm = "%"};
inline constexpr Quantity heatFlux{0, 1 / metresPerFoot, "###0.0", "###0.0", Text::WattsPerFoot, Text::WattsPerMetre};
inline constexpr Quantity power{0, 1, "####0.0", "####0.0", Text::UnitWatts, Text::UnitWatts};
inline constexpr Quantity slope{0, 5 / 9.0, "###0.00", "###0.00"};
inline constexpr Quantity flow{0, 0.0630902, "###0.0#", "###0.0#", Text::UnitGpm, Text::LitresPerSecond};
inline constexpr Quantity fitFlow{0, 0.0630902, "###0.0", "###0.000", Text::UnitGpm, Text::LitresPerSecond};
inline constexpr Quantity fitPressure{0, 6.89475, "###0.00", "###0.00", Text::UnitPsi, Text::UnitKilopascals};
inline constexpr Quantity specificHeat{0, 4.184, "###0.000", "###0.000", Text::BtuPerPoundFahrenheit,
                                       Text::KilojoulesPerKgKelvin};
}
