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

static void addCircuits(frmSWDesign &window, PageColumn *column, Rows &panel)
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

    panel.row(Wording(Text::NumberOfCircuits).onTwoLines(),
              circuits[cooling].again(numberBox("PIParallelLoopsText(2)", cooling)),
              circuits[heating].again(numberBox("PIParallelLoopsText(3)", heating)));
    panel.optionColumn({"PICoilOption(1)", "PISlinkyOption(1)"}, circuitStyleNames(), &document.loopStyle);
}

// Adds the section for the primary header or for the branches. Their boxes have the same names with different numbers:
// the numbers of the branches follow those of the primary header.
static void addHeader(frmSWDesign &window, PageColumn *column, HeaderLevel level)
{
    SurfaceWaterDocument &document = window.document();
    HeaderInputs &header = document.headers[level];
    const bool branches = level == branchHeader;
    const auto exists = [&document, branches] { return !branches || document.hasBranches(); };
    const auto clearImpossible = [&document] { clearImpossibleBranchValues(document); };

    Rows rows(window.fields, column, elementName("PIHeaderFrame", level),
              GetResString(Text::HeaderParameters) + ": " + GetResString(textList::headerLevels[level]));
    rows.list(elementName("PIHeaderPipeSizeCombo", level), Text::PipeSizeCaption,
              offeredPipeSizes(smallestHeaderPipe, largestHeaderPipe),
              {[&header] { return header.headerPipeSize; },
               [&header](int size) { setPipeAndCoefficients(header, size); }})
        .editableWhile(exists);
    const Row lines = rows.number(elementName("PIHeaderNumberText", level), Text::NumberOfLines, &header.headerLines,
                                  countFrom(branches ? 0 : 1))
                          .onFinished(clearImpossible);
    rows.tabGoesAcross().heads(withoutColon(Text::InWater), withoutColon(Text::InSoil));
    const Row length = rows.boxPair({"PIHeaderLengthText", 2 * level},
                                    branches ? onTwoLines(GetResString(Text::AverageBranchLength)) + ':'
                                             : Wording(Text::HeaderLength),
                                    &header.headerLength, fromZero(quantity::length))
                           .plainBoxPair().onFinished(clearImpossible).editableWhile(exists);
    rows.sideHeads(Text::CoolingHead, Text::HeatingHead);
    rows.boxPair({"PIHeaderHeadLossText", 2 * level},
                 byUnits(Text::HeadLossPerLengthMetric, Text::HeadLossPerLengthEnglish).onTwoLines(),
                 &header.headerHeadLoss, fromZero(quantity::headerHeadLoss).needed())
        .editableWhile(exists);

    // A design can't have both a primary header in the water and branches in the soil.
    const auto hasPrimaryInWater = [&document] { return document.headers[primaryHeader].headerLength[inWater] > 0; };
    const auto hasBranchesInSoil = [&document] { return document.headers[branchHeader].headerLength[inSoil] != 0; };
    if (branches) {
        rows.shownWhile(
            orWhileTyped(window.fields, lines, [&window, exists] { return window.commercial() || exists(); }));
        length[inSoil].editableWhile(std::not_fn(hasPrimaryInWater));
    } else {
        // If a file has both, the primary header can be changed. Otherwise both boxes would be locked.
        length[inWater].editableWhile([=] { return !hasBranchesInSoil() || hasPrimaryInWater(); });
    }
}

void addPipingTab(frmSWDesign &window, Rows panel)
{
    Page *page = window.addTab(Text::Piping);
    addCircuits(window, page->left(), panel);
    addHeader(window, page->right(), primaryHeader);
    addHeader(window, page->right(), branchHeader);
}
