#pragma once

#include "core/heatpumps/HeatPump.h"
#include "core/loads/Zone.h"

// The zones with their heat pumps rated at other entering temperatures: by the linked loads window's catalogue pumps,
// or the zones as they are. They stay until the next call.
struct PumpRating {
    virtual ~PumpRating() = default;
    virtual const std::vector<Zone> &zonesAt(const Sides<double> &inletTemp) = 0;

    // Simulations need the monthly loads of an average-block window and follow its catalogue pump.
    virtual bool hasAverageBlock() const { return false; }
    virtual const pump *activePump() const { return nullptr; } // null: entered by hand or not in the catalogue
};
