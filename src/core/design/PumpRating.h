#pragma once

#include "core/heatpumps/HeatPump.h"
#include "core/loads/Zone.h"

// Lets a calculation find out what the heat pumps of a design deliver at other inlet temperatures.
struct PumpRating {
    virtual ~PumpRating() = default;
    // Returns the design's zones with capacity and power of their heat pumps at these temperatures. If the design isn't
    // linked to a loads window, the heat pumps keep their values. The result is valid until the next call.
    virtual const std::vector<Zone> &zonesRatedAt(const Sides<double> &inletTemp) = 0;

    // Returns whether the loads come from the Average Block window. Only its loads can be simulated by months or hours.
    virtual bool hasAverageBlock() const { return false; }
    // Returns the heat pump of the average block, or null if it isn't one of the catalogue.
    virtual const pump *activePump() const { return nullptr; }
};
