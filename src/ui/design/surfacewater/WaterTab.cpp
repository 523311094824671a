#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include "core/base/TextLists.h"
#include "core/design/DesignQuantities.h"
#include "core/design/surfacewater/PipingRules.h"
#include "platform/Dialogs.h"

// Call this after the user entered the water temperature at the circuits, which are the coils in the lake. The headers,
// the pipes that lead there, get the same temperature, unless the user typed another one for them. Warns if the water
// can't cool the fluid in summer or warm it in winter.
static void copyWaterTemperatureToHeadersAndWarnIfUseless(frmSWDesign &window, int side)
{
    SurfaceWaterDocument &document = window.document();
    copyWaterTempToUntypedHeaders(document, side);
    if (const auto notice = approachWarning(document.inletTemp[side] - document.loopWaterTemperature[side], side))
        message(*notice);
}

// Returns the rules for two water temperatures, in summer and winter. The usual ones in °F replace impossible entries.
static ForBoth<BoxRule> waterRules(const Sides<double> &usual)
{
    return
        [&usual](int side) { return upTo(quantity::temperature, 212).outOfRangeBecomes(usual[side]).zeroBecomes(32); };
}

void addWaterTab(frmSWDesign &window)
{
    SurfaceWaterDocument &document = window.document();
    FieldSet &fields = window.fields;
    Page *page = window.addTab(Text::SurfaceWater);

    // Usual temperatures in summer and winter, in °F. They replace impossible entries.
    constexpr Sides<double> usualAtCircuits{46, 39.2}, usualAtHeaders{70, 35};

    Rows circuits(fields, page->left(), "WALoopTempFrame", Text::WaterTemperaturesAtCircuitDepth);
    circuits.sideHeads(Text::Summer, Text::Winter);
    const Row around =
        circuits.boxPair("WALoopTempText", Text::Circuit, &document.loopWaterTemperature, waterRules(usualAtCircuits));
    // The water at the headers gets the same temperature, unless the user types another one below. The user is warned
    // if the water is too warm to cool the fluid, or too cold to warm it.
    for (const Side side : {cooling, heating})
        around[side].onFinished([&window, side] { copyWaterTemperatureToHeadersAndWarnIfUseless(window, side); });

    // Residential mode shows the water temperature at a header only if the user typed it and the header exists.
    const auto shown = [&window, &document](HeaderLevel level) {
        const Typed &typed = document.headers[level].headerWaterTyped;
        const bool exists = level == primaryHeader || document.hasBranches();
        return window.commercial() || (exists && (typed[cooling] || typed[heating]));
    };
    Rows headers(fields, page->left(), "WAHeaderTempFrame", Text::WaterTemperaturesAtHeaderDepth);
    headers.shownWhile([shown] { return shown(primaryHeader) || shown(branchHeader); });
    headers.tabGoesAcross().sideHeads(Text::Summer, Text::Winter);
    for (const HeaderLevel level : {primaryHeader, branchHeader}) {
        HeaderInputs &header = document.headers[level];
        const int firstBox = 2 * level; // the boxes of both headers are numbered through, two for each header
        const Row boxes = headers
                              .boxPair({"WAHeaderTempText", firstBox}, textList::headerLevels[level],
                                       &header.headerWaterTemperature, waterRules(usualAtHeaders))
                              .shownWhile([shown, level] { return shown(level); });
        for (const Side side : {cooling, heating})
            boxes[side].onFinished([&header, side] { header.headerWaterTyped[side] = true; });
    }

    Rows details(fields, page->right(), "WADetailsFrame", Text::DetailsReferenceOnly);
    details.list("WASurfaceWaterTypeCombo", Text::SurfaceWaterType, textList::waterTypes, &document.surfaceWaterType);
    details.number("WASurfaceAreaText", Text::SurfaceArea, &document.surfaceArea, fromZero(quantity::waterArea))
        .fitWidthTo("000000000.0");
    details.number("WALoopPipeDepthText", Text::CircuitPipeDepth, &document.loopPipeDepth, fromZero(quantity::length));
}
