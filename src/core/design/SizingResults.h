#pragma once

#include "DesignDay.h"

#include "core/calc/GroundResponse.h"

#include <utility>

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
    Sides<bool> failed{};                       // the run found nothing for this side, and said so

    bool complete() const { return failed == Sides<bool>{}; }
};

// The part of a design that Calculate makes. Everybody reads its results; they are replaced whole, by a run that is
// taken over or a file that is read, and given up when another design mode is chosen.
template <class Results> class Calculated
{
    Results m_results;

public:
    Calculated() = default;
    Calculated(const Calculated &other) : m_results(other.m_results) {}
    Calculated(Calculated &&other) noexcept : m_results(std::move(other.m_results)) {}
    Calculated &operator=(Calculated other) noexcept
    {
        m_results = std::move(other.m_results);
        return *this;
    }

    const Results &results = m_results; // of this very design: a copy has its own
    void replaceResults(Results replacement) { m_results = std::move(replacement); }
};

// What a failed run leaves without a value: the fluid temperatures of a given field, else the lengths.
struct MissingResults {
    MissingResults(const SizingResults &results, bool fixedLengthMode)
    {
        (fixedLengthMode ? temperature : length) = results.failed;
    }

    Sides<bool> length{}, temperature{};
};
