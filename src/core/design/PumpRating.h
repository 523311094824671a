#pragma once

#include "core/loads/Zone.h"

// The zones with their heat pumps rated at other entering temperatures: by the linked loads window's catalogue pumps,
// or the zones as they are.
struct PumpRating {
    virtual ~PumpRating() = default;
    virtual std::vector<Zone> zonesAt(const Sides<double> &inletTemp) = 0;
};
