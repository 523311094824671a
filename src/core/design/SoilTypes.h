#pragma once

#include <iterator>

// The soils that a design's soil list offers.
struct SoilType {
    int name;                                 // text
    double soilConductivity, soilDiffusivity; // Btu/(h·ft·°F), ft²/day
};

inline constexpr SoilType soilTypes[]{
    {530, 0.2, 0.26}, // light, dry
    {531, 0.5, 0.48}, // light, damp
    {532, 0.5, 0.48}, // heavy, dry
    {533, 0.75, 0.6}, // heavy, damp
    {534, 1.4, 0.84}, // heavy, saturated
    {535, 0.75, 0.6}, // solid masonry
    {536, 1.0, 0.79}, // dense concrete
    {537, 1.4, 0.96}, // average rock
    {538, 2.0, 1.2},  // dense rock
};

inline constexpr int otherSoil = int(std::size(soilTypes)); // none of them
