#include "TrenchRules.h"

#include "GroundModel.h"

#include "core/base/Numbers.h"
#include "core/calc/PipeSizes.h"
#include "core/design/LengthMode.h"

#include <algorithm>
#include <utility>

static const Notice widthModified{Text::TrenchWidthModified, {}, Notice::Warning},
    depthModified{Text::TrenchDepthModified, {}, Notice::Warning}, pipeTooLarge{Text::PipeTooLargeForSlinky};

static double widthInFeet(const HorizontalDocument &document)
{
    return document.trenchDimension[trenchWidth] / 12;
}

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

// The upper pipes must lie below the surface; a trench too shallow for that gets them one layer's distance below it.
static Notices checkDepth(HorizontalDocument &document)
{
    const double apart = document.pipeSeparation[betweenLayers] / 12; // ft
    if (!document.layered() || document.trenchDimension[trenchDepth] > (document.layers() - 1) * apart)
        return {};
    document.trenchDimension[trenchDepth] = document.layers() * apart;
    return {depthModified};
}

// Between trenches of that width stays at least the horizontal separation of their pipes. Returns the gap, ft.
static double keepGap(HorizontalDocument &document, double width)
{
    const double least = document.pipeSeparation[sideBySide] / 12;
    if (document.trenchDimension[trenchSeparation] - width < least)
        document.trenchDimension[trenchSeparation] = width + least;
    return document.trenchDimension[trenchSeparation] - width;
}

static double spanned(const HorizontalDocument &document, double width, double gap) // ft
{
    return document.numberOfTrenches * width + (document.numberOfTrenches - 1) * gap;
}

static void stretchField(HorizontalDocument &document, double needed)
{
    document.fieldArea[acrossTrenches] = std::max(document.fieldArea[acrossTrenches], needed);
}

// Ends a rule: trenches and field fit each other again.
static Notices fitField(HorizontalDocument &document, Notices notices = {})
{
    if (document.fixedLengthMode) {
        CalculateTrenchNumberFromAreaAndSeparation(document);
    } else {
        for (const Notice &notice : CalculateWidthFromTrenchNumberAndSeparation(document))
            notices.push_back(notice);
    }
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
    if (document.slinky()) {
        document.trenchDimension[trenchWidth] =
            trenchConfiguration == standingCoil ? 8 : document.slinkyDimension[loopDiameter];
        return limitSlinkyPipe(document);
    }
    document.trenchDimension[trenchWidth] = gapsAcross(document) * document.pipeSeparation[sideBySide];
    if (trenchConfiguration > singleColumn) {
        const double gap = keepGap(document, widthInFeet(document));
        stretchField(document, spanned(document, widthInFeet(document), gap));
    }
    return {};
}

Notices choosePipesPerTrench(HorizontalDocument &document, int pipes)
{
    document.coilSetAside = {};
    document.pipesPerTrench = pipes;
    if (document.layers() <= 1)
        document.offsetPipes = false;
    return fitField(document, checkDepth(document));
}

// How wide the offset pipes stand, in horizontal separations.
static double offsetWidth(const HorizontalDocument &document)
{
    return document.trenchConfiguration == singleColumn ? 1 : document.pipesPerLayer() - 0.5;
}

Notices chooseOffset(HorizontalDocument &document, bool offsetPipes)
{
    document.offsetPipes = offsetPipes;
    return offsetPipes ? raiseWidth(document, {offsetWidth(document) * document.pipeSeparation[sideBySide]})
                       : Notices();
}

Notices trenchSeparationLeft(HorizontalDocument &document)
{
    return fitField(document);
}

Notices trenchDepthLeft(HorizontalDocument &document)
{
    return fitField(document, checkDepth(document));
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
    const Notices notices = fitField(document);
    fitField(document); // to the separation that may just have been raised
    return notices;
}

Notices verticalSeparationLeft(HorizontalDocument &document)
{
    return checkDepth(document);
}

// A wider arrangement widens the trench, then moves the trenches apart, then lengthens the field.
Notices horizontalSeparationLeft(HorizontalDocument &document)
{
    const double across = document.pipeSeparation[sideBySide];
    const int configuration = document.trenchConfiguration;
    if (document.offsetPipes && configuration > singleColumn) {
        const Notices notices = raiseWidth(document, {offsetWidth(document) * across});
        const double layer = widthInFeet(document) * configuration / offsetWidth(document); // as wide as one layer
        const double rest = keepGap(document, layer) * (document.numberOfTrenches - 1) + across / 12;
        stretchField(document, rest + document.numberOfTrenches * layer);
        return notices;
    }
    if (across <= document.trenchDimension[trenchWidth])
        return {};
    const Notices notices = configuration > singleColumn ? raiseWidth(document, {configuration * across}) : Notices();
    const double gap = keepGap(document, widthInFeet(document));
    stretchField(document, spanned(document, widthInFeet(document), gap));
    return notices;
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
    return notices;
}

Notices switchFixedArea(HorizontalDocument &document, bool on)
{
    switchFixedLength(document, on, mildFixedLengthStart);
    if (!on)
        return bringCoilBack(document);
    setCoilAside(document);
    if (!document.energySlabMode) { // trenches that were moved apart may have outgrown it
        stretchField(document, document.numberOfTrenches * document.trenchDimension[trenchSeparation]);
        CalculateTrenchNumberFromAreaAndSeparation(document);
    }
    return {};
}

void fieldAreaLeft(HorizontalDocument &document)
{
    CalculateTrenchNumberFromAreaAndSeparation(document);
    updateSlabPipeLines(document);
}

void CalculateTrenchNumberFromAreaAndSeparation(HorizontalDocument &document)
{
    constexpr double roundingError = 1e-6; // of lengths that were converted from metres
    const double separation = document.trenchDimension[trenchSeparation];
    document.numberOfTrenches
        = separation > 0 ? nearest16(wholeCut(document.fieldArea[acrossTrenches] / separation + roundingError)) : 1;
}

Notices CalculateWidthFromTrenchNumberAndSeparation(HorizontalDocument &document)
{
    const double separation = document.trenchDimension[trenchSeparation];
    document.spanTrenches();
    const double gap = keepGap(document, widthInFeet(document));
    stretchField(document, spanned(document, widthInFeet(document), gap));
    return document.trenchDimension[trenchSeparation] == separation ? Notices() : Notices{widthModified};
}

void updateSlabPipeLines(HorizontalDocument &document)
{
    if (document.slabPipeSpacing != 0)
        document.slabPipeLines = std::max(nearest16(document.fieldArea[acrossTrenches] / document.slabPipeSpacing), 1);
}

bool updateEnergySlabLayers(HorizontalDocument &document)
{
    const double layers = document.slabLayerThickness[slabItself] + document.slabLayerThickness[slabInsulation];
    if (layers <= document.slabDepth)
        return false;
    document.slabDepth = layers;
    return true;
}
