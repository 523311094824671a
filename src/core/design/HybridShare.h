#pragma once

#include "core/base/Units.h"

// The part of the load that an optional cooling tower (side 0) and an optional boiler (side 1) take over.
struct HybridShare {
    Sides<int> hybridPercent{}; // 0 to 100
    Sides<bool> peakOnly{};     // the share lowers the peaks alone, the ground keeps the whole energy
    bool operator==(const HybridShare &) const = default;
};

// What the tower and the boiler must deliver for that share.
struct HybridSystem {
    double condenserCapacity = 0, minCondenserCapacity = 0; // kBtu/h
    double coolingTowerFlowRate = 0;                        // gpm
    double coolingTowerHours = 0;                           // a year
    double boilerCapacity = 0;                              // kBtu/h
    bool operator==(const HybridSystem &) const = default;
};
