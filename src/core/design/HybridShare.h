#pragma once

#include "core/base/Units.h"

// What an optional cooling tower and boiler take over.
struct HybridShare {
    Sides<double> hybridPercent{}; // of the peak load: 0 cooling tower, 1 boiler
    Sides<bool> peakOnly{};        // the side's yearly energy still goes through the ground

    // What is left for the ground of a side's peaks and of its energy, as a factor.
    double peakLeft(int side) const { return 1 - hybridPercent[side] / 100; }
    double energyLeft(int side) const { return peakOnly[side] ? 1 : peakLeft(side); }
};
