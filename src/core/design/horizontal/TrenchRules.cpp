#include "TrenchRules.h"

#include "GroundModel.h"

#include "core/base/Numbers.h"
#include "core/calc/PipeSizes.h"
#include "core/design/LengthMode.h"

#include <algorithm>
#include <utility>

static const Notice widthModified{Text::TrenchWidthModified, {}, Notice::Warning},
    depthModified{Text::TrenchDepthModified, {}, Notice::Warning}, pipeTooLarge{Text::PipeTooLargeForSlinky};

static Notices raiseWidth(HorizontalDocument &document,
                          std::initializer_list<double> neededWidths) // in, one after the other
{
    Notices notices;
    for (const double needed : neededWidths) {
        if (needed > document.trenchDimension[trenchWidth]) {
            document.trenchDimension[trenchWidth] = needed;
            notices.push_back(widthModified);
        }
    }
    return notices;
}

// A measure within the limit gives way to one that will do, and returns once it is large enough. True: it grew.
static bool correct(double &measure, std::optional<double> &uncorrected, double limit, double instead)
{
    const double before = measure;
    measure = std::exchange(uncorrected, {}).value_or(measure);
    if (measure <= limit)
        uncorrected = std::exchange(measure, instead);
    return measure > before;
}

// The upper pipes must lie below the surface; a trench too shallow for that gets them one layer's distance below it.
static Notices checkDepth(HorizontalDocument &document)
{
    const double apart = document.layered() ? document.pipeSeparation[betweenLayers] / 12 : 0; // ft
    const bool raised = correct(document.trenchDimension[trenchDepth], document.uncorrected[trenchDepth],
                                (document.layers() - 1) * apart, document.layers() * apart);
    return raised ? Notices{depthModified} : Notices();
}

// Between trenches stays at least the horizontal separation of their pipes.
static Notices keepApart(HorizontalDocument &document)
{
    const double least = (document.trenchDimension[trenchWidth] + document.pipeSeparation[sideBySide]) / 12; // ft
    const bool raised =
        correct(document.trenchDimension[trenchSeparation], document.uncorrected[trenchSeparation], least, least);
    return raised ? Notices{widthModified} : Notices();
}

// Ends every rule: trenches are deep enough and stand apart. A given field holds as many as fit, else the field reaches
// over them.
static Notices fitField(HorizontalDocument &document, Notices notices = {})
{
    for (const Notices &more : {checkDepth(document), keepApart(document)})
        notices.insert(notices.end(), more.begin(), more.end());
    if (document.fixedLengthMode)
        CalculateTrenchNumberFromAreaAndSeparation(document);
    else
        document.spanTrenches();
    return notices;
}

Notices limitSlinkyPipe(HorizontalDocument &document)
{
    if (!document.slinky() || document.pipeSizeIndex <= oneInchPipe)
        return {};
    document.pipeSizeIndex = threeQuarterInchPipe;
    if (!modPipeDiameterList::isMade(document.pipeSizeIndex, document.pipeTypeIndex)) // some types are wide only
        document.pipeTypeIndex = pipeSDR11;
    document.takeCatalogueDiameters();
    document.pipeResistance = calculatePipeResistance(document);
    return {pipeTooLarge};
}

// Between the pipes of a layer; a single pipe gets the room of one.
static int gapsAcross(const HorizontalDocument &document)
{
    return std::max(document.pipesPerLayer() - 1, 1);
}

Notices chooseConfiguration(HorizontalDocument &document, TrenchConfiguration trenchConfiguration)
{
    document.coilSetAside = {};
    document.trenchConfiguration = trenchConfiguration;
    document.offsetPipes = false;
    document.pipesPerTrench = document.pipesPerLayer();
    double &width = document.trenchDimension[trenchWidth];
    if (trenchConfiguration == standingCoil)
        width = 8;
    else if (trenchConfiguration == lyingCoil)
        width = document.slinkyDimension[loopDiameter];
    else
        width = gapsAcross(document) * document.pipeSeparation[sideBySide];
    return fitField(document, limitSlinkyPipe(document));
}

Notices choosePipesPerTrench(HorizontalDocument &document, int pipes)
{
    document.coilSetAside = {};
    document.pipesPerTrench = pipes;
    if (document.layers() <= 1)
        document.offsetPipes = false;
    return fitField(document);
}

// How wide the offset pipes stand, in horizontal separations.
static double offsetWidth(const HorizontalDocument &document)
{
    return document.trenchConfiguration == singleColumn ? 1 : document.pipesPerLayer() - 0.5;
}

Notices chooseOffset(HorizontalDocument &document, bool offsetPipes)
{
    document.offsetPipes = offsetPipes;
    const double needed = offsetPipes ? offsetWidth(document) * document.pipeSeparation[sideBySide] : 0;
    return fitField(document, raiseWidth(document, {needed}));
}

Notices trenchSeparationLeft(HorizontalDocument &document)
{
    document.uncorrected[trenchSeparation] = {};
    return fitField(document);
}

Notices trenchDepthLeft(HorizontalDocument &document)
{
    document.uncorrected[trenchDepth] = {};
    return fitField(document);
}

Notices trenchWidthLeft(HorizontalDocument &document)
{
    const double across = document.pipeSeparation[sideBySide];
    Notices notices;
    if (document.trenchConfiguration == lyingCoil)
        notices = raiseWidth(document, {document.slinkyDimension[loopDiameter]});
    else if (document.coilSetAside)
        document.coilSetAside->trenchWidth = document.trenchDimension[trenchWidth];
    else if (!document.slinky() && document.pipesPerTrench > 1)
        notices = raiseWidth(document, {gapsAcross(document) * across,
                                        document.offsetPipes ? offsetWidth(document) * across : 0});
    return fitField(document, notices);
}

Notices trenchCountChanged(HorizontalDocument &document)
{
    return fitField(document);
}

Notices verticalSeparationLeft(HorizontalDocument &document)
{
    return fitField(document);
}

Notices horizontalSeparationLeft(HorizontalDocument &document)
{
    const double gaps = document.offsetPipes ? offsetWidth(document) : document.pipesPerLayer() - 1;
    return fitField(document, raiseWidth(document, {gaps * document.pipeSeparation[sideBySide]}));
}

void loopPitchLeft(HorizontalDocument &document)
{
    document.slinkyDimension[loopPitch] = std::clamp(document.slinkyDimension[loopPitch], 10.0, 56.0);
}

static void setCoilAside(HorizontalDocument &document)
{
    if (!document.slinky())
        return;
    const CoilSetAside coil{document.trenchConfiguration, document.trenchDimension[trenchWidth]};
    chooseConfiguration(document, singleColumn);
    document.coilSetAside = coil;
}

static Notices bringCoilBack(HorizontalDocument &document)
{
    if (!document.coilSetAside)
        return {};
    const CoilSetAside coil = *std::exchange(document.coilSetAside, {});
    document.trenchConfiguration = coil.trenchConfiguration;
    document.trenchDimension[trenchWidth] = coil.trenchWidth;
    Notices notices = limitSlinkyPipe(document);
    if (coil.trenchConfiguration == lyingCoil) {
        for (const Notice &notice : raiseWidth(document, {document.slinkyDimension[loopDiameter]}))
            notices.push_back(notice);
    }
    return fitField(document, notices);
}

Notices switchFixedArea(HorizontalDocument &document, bool on)
{
    if (on)
        setCoilAside(document); // while the field still reaches over its trenches
    switchFixedLength(document, on, mildFixedLengthStart);
    if (!on)
        return bringCoilBack(document);
    for (const FieldMeasure measure : {acrossTrenches, alongTrench})
        document.fieldArea[measure] = document.typedArea[measure].value_or(document.fieldArea[measure]);
    if (document.energySlabMode)
        return {};
    const int trenches = document.numberOfTrenches;
    CalculateTrenchNumberFromAreaAndSeparation(document);
    if (document.numberOfTrenches < trenches && !document.typedArea[acrossTrenches]) { // of an earlier version's design
        document.numberOfTrenches = trenches;
        document.spanTrenches();
    }
    return {};
}

void fieldAreaLeft(HorizontalDocument &document, FieldMeasure measure)
{
    document.typedArea[measure].reset();
    if (document.fixedLengthMode)
        document.typedArea[measure] = document.fieldArea[measure];
    CalculateTrenchNumberFromAreaAndSeparation(document);
    updateSlabPipeLines(document);
}

void CalculateTrenchNumberFromAreaAndSeparation(HorizontalDocument &document)
{
    constexpr double roundingError = 1e-6; // of lengths that were converted from metres
    const double separation = document.trenchDimension[trenchSeparation];
    const double held = separation > 0 ? document.fieldArea[acrossTrenches] / separation + roundingError : 1;
    document.numberOfTrenches = std::max(nearest16(wholeCut(held)), 1);
}

void updateSlabPipeLines(HorizontalDocument &document)
{
    if (document.slabPipeSpacing != 0)
        document.slabPipeLines = std::max(nearest16(document.fieldArea[acrossTrenches] / document.slabPipeSpacing), 1);
}

bool updateEnergySlabLayers(HorizontalDocument &document)
{
    const double layers = document.slabLayerThickness[slabItself] + document.slabLayerThickness[slabInsulation];
    return correct(document.slabDepth, document.uncorrected[trenchDepth], layers, layers);
}

bool slabDepthLeft(HorizontalDocument &document)
{
    document.uncorrected[trenchDepth] = {};
    return updateEnergySlabLayers(document);
}
