/*
 * Brings three kinds of design into one form for the cost analysis; a member that a kind doesn't
 * set keeps its default.
 */
#include "GroundLoop.h"

#include "borehole/BoreholeRows.h"
#include "horizontal/HorizontalRun.h"
#include "surfacewater/SurfaceWaterDocument.h"

GroundLoop groundLoop(const BoreholeDocument &document)
{
    // heatCoolIndex selects the governing side. The area stays empty, as nothing is dug up.
    return {.length = currentResults(document).savedTotalLength[document.results.heatCoolIndex],
            .years = document.numberOfYears,
            .fileKind = document.fileKind};
}

GroundLoop groundLoop(const HorizontalDocument &document)
{
    return {totalLengthFinance(document), totalAreaFinance(document), document.numberOfYears, document.fileKind};
}

GroundLoop groundLoop(const SurfaceWaterDocument &document)
{
    return {.length = document.results.totalLength[document.results.heatCoolIndex], .fileKind = document.fileKind};
}
