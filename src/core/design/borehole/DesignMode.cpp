#include "DesignMode.h"

#include "BorePattern.h"

#include "core/design/LengthMode.h"

void setFixedLength(BoreholeDocument &document, bool on)
{
    if (on && !document.fixedLengthMode)
        document.fixedBoreLength = document.typedBoreLength.value_or(boreLength(document));
    switchFixedLength(document, on);
}

void giveBoreLength(BoreholeDocument &document, double length)
{
    document.typedBoreLength = document.fixedBoreLength = length;
}

void setDesignMode(BoreholeDocument &document, TimeMode mode)
{
    document.timeModeValue = mode;
    const bool simulated = mode != TimeMode::DesignDay;
    if (simulated && !document.fixedLengthMode) {
        document.fixedBoreLength = boreLength(document);
        switchFixedLength(document, true);
        document.fixedForSimulation = true;
    }
    clearResults(document);
    switchFixedLength(document, simulated || (document.fixedLengthMode && !document.fixedForSimulation));
}

void clearResults(BoreholeDocument &document)
{
    BoreholeResults none;
    none.totalLength = document.results.totalLength;
    document.replaceResults(std::move(none));
    document.outletTemp = {32, 32};
    document.hybridPercent = {};
    document.tower.propose({});
    document.calculatedWith = {};
}
