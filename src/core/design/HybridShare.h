#pragma once

#include "core/base/Units.h"

// The share of the load that a cooling tower and a boiler take off the ground loop. Both are optional.
struct HybridShare {
    Sides<double> hybridPercent{}; // percent of the peak load: [0] cooling tower, [1] boiler
    Sides<bool> peakOnly{};        // whether tower or boiler takes only peak loads and leaves the annual load

    // These functions return the part of a side's peak load or annual load that stays on the ground loop, from 0 to 1.
    double peakShareOnLoop(int side) const { return 1 - hybridPercent[side] / 100; }
    double energyShareOnLoop(int side) const { return peakOnly[side] ? 1 : peakShareOnLoop(side); }

    // Returns these shares without the rest of the design that they belong to.
    const HybridShare &hybridShare() const { return *this; }
};
