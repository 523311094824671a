#include "TrenchRules.h"

#include "GroundModel.h"

#include "core/base/Numbers.h"
#include "core/calc/PipeSizes.h"
#include "core/design/LengthMode.h"

#include <algorithm>

static const Notice widthModified{Text::TrenchWidthModified, {}, Notice::Warning},
    depthModified{Text::TrenchDepthModified, {}, Notice::Warning}, pipeTooLarge{Text::PipeTooLargeForSlinky};

static constexpr double roundingError = 1e-6; // a tolerance for lengths that were converted from metres
// The user gets a notice if a measure had to grow. But if it grows by less than these values, the box may still show
// the same number, such as 2.3 ft for 2.33 ft. There is no notice then. Indexed by TrenchMeasure.
static constexpr std::array<double, 3> shownGrowth{0.05, 0.05, 0.2}; // ft, ft, in

static double atLeast(double needed, double asked)
{
    return needed > asked + roundingError ? needed : asked;
}

// Returns the depth of a trench in ft. This is the depth that the engineer asks for, unless the upper pipes would reach
// the surface. In this case, returns the depth at which the upper pipes lie as far below the surface as the layers lie
// apart.
static double buildableDepth(const HorizontalDocument &document, double asked)
{
    const double apart = document.hasLayers() ? document.pipeSeparation[betweenLayers] / 12 : 0; // ft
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

// Returns the smallest separation of two trenches. The ground between them is at least as wide as the distance
// of pipes side by side.
static double leastSeparation(const HorizontalDocument &document) // ft
{
    return (document.trenchDimension[trenchWidth] + document.pipeSeparation[sideBySide]) / 12;
}

// Returns the pipe for a slinky coil: normally this pipe, but a 3/4 in. pipe if it is too wide to be coiled up.
static PipeInputs coilablePipe(PipeInputs pipe)
{
    if (pipe.pipeSizeIndex <= oneInchPipe)
        return pipe;
    pipe.pipeSizeIndex = threeQuarterInchPipe;
    if (!modPipeDiameterList::isMade(pipe.pipeSizeIndex, pipe.pipeTypeIndex)) // some types aren't made in small sizes
        pipe.pipeTypeIndex = pipeSDR11;
    pipe.setCatalogueDiameters();
    pipe.pipeResistance = calculatePipeResistance(pipe);
    return pipe;
}

static Notices updateSlabDepth(HorizontalDocument &document)
{
    const double before = document.slabDepth, asked = document.askedArrangement().slabDepth;
    const auto [slab, insulation] = document.slabLayerThickness;
    document.slabDepth = atLeast(slab + insulation, asked);
    return document.slabDepth > std::max(before, asked) + shownGrowth[trenchDepth] ? Notices{depthModified} : Notices();
}

// Works out which trenches are built. In a given field, their number isn't changed here, see fitTrenchesToGivenArea.
// Returns notices about measures that had to grow.
static Notices buildTrenches(HorizontalDocument &document)
{
    const Arrangement before = document, asked = document.askedArrangement();
    auto &[separation, depth, width] = document.trenchDimension;
    static_cast<Arrangement &>(document) = asked;
    // In a given field, a straight pipe replaces a slinky coil.
    if (document.slinky() && document.fixedLengthMode) {
        document.trenchConfiguration = singleColumn;
        width = before.trenchDimension[trenchWidth];
    }
    if (document.slinky())
        static_cast<PipeInputs &>(document) = coilablePipe(asked);
    document.offsetPipes &= document.hasLayers();
    depth = buildableDepth(document, depth);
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

// Sets the number of trenches to as many as fit into a given field. If this changes the number, the new one is stored
// as what the engineer asks for, and the width that the field had before Fixed Area is forgotten. But if the
// field was sized before, its former number of trenches returns with Fixed Temperature.
static void fitTrenchesToGivenArea(HorizontalDocument &document, int trenchesBefore)
{
    CalculateTrenchNumberFromAreaAndSeparation(document);
    const bool sizedTrenchesReturn = document.fixedLengthMode && document.wasSized;
    if (document.numberOfTrenches == trenchesBefore || sizedTrenchesReturn)
        return;
    document.askedArrangement().numberOfTrenches = document.numberOfTrenches;
    document.sizedArea[acrossTrenches].reset();
}

Notices updateArrangement(HorizontalDocument &document)
{
    if (document.energySlabMode)
        return updateSlabDepth(document);
    const int trenches = document.numberOfTrenches;
    const Notices notices = buildTrenches(document);
    if (document.fixedLengthMode) {
        // When Fixed Area is switched off, the field will get the width of the present trenches, not its former width.
        document.sizedArea[acrossTrenches].reset();
        fitTrenchesToGivenArea(document, trenches);
    } else {
        document.fitFieldToTrenches();
    }
    return notices;
}

Notices applyConfigurationPreset(HorizontalDocument &document, TrenchConfiguration trenchConfiguration)
{
    Arrangement &asked = document.askedArrangement();
    asked.trenchConfiguration = trenchConfiguration;
    asked.pipesPerTrench = asked.pipesPerLayer();
    asked.offsetPipes = false;
    double &width = asked.trenchDimension[trenchWidth];
    if (trenchConfiguration == standingCoil)
        width = 8;
    else if (trenchConfiguration == lyingCoil)
        width = document.slinkyDimension[loopDiameter];
    else // the trench of a single pipe is as wide as that of two pipes
        width = std::max(asked.pipesPerLayer() - 1, 1) * document.pipeSeparation[sideBySide];
    return updateArrangement(document);
}

Notices choosePipesPerTrench(HorizontalDocument &document, int pipes)
{
    Arrangement &asked = document.askedArrangement();
    // The engineer may have asked for a slinky coil, which a straight pipe replaces in this given field. By adding
    // pipes to the straight one, the user gives up the coil.
    if (asked.slinky()) {
        asked.trenchConfiguration = document.trenchConfiguration;
        asked.trenchDimension[trenchWidth] = document.trenchDimension[trenchWidth];
    }
    asked.pipesPerTrench = pipes;
    return updateArrangement(document);
}

Notices chooseOffset(HorizontalDocument &document, bool offsetPipes)
{
    document.askedArrangement().offsetPipes = offsetPipes;
    return updateArrangement(document);
}

Notices applyTrenchCount(HorizontalDocument &document)
{
    document.askedArrangement().numberOfTrenches = document.numberOfTrenches;
    return updateArrangement(document);
}

Notices applyTrenchMeasure(HorizontalDocument &document, TrenchMeasure measure)
{
    document.askedArrangement().trenchDimension[measure] = document.trenchDimension[measure];
    return updateArrangement(document);
}

Notices applySlabDepth(HorizontalDocument &document)
{
    document.askedArrangement().slabDepth = document.slabDepth;
    return updateArrangement(document);
}

void limitLoopPitch(HorizontalDocument &document)
{
    document.slinkyDimension[loopPitch] = std::clamp(document.slinkyDimension[loopPitch], 10.0, 56.0);
}

Notices replacePipeTooWideForCoil(HorizontalDocument &document)
{
    PipeInputs &built = document, &asked = document.askedArrangement();
    if (!document.slinky() || built.pipeSizeIndex <= oneInchPipe)
        return {};
    asked = built;
    built = coilablePipe(asked);
    return {pipeTooLarge};
}

void storeBuiltPipeAsAsked(HorizontalDocument &document)
{
    const PipeInputs &built = document;
    PipeInputs &asked = document.askedArrangement();
    // The engineer may have asked for a pipe that is too wide for a coil and was replaced. If the user has only changed
    // the flow regime since, the wide pipe is still the one that the engineer asks for.
    if (document.slinky() && asked.pipeSizeIndex > oneInchPipe) {
        PipeInputs wide = asked;
        wide.flowRegime = built.flowRegime;
        wide.pipeResistance = calculatePipeResistance(wide);
        if (coilablePipe(wide) == built) {
            asked = wide;
            return;
        }
    }
    asked = built;
}

// Sets the width and length of the field. If `area` lacks one of them, the field keeps its present value.
static void setFieldAreaAndPipeLines(HorizontalDocument &document, const OptionalArea &area)
{
    const double length = document.fieldArea[acrossTrenches];
    for (const FieldMeasure measure : {acrossTrenches, alongTrench})
        document.fieldArea[measure] = area[measure].value_or(document.fieldArea[measure]);
    // In slabs of earlier versions, the number of pipe lines may not match the width of the field. The number is kept
    // until the width changes.
    if (document.energySlabMode && document.fieldArea[acrossTrenches] != length)
        updateSlabPipeLines(document);
}

static Notices leaveFixedAreaAndRestoreField(HorizontalDocument &document)
{
    const Arrangement &asked = document.askedArrangement();
    switchFixedLength(document, false);
    const Notices notices = asked.slinky() ? buildTrenches(document) : Notices();
    document.numberOfTrenches = asked.numberOfTrenches;
    document.fitFieldToTrenches();
    setFieldAreaAndPipeLines(document, document.sizedArea);
    return notices;
}

Notices switchFixedArea(HorizontalDocument &document, bool on)
{
    if (!on) {
        Notices notices = leaveFixedAreaAndRestoreField(document);
        for (const Notice &said : document.expectedCoilNotices)
            std::erase(notices, said);
        return notices;
    }
    const bool coil = document.askedArrangement().slinky();
    document.sizedArea = {document.fieldArea[acrossTrenches], document.fieldArea[alongTrench]};
    document.wasSized = document.results.requiredLength != Sides<double>{};
    switchFixedLength(document, true, mildFixedLengthStart);
    if (coil) {
        // The trench of the straight pipe gets the same width as when the user picks a single pipe.
        document.trenchDimension[trenchWidth] = document.pipeSeparation[sideBySide];
        buildTrenches(document);
        document.fitFieldToTrenches();
        HorizontalDocument back = document;
        document.expectedCoilNotices = leaveFixedAreaAndRestoreField(back);
    }
    setFieldAreaAndPipeLines(document, document.typedArea);
    if (document.energySlabMode)
        return {};
    const int trenches = document.numberOfTrenches;
    CalculateTrenchNumberFromAreaAndSeparation(document);
    // In designs of earlier versions, the trenches may need more width than the field has. Their number is kept, and
    // the field gets wider.
    if (document.numberOfTrenches < trenches && !document.typedArea[acrossTrenches]) {
        document.numberOfTrenches = trenches;
        document.fitFieldToTrenches();
    }
    return {};
}

void fitPipesToTypedFieldArea(HorizontalDocument &document, FieldMeasure measure)
{
    document.typedArea[measure].reset();
    if (document.fixedLengthMode)
        document.typedArea[measure] = document.fieldArea[measure];
    if (document.energySlabMode)
        updateSlabPipeLines(document);
    else
        fitTrenchesToGivenArea(document, document.numberOfTrenches);
}

void CalculateTrenchNumberFromAreaAndSeparation(HorizontalDocument &document)
{
    const double separation = document.trenchDimension[trenchSeparation];
    const double held = separation > 0 ? document.fieldArea[acrossTrenches] / separation : 1;
    // The boxes round lengths, so the field is allowed to be a little too narrow. For example, a field of 30 ft is
    // shown as 9.1 m. If the user types 9.1 m, the field must still hold three trenches with a separation of 10 ft.
    constexpr double shownRounding = 0.005;
    const int nearest = clampInt16(held);
    document.numberOfTrenches = std::max(nearest <= held * (1 + shownRounding) ? nearest : nearest - 1, 1);
}

void updateSlabPipeLines(HorizontalDocument &document)
{
    if (document.slabPipeSpacing != 0)
        document.slabPipeLines = std::max(clampInt16(document.fieldArea[acrossTrenches] / document.slabPipeSpacing), 1);
}
