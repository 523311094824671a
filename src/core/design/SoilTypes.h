#pragma once

#include "core/base/Texts.h"

#include <iterator>

// The types of soil that the user can choose in a design.
struct SoilType {
    Text name;
    double soilConductivity, soilDiffusivity; // Btu/(h·ft·°F), ft²/day
};

inline constexpr SoilType soilTypes[]{
    {Text::LightSoilDry, 0.2, 0.26},
    {Text::LightSoilDamp, 0.5, 0.48},
    {Text::HeavySoilDry, 0.5, 0.48},
    {Text::HeavySoilDamp, 0.75, 0.6},
    {Text::HeavySoilSaturated, 1.4, 0.84},
    {Text::SolidMasonry, 0.75, 0.6},
    {Text::DenseConcrete, 1.0, 0.79},
    {Text::AverageRock, 1.4, 0.96},
    {Text::DenseRock, 2.0, 1.2},
};

inline constexpr int heavyDampSoil = 3;
inline constexpr int otherSoil = int(std::size(soilTypes)); // index for soil with typed properties
