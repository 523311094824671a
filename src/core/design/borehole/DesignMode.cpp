#include "DesignMode.h"

#include "BorePattern.h"

#include "core/design/LengthMode.h"

// Returns the length that bores get when their field becomes a given one, in ft.
static double nextBoreLength(const BoreholeDocument &document)
{
    return document.givenBoreLength.value_or(boreLength(document));
}

static void leaveFixedLength(BoreholeDocument &document)
{
    constexpr double rounding = 1e-9; // files round the lengths
    const double length = document.fixedBoreLength, sized = requiredBoreLength(document);
    if (document.fixedForSimulation || !document.typedBoreLength) {
        document.givenBoreLength.reset();
        if (std::abs(length - sized) > rounding * sized)
            document.givenBoreLength = length;
    }
    switchFixedLength(document, false);
}

void setFixedLength(BoreholeDocument &document, bool on)
{
    if (on == document.fixedLengthMode)
        return;
    if (!on)
        return leaveFixedLength(document);
    document.fixedBoreLength = document.typedBoreLength.value_or(nextBoreLength(document));
    switchFixedLength(document, true);
}

void giveBoreLength(BoreholeDocument &document, double length)
{
    document.fixedBoreLength = length;
    if (!document.fixedForSimulation)
        document.typedBoreLength = length;
}

void setDesignMode(BoreholeDocument &document, TimeMode mode)
{
    document.timeModeValue = mode;
    if (mode == TimeMode::DesignDay) {
        clearResults(document);
        if (document.fixedForSimulation)
            return leaveFixedLength(document);
        switchFixedLength(document, document.fixedLengthMode);
        return;
    }
    if (!document.fixedLengthMode) {
        document.fixedBoreLength = nextBoreLength(document);
        document.fixedForSimulation = true;
    }
    switchFixedLength(document, true);
    clearResults(document);
}

void clearResults(BoreholeDocument &document)
{
    BoreholeResults none;
    none.totalLength = document.results.totalLength;
    document.replaceResults(std::move(none));
    if (document.reached)
        document.reached->outletTemp = {32, 32};
    document.hybridPercent = {};
    document.tower.propose({});
    document.calculatedWith = {};
}
