#include "DesignMode.h"

#include "BorePattern.h"

#include "core/design/LengthMode.h"

// Returns the length in ft that the bores get when their length becomes fixed.
static double initialGivenLength(const BoreholeDocument &document)
{
    return document.lastGivenLength.value_or(boreLength(document));
}

static void rememberAndLeaveFixedLength(BoreholeDocument &document)
{
    constexpr double rounding = 1e-9; // tolerance, because files round the lengths
    const double length = document.fixedBoreLength, sized = requiredBoreLength(document);
    if (document.fixedBySimulation || !document.typedBoreLength) {
        document.lastGivenLength.reset();
        if (std::abs(length - sized) > rounding * sized)
            document.lastGivenLength = length;
    }
    switchFixedLength(document, false);
}

void setFixedLength(BoreholeDocument &document, bool on)
{
    if (on == document.fixedLengthMode)
        return;
    if (!on)
        return rememberAndLeaveFixedLength(document);
    document.fixedBoreLength = document.typedBoreLength.value_or(initialGivenLength(document));
    switchFixedLength(document, true);
}

void setTypedBoreLength(BoreholeDocument &document, double length)
{
    document.fixedBoreLength = length;
    if (!document.fixedBySimulation)
        document.typedBoreLength = length;
}

void setDesignMode(BoreholeDocument &document, TimeMode mode)
{
    document.timeModeValue = mode;
    if (mode == TimeMode::DesignDay) {
        clearResults(document);
        if (document.fixedBySimulation)
            return rememberAndLeaveFixedLength(document);
        switchFixedLength(document, document.fixedLengthMode);
        return;
    }
    if (!document.fixedLengthMode) {
        document.fixedBoreLength = initialGivenLength(document);
        document.fixedBySimulation = true;
    }
    switchFixedLength(document, true);
    clearResults(document);
}

void clearResults(BoreholeDocument &document)
{
    BoreholeResults none;
    none.totalLength = document.results.totalLength;
    document.replaceResults(std::move(none));
    document.hybridPercent = {};
    document.tower = {.coolingRange = document.tower.coolingRange};
    document.calculatedWith = {};
}
