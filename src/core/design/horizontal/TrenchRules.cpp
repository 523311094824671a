#include "TrenchRules.h"

#include "GroundModel.h"

#include "core/base/Numbers.h"
#include "core/calc/PipeSizes.h"
#include "core/design/LengthMode.h"

#include <algorithm>

static const Notice widthModified{Text::TrenchWidthModified, {}, Notice::Warning},
    depthModified{Text::TrenchDepthModified, {}, Notice::Warning}, pipeTooLarge{Text::PipeTooLargeForSlinky};

static constexpr double roundingError = 1e-6; // of lengths that were converted from metres
// By less than that a measure grows silently, for a box may read the same: 2.3 ft for 2.33. By TrenchMeasure.
static constexpr std::array<double, 3> shownGrowth{0.05, 0.05, 0.2}; // ft, ft, in

static double atLeast(double needed, double asked)
{
    return needed > asked + roundingError ? needed : asked;
}

// The upper pipes must lie below the surface; a trench too shallow for that gets them one layer's distance below it.
static double depthFor(const HorizontalDocument &document, double asked)
{
    const double apart = document.layered() ? document.pipeSeparation[betweenLayers] / 12 : 0; // ft
    return asked > (document.layers() - 1) * apart + roundingError ? asked : document.layers() * apart;
}

static double widthOfPipes(const HorizontalDocument &document) // in
{
    if (document.slinky())
        return document.trenchConfiguration == lyingCoil ? document.slinkyDimension[loopDiameter] : 0;
    const int across = document.pipesPerLayer();
    const double gaps = !document.offsetPipes ? across - 1 : across == 1 ? 1 : across - 0.5;
    return gaps * document.pipeSeparation[sideBySide];
}

// Between trenches stays at least the horizontal separation of their pipes.
static double leastSeparation(const HorizontalDocument &document) // ft
{
    return (document.trenchDimension[trenchWidth] + document.pipeSeparation[sideBySide]) / 12;
}

// A wide pipe can't be coiled up; the smallest takes its place.
static PipeInputs pipeOfCoil(PipeInputs pipe)
{
    if (pipe.pipeSizeIndex <= oneInchPipe)
        return pipe;
    pipe.pipeSizeIndex = threeQuarterInchPipe;
    if (!modPipeDiameterList::isMade(pipe.pipeSizeIndex, pipe.pipeTypeIndex)) // some types are wide only
        pipe.pipeTypeIndex = pipeSDR11;
    pipe.takeCatalogueDiameters();
    pipe.pipeResistance = calculatePipeResistance(pipe);
    return pipe;
}

static Notices buildSlab(HorizontalDocument &document)
{
    const double before = document.slabDepth, asked = document.ask().slabDepth;
    const auto [slab, insulation] = document.slabLayerThickness;
    document.slabDepth = atLeast(slab + insulation, asked);
    return document.slabDepth > std::max(before, asked) + shownGrowth[trenchDepth] ? Notices{depthModified} : Notices();
}

// All but the number of trenches that a given field holds.
static Notices build(HorizontalDocument &document)
{
    const Arrangement before = document, asked = document.ask();
    auto &[separation, depth, width] = document.trenchDimension;
    static_cast<Arrangement &>(document) = asked;
    if (document.slinky() && document.fixedLengthMode) { // it has one straight pipe in place of the coil
        document.trenchConfiguration = singleColumn;
        width = before.trenchDimension[trenchWidth];
    }
    if (document.slinky())
        static_cast<PipeInputs &>(document) = pipeOfCoil(asked);
    document.offsetPipes &= document.layered();
    depth = depthFor(document, depth);
    width = atLeast(widthOfPipes(document), width);
    separation = atLeast(leastSeparation(document), separation);

    const auto grew = [&](TrenchMeasure measure) {
        const double known = std::max(before.trenchDimension[measure], asked.trenchDimension[measure]);
        return document.trenchDimension[measure] > known + shownGrowth[measure];
    };
    Notices notices;
    if (document.slinky() && before.pipeSizeIndex > oneInchPipe)
        notices.push_back(pipeTooLarge);
    if (grew(trenchDepth))
        notices.push_back(depthModified);
    if (grew(trenchWidth) || grew(trenchSeparation))
        notices.push_back(widthModified);
    return notices;
}

// Trenches of another number than before are what was asked for.
static void fillGivenField(HorizontalDocument &document, int trenchesBefore)
{
    CalculateTrenchNumberFromAreaAndSeparation(document);
    if (document.numberOfTrenches == trenchesBefore)
        return;
    document.ask().numberOfTrenches = document.numberOfTrenches;
    document.sizedArea[acrossTrenches].reset();
}

Notices arrange(HorizontalDocument &document)
{
    if (document.energySlabMode)
        return buildSlab(document);
    const int trenches = document.numberOfTrenches;
    const Notices notices = build(document);
    if (document.fixedLengthMode) {
        document.sizedArea[acrossTrenches].reset(); // it will reach over the trenches as they are now
        fillGivenField(document, trenches);
    } else {
        document.spanTrenches();
    }
    return notices;
}

Notices chooseConfiguration(HorizontalDocument &document, TrenchConfiguration trenchConfiguration)
{
    Arrangement &asked = document.ask();
    asked.trenchConfiguration = trenchConfiguration;
    asked.pipesPerTrench = asked.pipesPerLayer();
    asked.offsetPipes = false;
    double &width = asked.trenchDimension[trenchWidth];
    if (trenchConfiguration == standingCoil)
        width = 8;
    else if (trenchConfiguration == lyingCoil)
        width = document.slinkyDimension[loopDiameter];
    else // a single pipe gets the room of two
        width = std::max(asked.pipesPerLayer() - 1, 1) * document.pipeSeparation[sideBySide];
    return arrange(document);
}

Notices choosePipesPerTrench(HorizontalDocument &document, int pipes)
{
    Arrangement &asked = document.ask();
    if (asked.slinky()) { // no longer: these join the pipe in its place
        asked.trenchConfiguration = document.trenchConfiguration;
        asked.trenchDimension[trenchWidth] = document.trenchDimension[trenchWidth];
    }
    asked.pipesPerTrench = pipes;
    return arrange(document);
}

Notices chooseOffset(HorizontalDocument &document, bool offsetPipes)
{
    document.ask().offsetPipes = offsetPipes;
    return arrange(document);
}

Notices trenchCountChanged(HorizontalDocument &document)
{
    document.ask().numberOfTrenches = document.numberOfTrenches;
    return arrange(document);
}

Notices trenchMeasureLeft(HorizontalDocument &document, TrenchMeasure measure)
{
    document.ask().trenchDimension[measure] = document.trenchDimension[measure];
    return arrange(document);
}

Notices slabDepthLeft(HorizontalDocument &document)
{
    document.ask().slabDepth = document.slabDepth;
    return arrange(document);
}

void loopPitchLeft(HorizontalDocument &document)
{
    document.slinkyDimension[loopPitch] = std::clamp(document.slinkyDimension[loopPitch], 10.0, 56.0);
}

Notices limitSlinkyPipe(HorizontalDocument &document)
{
    PipeInputs &built = document, &asked = document.ask();
    if (!document.slinky() || built.pipeSizeIndex <= oneInchPipe)
        return {};
    asked = built;
    built = pipeOfCoil(asked);
    return {pipeTooLarge};
}

void pipeChanged(HorizontalDocument &document)
{
    const PipeInputs &built = document;
    PipeInputs &asked = document.ask();
    if (document.slinky() && asked.pipeSizeIndex > oneInchPipe) { // it stays asked for if only the flow was changed
        PipeInputs wide = asked;
        wide.flowRegime = built.flowRegime;
        wide.pipeResistance = calculatePipeResistance(wide);
        if (pipeOfCoil(wide) == built) {
            asked = wide;
            return;
        }
    }
    asked = built;
}

// Gives the field these measures. It keeps its own where one is empty.
static void takeArea(HorizontalDocument &document, const OptionalArea &area)
{
    const double length = document.fieldArea[acrossTrenches];
    for (const FieldMeasure measure : {acrossTrenches, alongTrench})
        document.fieldArea[measure] = area[measure].value_or(document.fieldArea[measure]);
    // Slabs of earlier versions can have another number of pipes, which stays while their length does.
    if (document.energySlabMode && document.fieldArea[acrossTrenches] != length)
        updateSlabPipeLines(document);
}

static Notices leaveGivenField(HorizontalDocument &document)
{
    const Arrangement &asked = document.ask();
    switchFixedLength(document, false);
    const Notices notices = asked.slinky() ? build(document) : Notices();
    document.numberOfTrenches = asked.numberOfTrenches;
    document.spanTrenches();
    takeArea(document, document.sizedArea);
    return notices;
}

Notices switchFixedArea(HorizontalDocument &document, bool on)
{
    if (!on) {
        Notices notices = leaveGivenField(document);
        for (const Notice &said : document.saidOfCoil)
            std::erase(notices, said);
        return notices;
    }
    const bool coil = document.ask().slinky();
    document.sizedArea = {document.fieldArea[acrossTrenches], document.fieldArea[alongTrench]};
    switchFixedLength(document, true, mildFixedLengthStart);
    if (coil) {
        document.trenchDimension[trenchWidth] = document.pipeSeparation[sideBySide]; // as for a picked one
        build(document);
        document.spanTrenches();
        HorizontalDocument back = document;
        document.saidOfCoil = leaveGivenField(back);
    }
    takeArea(document, document.typedArea);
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
    if (document.energySlabMode)
        updateSlabPipeLines(document);
    else
        fillGivenField(document, document.numberOfTrenches);
}

void CalculateTrenchNumberFromAreaAndSeparation(HorizontalDocument &document)
{
    const double separation = document.trenchDimension[trenchSeparation];
    const double held = separation > 0 ? document.fieldArea[acrossTrenches] / separation : 1;
    // Boxes round lengths: a field of 30 ft reads 9.1 m, and typed so it still holds three trenches 10 ft apart.
    constexpr double shownRounding = 0.005;
    const int nearest = nearest16(held);
    document.numberOfTrenches = std::max(nearest <= held * (1 + shownRounding) ? nearest : nearest - 1, 1);
}

void updateSlabPipeLines(HorizontalDocument &document)
{
    if (document.slabPipeSpacing != 0)
        document.slabPipeLines = std::max(nearest16(document.fieldArea[acrossTrenches] / document.slabPipeSpacing), 1);
}
