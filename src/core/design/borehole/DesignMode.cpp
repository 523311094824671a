#include "DesignMode.h"

#include "BorePattern.h"

#include "core/design/LengthMode.h"

void setFixedLength(BoreholeDocument &document, bool on)
{
    if (on && !document.fixedLengthMode)
        document.fixedBoreLength
            = document.typedBoreLength.value_or(document.savedBoreLength.value_or(boreLength(document)));
    switchFixedLength(document, on);
}

void giveBoreLength(BoreholeDocument &document, double length)
{
    document.typedBoreLength = document.fixedBoreLength = length;
    if (document.fixedForSimulation)
        document.simulatedBoreLength = length;
}

void setDesignMode(BoreholeDocument &document, TimeMode mode)
{
    document.timeModeValue = mode;
    if (mode == TimeMode::DesignDay) {
        clearResults(document);
        switchFixedLength(document, document.fixedLengthMode && !document.fixedForSimulation);
        return;
    }
    if (!document.fixedLengthMode) {
        document.fixedBoreLength = document.simulatedBoreLength.value_or(boreLength(document));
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
