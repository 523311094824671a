#pragma once

#include "DesignDay.h"

#include "core/calc/GroundResponse.h"

// The side that governs a field: heating when both need the same length.
inline int longerSide(const Sides<double> &lengths)
{
    return lengths[cooling] > lengths[heating] ? cooling : heating;
}

// What the sizing of a ground loop finds beside its length.
struct SizingResults : DesignDay {
    Sides<double> seasonalCOP{};
    modCalculations::Pulses groundResistance{}; // h·ft·°F/Btu
    Sides<double> temperaturePenalty{};         // °F
    int heatCoolIndex = cooling;                // the side that governs the length
    double minCondenserCapacity = 0;            // kBtu/h, what the tower's share requires
};
