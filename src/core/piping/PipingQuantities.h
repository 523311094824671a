/*
 * Describes how the flows, velocities, heads and volumes of piping, which are kept in gpm, ft/s,
 * ft and gal, are shown in English or metric units with two decimals.
 */
#pragma once

#include "core/base/Units.h"

namespace quantity {
/* Litres per gallon turns gpm into litres per minute, and 60 seconds per minute turn these into
   L/s. */
inline constexpr Quantity pipingFlow{.factor = litresPerGallon / 60, .english = "###0.00", .metric = "###0.00",
                                     .englishUnit = Text::UnitGpm, .metricUnit = Text::LitresPerSecond};
inline constexpr Quantity velocity{.factor = metresPerFoot, .english = "###0.00", .metric = "###0.00",
                                   .englishUnit = Text::FeetPerSecond, .metricUnit = Text::MetresPerSecond};
inline constexpr Quantity head{.factor = metresPerFoot, .english = "###0.00", .metric = "###0.00",
                               .englishUnit = Text::FeetOfHead, .metricUnit = Text::MetresOfHead};
inline constexpr Quantity fluidVolume{.factor = litresPerGallon, .english = "###0.00", .metric = "###0.00",
                                      .englishUnit = Text::VolumeGallons, .metricUnit = Text::VolumeLitres};
}
