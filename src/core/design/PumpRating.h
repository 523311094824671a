#pragma once

#include "core/heatpumps/HeatPump.h"
#include "core/loads/Zone.h"

// Gives a calculation the zones with their heat pumps rated at other inlet temperatures. Without a linked loads window,
// the zones stay as they are. The returned zones are valid until the next call.
struct PumpRating {
    virtual ~PumpRating() = default;
    virtual const std::vector<Zone> &zonesRatedAt(const Sides<double> &inletTemp) = 0;

    // Returns whether the loads come from an average block. Simulations need one.
    virtual bool hasAverageBlock() const { return false; }
    virtual const pump *activePump() const { return nullptr; } // null if the catalogue lacks the heat pump
};
