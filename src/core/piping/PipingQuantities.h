#pragma once

#include "core/base/Units.h"

namespace quantity {
inline constexpr Quantity pipingFlow{
    0, litresPerGallon / 60, "###0.00", "###0.00", Text::UnitGpm, Text::LitresPerSecond};
inline constexpr Quantity velocity{0, metresPerFoot, "###0.00", "###0.00", Text::FeetPerSecond, Text::MetresPerSecond};
inline constexpr Quantity head{0, metresPerFoot, "###0.00", "###0.00", Text::FeetOfHead, Text::MetresOfHead};
inline constexpr Quantity fluidVolume{
    0, litresPerGallon, "###0.00", "###0.00", Text::VolumeGallons, Text::VolumeLitres};
}
