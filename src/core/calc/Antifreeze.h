#pragma once

#include <array>
#include <optional>

// Properties of the loop's fluid by its type (0 water, 1 methanol, 2 ethanol, 3 ethylene glycol, 4 propylene glycol,
// 5 sodium chloride, 6 calcium chloride, 7 named by the user) and freezing point.

inline constexpr std::array<double, 5> listedFreezePoints{32, 30, 25, 20, 15}; // °F

struct AntifreezeSolution {
    double freezePoint;       // °F; 32 where the fluid has no values for the one asked for
    double percentAntifreeze;
    double fluidDensity;      // lb/ft³
    double specificHeat;      // Btu/(lb·°F)
    bool operator==(const AntifreezeSolution &) const = default;
};

// Nothing for a fluid named by the user and for a freezing point that isn't listed.
std::optional<AntifreezeSolution> antifreezeSolution(int fluidType, double freezePoint, bool percentByWeight);

// The freezing point to which a solution with that percentage belongs; nothing when it isn't one of the table.
std::optional<double> freezePointOf(int fluidType, double percentAntifreeze, bool percentByWeight);

bool alwaysByWeight(int fluidType); // the salts
