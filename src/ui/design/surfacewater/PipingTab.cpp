#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include "core/base/TextLists.h"
#include "core/base/Words.h"
#include "core/design/ChoiceNames.h"
#include "core/design/DesignQuantities.h"
#include "core/design/surfacewater/PipingRules.h"
#include "ui/base/Caption.h"
#include "ui/design/WhileTyped.h"
#include "ui/sections/PipeChoice.h"

using modResource::GetResString;

static constexpr FieldRule countFrom(double least)
{
    return {.quantity = &quantity::count, .low = least, .high = 32767, .nearestLimit = true};
}

// Adds the section for the circuits, the coils of pipe in the lake. Their number and style can also be entered in the
// command panel, which stands beside the tabs.
static void addCircuits(frmSWDesign &window, PageColumn *column, Rows &commandPanel)
{
    SurfaceWaterDocument &document = window.document();
    Rows rows(window.fields, column, "PILoopParametersFrame", Text::CircuitParameters);
    rows.list(
        "PILoopPipeSizeCombo", Text::CircuitPipeSizeCaption, offeredPipeSizes(smallestLoopPipe, largestLoopPipe),
        {[&document] { return document.loopPipeSize; }, [&document](int size) { chooseLoopPipe(document, size); }});
    rows.options({"PICoilOption(0)", "PISlinkyOption(0)"}, Text::CircuitStyle, circuitStyleNames(),
                 &document.loopStyle);
    rows.number("PIExtraEqvLengthText", Wording(Text::ExtraEquivalentLengthPerCircuit).onTwoLines(),
                &document.extraEqvLength, fromZero(quantity::length));
    rows.tabGoesAcross().sideHeads(Text::CoolingHead, Text::HeatingHead);
    const Row circuits =
        rows.boxPair("PIParallelLoopsText", Text::NumberOfCircuits, &document.parallelLoops, countFrom(1));
    rows.boxPair("PILoopHeadLossText",
                 byUnits(Text::CircuitHeadLossPerLengthMetric, Text::CircuitHeadLossPerLengthEnglish).onTwoLines(),
                 &document.loopHeadLoss, fromZero(quantity::circuitHeadLoss).needed());

    commandPanel.row(Wording(Text::NumberOfCircuits).onTwoLines(),
                     circuits[cooling].again(numberBox("PIParallelLoopsText(2)", cooling)),
                     circuits[heating].again(numberBox("PIParallelLoopsText(3)", heating)));
    commandPanel.optionColumn({"PICoilOption(1)", "PISlinkyOption(1)"}, circuitStyleNames(), &document.loopStyle);
}

namespace {

// What the sections for the primary header and for the branches don't have in common.
struct HeaderKind {
    HeaderLevel level;
    int fewestLines;
    Wording lengthCaption;
    Condition exists;
};

struct HeaderRows {
    Rows section;
    Row lines, length;
};

}

// Adds a section for header pipes, which lead to the circuits. There are two such sections: one for the primary header,
// and one for its branches, which not every design has. Their boxes have the same names and are numbered through.
static HeaderRows addHeader(frmSWDesign &window, PageColumn *column, const HeaderKind &kind)
{
    SurfaceWaterDocument &document = window.document();
    const HeaderLevel level = kind.level;
    HeaderInputs &header = document.headers[level];
    // Without lines, branches have no length and no head loss. And if the primary header runs through the water, the
    // branches can't run through soil.
    const auto clearImpossible = [&document] { clearImpossibleBranchValues(document); };

    Rows rows(window.fields, column, elementName("PIHeaderFrame", level),
              GetResString(Text::HeaderParameters) + ": " + GetResString(textList::headerLevels[level]));
    rows.list(elementName("PIHeaderPipeSizeCombo", level), Text::PipeSizeCaption,
              offeredPipeSizes(smallestHeaderPipe, largestHeaderPipe),
              {[&header] { return header.headerPipeSize; },
               [&header](int size) { setPipeAndCoefficients(header, size); }})
        .editableWhile(kind.exists);
    // This box can always be edited, because its number decides whether there are branches.
    const Row lines = rows.number(elementName("PIHeaderNumberText", level), Text::NumberOfLines, &header.headerLines,
                                  countFrom(kind.fewestLines))
                          .onFinished(clearImpossible);
    rows.tabGoesAcross().heads(withoutColon(Text::InWater), withoutColon(Text::InSoil));
    const Row length = rows.boxPair({"PIHeaderLengthText", 2 * level}, kind.lengthCaption, &header.headerLength,
                                    fromZero(quantity::length))
                           .plainBoxPair()
                           .onFinished(clearImpossible)
                           .editableWhile(kind.exists);
    rows.sideHeads(Text::CoolingHead, Text::HeatingHead);
    rows.boxPair({"PIHeaderHeadLossText", 2 * level},
                 byUnits(Text::HeadLossPerLengthMetric, Text::HeadLossPerLengthEnglish).onTwoLines(),
                 &header.headerHeadLoss, fromZero(quantity::headerHeadLoss).needed())
        .editableWhile(kind.exists);
    return {rows, lines, length};
}

// A design can't have both a primary header in the water and branches in the soil. So if it has one of them, this
// function locks the box for the length of the other.
static void lockPrimaryInWaterOrBranchesInSoil(const SurfaceWaterDocument &document, const Row &primaryLength,
                                               const Row &branchLength)
{
    const auto hasPrimaryInWater = [&document] { return document.headers[primaryHeader].headerLength[inWater] > 0; };
    const auto hasBranchesInSoil = [&document] { return document.headers[branchHeader].headerLength[inSoil] != 0; };
    branchLength[inSoil].editableWhile(std::not_fn(hasPrimaryInWater));
    // If a file has both, the primary header can be changed. Otherwise both boxes would be locked.
    primaryLength[inWater].editableWhile([=] { return !hasBranchesInSoil() || hasPrimaryInWater(); });
}

void addPipingTab(frmSWDesign &window, Rows pipeLayoutPanel)
{
    const SurfaceWaterDocument &document = window.document();
    const auto hasBranches = [&document] { return document.hasBranches(); };
    Page *page = window.addTab(Text::Piping);
    addCircuits(window, page->left(), pipeLayoutPanel);
    const HeaderRows primary = addHeader(
        window, page->right(),
        {.level = primaryHeader, .fewestLines = 1, .lengthCaption = Text::HeaderLength, .exists = [] { return true; }});
    HeaderRows branches = addHeader(window, page->right(),
                                    {.level = branchHeader,
                                     .fewestLines = 0,
                                     .lengthCaption = onTwoLines(GetResString(Text::AverageBranchLength)) + ':',
                                     .exists = hasBranches});
    // Residential mode shows the section for branches only if there are any. The section has the box for their number.
    // So it stays while the user is typing there, even if the number is 0 meanwhile.
    branches.section.shownWhile(orWhileTypingIn(
        window.fields, branches.lines, [&window, hasBranches] { return window.commercial() || hasBranches(); }));
    lockPrimaryInWaterOrBranchesInSoil(document, primary.length, branches.length);
}
