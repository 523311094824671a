#include "TrenchRules.h"

#include "GroundModel.h"
#include "SlinkyCurves.h"

#include "core/base/Numbers.h"
#include "core/calc/PipeSizes.h"
#include "core/design/LengthMode.h"

#include <algorithm>

static const Notice widthModified{Text::TrenchWidthModified, {}, Notice::Warning},
    depthModified{Text::TrenchDepthModified, {}, Notice::Warning}, pipeTooLarge{Text::PipeTooLargeForSlinky};

static constexpr double roundingError = 1e-6; // a tolerance for lengths that were converted from metres
// The user gets a notice if a measure had to grow. But if it grows by less than these values, the box may still show
// the same number, such as 2.3 ft for 2.33 ft. There is no notice then. Indexed by TrenchMeasure.
static constexpr std::array<double, 3> leastShownGrowth{0.05, 0.05, 0.2}; // ft, ft, in

// Returns the measure that the user asks for, or the one that is needed if this is larger.
static double neededOrRequested(double needed, double requested)
{
    return needed > requested + roundingError ? needed : requested;
}

// Returns the depth of a trench in ft. This is the depth that the user asks for, unless the upper pipes would reach the
// surface. In this case, returns the depth at which the upper pipes lie as far below the surface as the layers lie
// apart.
static double depthWithRoomForLayers(const Arrangement &requested, double layerSeparation /* in */)
{
    const double apart = requested.hasLayers() ? layerSeparation / 12 : 0; // ft
    const double fromLowestToUpperPipes = (requested.layers() - 1) * apart;
    const double depth = requested.trenchDimension[trenchDepth];
    return depth > fromLowestToUpperPipes + roundingError ? depth : requested.layers() * apart;
}

// Returns the width in inches from the first to the last pipe of a trench. A single pipe and a standing coil need none.
static double widthOfPipes(const Arrangement &trench, double pipeSeparation, double coilDiameter)
{
    if (trench.slinky())
        return trench.trenchConfiguration == lyingCoil ? coilDiameter : 0;
    return (trench.pipesPerLayer() - 1 + trench.sidewaysShift()) * pipeSeparation;
}

// Call this for the pipe of a slinky coil. If the pipe is too wide to be coiled up, replaces it by the smallest one, of
// 3/4 in.
static void replaceIfTooWideForCoil(PipeInputs &pipe)
{
    if (pipe.pipeSizeIndex <= oneInchPipe)
        return;
    pipe.pipeSizeIndex = threeQuarterInchPipe;
    // Some types of pipe aren't made in this small size. SDR 11 is, so it replaces them.
    if (!modPipeDiameterList::isMade(pipe.pipeSizeIndex, pipe.pipeTypeIndex))
        pipe.pipeTypeIndex = pipeSDR11;
    pipe.setCatalogueDiameters();
    pipe.pipeResistance = calculatePipeResistance(pipe);
}

// Returns the trenches that can be built if the user asks for these. Where the pipes need more room, the trenches get
// deeper, wider or further apart.
static Arrangement buildableTrenches(const Arrangement &requested, const HorizontalDocument &document)
{
    const double pipeSeparation = document.pipeSeparation[sideBySide]; // in
    Arrangement built = requested;
    auto &[separation, depth, width] = built.trenchDimension;
    if (built.slinky())
        replaceIfTooWideForCoil(built.pipe());
    if (!built.hasLayers()) // only layers can be moved sideways
        built.offsetPipes = false;
    depth = depthWithRoomForLayers(built, document.pipeSeparation[betweenLayers]);
    width = neededOrRequested(widthOfPipes(built, pipeSeparation, document.slinkyDimension[loopDiameter]), width);
    // The separation is measured between the middles of two trenches. The ground that remains between them must be at
    // least as wide as the distance between two pipes side by side.
    separation = neededOrRequested((width + pipeSeparation) / 12, separation);
    return built;
}

// Returns notices about what differs between the trenches that the user asks for and those that are built. `before` are
// the trenches that were built until now. What the user has already seen there needs no notice.
static Notices noticesAboutTrenches(const Arrangement &before, const Arrangement &requested, const Arrangement &built)
{
    const auto grew = [&](TrenchMeasure measure) {
        const double known = std::max(before.trenchDimension[measure], requested.trenchDimension[measure]);
        return built.trenchDimension[measure] > known + leastShownGrowth[measure];
    };
    Notices notices;
    if (built.slinky() && before.pipeSizeIndex > oneInchPipe)
        notices.push_back(pipeTooLarge);
    if (grew(trenchDepth))
        notices.push_back(depthModified);
    if (grew(trenchWidth) || grew(trenchSeparation))
        notices.push_back(widthModified);
    return notices;
}

// Builds the trenches that the user asks for, as far as possible. In a given field, their number is then still to be
// adapted, see fitTrenchesToAreaAndRequestNewCount.
static Notices buildTrenches(HorizontalDocument &document)
{
    const Arrangement before = document.builtArrangement(), requested = document.requestedArrangement();
    Arrangement possible = requested;
    // In a given field, a straight pipe replaces a slinky coil. Its trench keeps the width that it has there, because
    // the requested width is that of the coil.
    if (requested.slinky() && document.fixedLengthMode) {
        possible.trenchConfiguration = singleColumn;
        possible.trenchDimension[trenchWidth] = before.trenchDimension[trenchWidth];
    }
    document.builtArrangement() = buildableTrenches(possible, document);
    return noticesAboutTrenches(before, requested, document.builtArrangement());
}

static Notices updateSlabDepth(HorizontalDocument &document)
{
    const double before = document.slabDepth, requested = document.requestedArrangement().slabDepth;
    const auto [slab, insulation] = document.slabLayerThickness;
    document.slabDepth = neededOrRequested(slab + insulation, requested);
    const bool grew = document.slabDepth > std::max(before, requested) + leastShownGrowth[trenchDepth];
    return grew ? Notices{depthModified} : Notices();
}

// Sets the number of trenches to as many as fit into the field. If this isn't `trenchesBefore`, the new number is also
// stored as what the user asks for. But if the field had results before Fixed Area was switched on, its former trenches
// return later, so their number stays the one that is asked for.
static void fitTrenchesToAreaAndRequestNewCount(HorizontalDocument &document, int trenchesBefore)
{
    CalculateTrenchNumberFromAreaAndSeparation(document);
    const bool formerTrenchesReturn = document.fixedLengthMode && document.beforeFixedArea.hadResults;
    if (document.numberOfTrenches == trenchesBefore || formerTrenchesReturn)
        return;
    document.requestedArrangement().numberOfTrenches = document.numberOfTrenches;
    document.beforeFixedArea.size[acrossTrenches].reset(); // the former width doesn't fit this number
}

Notices updateArrangement(HorizontalDocument &document)
{
    if (document.energySlabMode)
        return updateSlabDepth(document);
    const int trenchesBefore = document.numberOfTrenches;
    const Notices notices = buildTrenches(document);
    if (document.fixedLengthMode) {
        // The trenches may have changed, so the former width of the field doesn't return when Fixed Area is switched
        // off. The field then gets the width that its trenches need.
        document.beforeFixedArea.size[acrossTrenches].reset();
        fitTrenchesToAreaAndRequestNewCount(document, trenchesBefore);
    } else {
        document.fitFieldToTrenches();
    }
    return notices;
}

Notices applyConfigurationPreset(HorizontalDocument &document, TrenchConfiguration trenchConfiguration)
{
    Arrangement &requested = document.requestedArrangement();
    requested.trenchConfiguration = trenchConfiguration;
    requested.pipesPerTrench = requested.pipesPerLayer(); // a single layer
    requested.offsetPipes = false;
    constexpr double usualWidth = 8; // in
    double &width = requested.trenchDimension[trenchWidth];
    if (trenchConfiguration == standingCoil)
        width = usualWidth;
    else if (trenchConfiguration == lyingCoil)
        width = document.slinkyDimension[loopDiameter];
    else // the trench of a single pipe is as wide as that of two pipes
        width = std::max(requested.pipesPerLayer() - 1, 1) * document.pipeSeparation[sideBySide];
    return updateArrangement(document);
}

Notices choosePipesPerTrench(HorizontalDocument &document, int pipes)
{
    Arrangement &requested = document.requestedArrangement();
    // In a given field, a straight pipe replaces the slinky coil that the user asked for. If the user now chooses a
    // number of straight pipes, the coil is forgotten. It doesn't return when Fixed Area is switched off.
    if (requested.slinky()) {
        requested.trenchConfiguration = document.trenchConfiguration;
        requested.trenchDimension[trenchWidth] = document.trenchDimension[trenchWidth];
    }
    requested.pipesPerTrench = pipes;
    return updateArrangement(document);
}

Notices chooseOffset(HorizontalDocument &document, bool offsetPipes)
{
    document.requestedArrangement().offsetPipes = offsetPipes;
    return updateArrangement(document);
}

Notices applyTrenchCount(HorizontalDocument &document)
{
    document.requestedArrangement().numberOfTrenches = document.numberOfTrenches;
    return updateArrangement(document);
}

Notices applyTrenchMeasure(HorizontalDocument &document, TrenchMeasure measure)
{
    document.requestedArrangement().trenchDimension[measure] = document.trenchDimension[measure];
    return updateArrangement(document);
}

Notices applySlabDepth(HorizontalDocument &document)
{
    document.requestedArrangement().slabDepth = document.slabDepth;
    return updateArrangement(document);
}

void limitLoopPitch(HorizontalDocument &document)
{
    double &pitch = document.slinkyDimension[loopPitch];
    pitch = std::clamp(pitch, smallestLoopPitch, largestLoopPitch);
}

Notices replacePipeTooWideForCoil(HorizontalDocument &document)
{
    PipeInputs &built = document.pipe(), &requested = document.requestedArrangement().pipe();
    if (!document.slinky() || built.pipeSizeIndex <= oneInchPipe)
        return {};
    requested = built;
    replaceIfTooWideForCoil(built);
    return {pipeTooLarge};
}

static PipeInputs pipeBuiltInCoil(PipeInputs requested)
{
    replaceIfTooWideForCoil(requested);
    return requested;
}

void updateRequestedPipe(HorizontalDocument &document)
{
    const PipeInputs &built = document.pipe();
    PipeInputs &requested = document.requestedArrangement().pipe();
    // If the user requested a pipe that is too wide for a slinky coil, a smaller one is built. When the user then
    // changes only the flow regime of the smaller pipe, the wide one stays requested, with the new regime.
    if (document.slinky() && requested.pipeSizeIndex > oneInchPipe) {
        PipeInputs widePipe = requested;
        widePipe.flowRegime = built.flowRegime;
        widePipe.pipeResistance = calculatePipeResistance(widePipe);
        // If this wide pipe would lead to the very pipe that is built now, the user has changed nothing but the regime.
        if (pipeBuiltInCoil(widePipe) == built) {
            requested = widePipe;
            return;
        }
    }
    requested = built;
}

// Sets the size of the field. If `size` lacks a measure, the field keeps its present one.
static void setFieldSize(HorizontalDocument &document, const OptionalArea &size)
{
    const double acrossBefore = document.fieldArea[acrossTrenches];
    for (const FieldMeasure measure : {acrossTrenches, alongTrench})
        document.fieldArea[measure] = size[measure].value_or(document.fieldArea[measure]);
    // In slabs of earlier versions, the number of pipe lines may not match the width of the field. The number is kept
    // until the width changes.
    if (document.energySlabMode && document.fieldArea[acrossTrenches] != acrossBefore)
        updateSlabPipeLines(document);
}

// Replaces a slinky coil by a straight pipe when Fixed Area is switched on.
static void replaceCoilByStraightPipe(HorizontalDocument &document)
{
    // The trench of the straight pipe gets the same width as when the user picks a single pipe.
    document.trenchDimension[trenchWidth] = document.pipeSeparation[sideBySide];
    buildTrenches(document);
    document.fitFieldToTrenches();
    const Arrangement &coil = document.requestedArrangement();
    document.beforeFixedArea.knownCoilNotices =
        noticesAboutTrenches(document.builtArrangement(), coil, buildableTrenches(coil, document));
}

// Sets the number of trenches to as many as fit into the field when Fixed Area is switched on. In designs of earlier
// versions, the trenches may need more width than the field has. Their number is then kept, and the field gets wider.
// But a width that the user typed for Fixed Area is never changed.
static void fitTrenchesOrWidenField(HorizontalDocument &document)
{
    const int trenchesBefore = document.numberOfTrenches;
    CalculateTrenchNumberFromAreaAndSeparation(document);
    if (document.numberOfTrenches < trenchesBefore && !document.typedArea[acrossTrenches]) {
        document.numberOfTrenches = trenchesBefore;
        document.fitFieldToTrenches();
    }
}

// Switches Fixed Area on. The field keeps its size, unless the user typed another one when Fixed Area was on before.
static void switchFixedAreaOn(HorizontalDocument &document)
{
    document.beforeFixedArea = {.size = {document.fieldArea[acrossTrenches], document.fieldArea[alongTrench]},
                                .hadResults = document.results.requiredLength != Sides<double>{}};
    switchFixedLength(document, true, mildFixedLengthStart);
    if (document.requestedArrangement().slinky())
        replaceCoilByStraightPipe(document);
    setFieldSize(document, document.typedArea);
    if (!document.energySlabMode)
        fitTrenchesOrWidenField(document);
}

// Switches Fixed Area off. The field gets its former trenches and its former size again, unless they were changed in
// the meantime. Returns notices about a slinky coil that returns, but only those that the user doesn't know yet.
static Notices switchFixedAreaOff(HorizontalDocument &document)
{
    const Arrangement &requested = document.requestedArrangement();
    const FieldBeforeFixedArea &former = document.beforeFixedArea;
    switchFixedLength(document, false);
    Notices notices;
    if (requested.slinky()) { // straight pipes stay in their trenches
        notices = buildTrenches(document);
        for (const Notice &knownToUser : former.knownCoilNotices)
            std::erase(notices, knownToUser);
    }
    document.numberOfTrenches = requested.numberOfTrenches;
    document.fitFieldToTrenches();
    setFieldSize(document, former.size); // without a former width, the field keeps the one that its trenches need
    return notices;
}

Notices switchFixedArea(HorizontalDocument &document, bool on)
{
    if (!on)
        return switchFixedAreaOff(document);
    switchFixedAreaOn(document);
    return {};
}

void storeTypedFieldAreaAndFitPipes(HorizontalDocument &document, FieldMeasure measure)
{
    // A size that is typed while Fixed Area is off replaces the one that was typed for it before. When Fixed Area is
    // switched on again, the field then keeps the newer size.
    document.typedArea[measure].reset();
    if (document.fixedLengthMode)
        document.typedArea[measure] = document.fieldArea[measure];
    if (document.energySlabMode)
        updateSlabPipeLines(document);
    else
        fitTrenchesToAreaAndRequestNewCount(document, document.numberOfTrenches);
}

void CalculateTrenchNumberFromAreaAndSeparation(HorizontalDocument &document)
{
    const double separation = document.trenchDimension[trenchSeparation];
    const double fitting = separation > 0 ? document.fieldArea[acrossTrenches] / separation : 1;
    // The boxes round lengths, so the field is allowed to be a little too narrow. For example, a field of 30 ft is
    // shown as 9.1 m. If the user types 9.1 m, the field must still hold three trenches with a separation of 10 ft.
    constexpr double shownRounding = 0.005;
    const int nearest = clampInt16(fitting); // rounded up or down
    const bool nearestFits = nearest <= fitting * (1 + shownRounding);
    document.numberOfTrenches = std::max(nearestFits ? nearest : nearest - 1, 1);
}

void updateSlabPipeLines(HorizontalDocument &document)
{
    if (document.slabPipeSpacing != 0)
        document.slabPipeLines = std::max(clampInt16(document.fieldArea[acrossTrenches] / document.slabPipeSpacing), 1);
}
