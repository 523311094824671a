#include "GroundLoop.h"

#include "borehole/BoreholeRows.h"
#include "horizontal/HorizontalRun.h"
#include "surfacewater/SurfaceWaterDocument.h"

GroundLoop groundLoop(const BoreholeDocument &document)
{
    return {.length = currentResults(document).savedTotalLength[document.results.heatCoolIndex],
            .years = document.numberOfYears};
}

GroundLoop groundLoop(const HorizontalDocument &document)
{
    return {totalLengthFinance(document), totalAreaFinance(document), document.numberOfYears};
}

GroundLoop groundLoop(const SurfaceWaterDocument &document)
{
    return {document.results.totalLength[document.results.heatCoolIndex]};
}
