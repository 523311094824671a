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

// What is left without a value. A side that failed has no length; in a given field it has no temperatures, and so no
// power and efficiencies. Without load it has no temperatures either.
struct MissingResults {
    MissingResults(const SizingResults &results, bool fixedLengthMode)
    {
        const Sides<double> none{};
        const bool calculated = results.systemFlowRate != none || results.unreducedPeakLoad != none;
        if (fixedLengthMode) {
            performance = groundChange = results.failed;
            for (const int side : {cooling, heating})
                temperature[side] = results.failed[side] || (calculated && results.systemFlowRate[side] <= 0);
        } else {
            length = results.failed;
            groundChange.fill(length[cooling] && length[heating]);
        }
    }

    Sides<bool> length{}, temperature{}, performance{}, groundChange{};
};
