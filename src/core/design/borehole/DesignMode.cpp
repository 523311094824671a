#include "DesignMode.h"

#include "BorePattern.h"

#include "core/design/LengthMode.h"

// Switches Fixed Length off and remembers the length of the bores for the next given field.
static void switchFixedLengthOff(BoreholeDocument &document)
{
    // A length that the user typed for Fixed Length is already remembered, and must not be used for simulations.
    const bool typedForFixedLength = document.formerBoreLengths.typed && !document.fixedBySimulation;
    if (!typedForFixedLength) {
        constexpr double rounding = 1e-9; // tolerance, because files round the lengths
        const double length = document.fixedBoreLength, sized = requiredBoreLength(document);
        // The sized length isn't remembered, because it changes with the number of bores.
        document.formerBoreLengths.last.reset();
        if (std::abs(length - sized) > rounding * sized)
            document.formerBoreLengths.last = length;
    }
    switchFixedLength(document, false);
}

void setFixedLength(BoreholeDocument &document, bool on)
{
    if (on == document.fixedLengthMode)
        return;
    if (!on)
        return switchFixedLengthOff(document);
    document.fixedBoreLength = document.formerBoreLengths.forFixedLength(boreLength(document));
    switchFixedLength(document, true);
}

void setTypedBoreLength(BoreholeDocument &document, double length)
{
    document.fixedBoreLength = length;
    if (!document.fixedBySimulation)
        document.formerBoreLengths.typed = length;
}

void setDesignMode(BoreholeDocument &document, TimeMode mode)
{
    document.timeModeValue = mode;
    clearResults(document);
    const bool simulated = mode != TimeMode::DesignDay;
    if (simulated && !document.fixedLengthMode) {
        document.fixedBoreLength = document.formerBoreLengths.forSimulation(boreLength(document));
        switchFixedLength(document, true);
        document.fixedBySimulation = true;
    } else if (!simulated && document.fixedBySimulation) {
        switchFixedLengthOff(document);
    } else if (document.fixedLengthMode) {
        forgetReachedTemperatures(document); // they were results of the former mode
    }
}

void clearResults(BoreholeDocument &document)
{
    BoreholeResults none;
    none.totalLength = document.results.totalLength;
    document.replaceResults(std::move(none));
    document.hybridPercent = {};
    document.tower = {.coolingRange = document.tower.coolingRange}; // an input; the other values fit the results
    document.calculatedWith = {};
}
