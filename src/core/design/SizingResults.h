#pragma once

#include "DesignDay.h"

#include "core/calc/GroundResponse.h"

#include <utility>

// Returns the governing side: cooling or heating, whichever needs the longer field. Returns heating if both lengths are
// equal.
inline int governingSide(const Sides<double> &lengths)
{
    return lengths[cooling] > lengths[heating] ? cooling : heating;
}

// The results of sizing a ground loop, except for its length.
struct SizingResults : DesignDay {
    Sides<double> seasonalCOP{};
    modCalculations::Pulses groundResistance{}; // h·ft·°F/Btu
    Sides<double> temperaturePenalty{};         // °F
    int heatCoolIndex = cooling;                // the governing side: the one that needs the longer loop
    Sides<bool> failed{};                       // whether no result was found for the side; a notice gives the reason

    bool noSideFailed() const { return failed == Sides<bool>{}; }
    bool isCalculated() const { return systemFlowRate != Sides<double>{}; }
    // Returns whether there are results, and tower and boiler leave at least a part of the load to the ground loop.
    bool hasLoadOnLoop() const { return peakLoad != Sides<double>{}; }
};

// The results of a design. They can only be read or replaced as a whole: by a completed calculation, by reading a file,
// or when the user chooses another design mode.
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

// The values that a design lacks for each side, so that windows and reports show "N/A". If sizing has failed for a
// side, its length is missing. In a given field the length is known. There, a failed side lacks temperatures, power and
// COP, and a side without load lacks temperatures.
//
// groundChange is how much colder or warmer the ground gets over the years. The sized field is that of the governing
// side, so it has such a value if one side could be sized. In a given field, each side has its own result.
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
