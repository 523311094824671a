#pragma once

#include "DesignDay.h"

#include "core/calc/GroundResponse.h"

#include <utility>

// Returns the governing side, which needs the longer field. Returns heating if both lengths are equal.
inline int governingSide(const Sides<double> &lengths)
{
    return lengths[cooling] > lengths[heating] ? cooling : heating;
}

// The results of sizing a ground loop, except for its length.
struct SizingResults : DesignDay {
    Sides<double> seasonalCOP{};
    modCalculations::Pulses groundResistance{}; // h·ft·°F/Btu
    Sides<double> temperaturePenalty{};         // °F
    int heatCoolIndex = cooling;                // the governing side
    Sides<bool> failed{};                       // sides without a result; a notice has told the user why

    bool complete() const { return failed == Sides<bool>{}; }
};

// The results of a design, which can only be read. They are replaced as a whole: by a completed calculation, by reading
// a file, or when the user chooses another design mode.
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

    const Results &results = m_results; // refers to this object's own results, also in a copy
    void replaceResults(Results replacement) { m_results = std::move(replacement); }
};

// Tells which values of each side are missing, so that the results show "N/A". Usually the length is missing if a side
// has failed. In a given field the temperatures are missing instead, and so are power and efficiency. Without load, a
// side of a given field has no temperatures either.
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
