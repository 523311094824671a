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
    Sides<bool> failed{};                       // the run found nothing for this side, and said so

    bool complete() const { return failed == Sides<bool>{}; }
};

// What a failed run leaves without a value: the fluid temperatures of a given field, else the lengths.
struct MissingResults {
    MissingResults(const SizingResults &results, bool fixedLengthMode)
    {
        (fixedLengthMode ? temperature : length) = results.failed;
    }

    Sides<bool> length{}, temperature{};
};
