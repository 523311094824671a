#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "core/base/TextLists.h"
#include "core/calc/PipeSizes.h"
#include "core/design/ChoiceNames.h"
#include "core/design/borehole/BoreholeResistance.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/design/PipeParametersBox.h"

static constexpr FieldRule groutRule = upTo(quantity::conductivity, 10).outOfRangeBecomes(0.85);

// Returns whether the pipes fit into the borehole. Shows a message if they don't.
static bool pipesFitOrWarn(const frmBHDesign &window, const BoreholeDocument &document)
{
    const PipesInHole pipes = pipesInHole(document);
    if (!pipes.fit())
        message(pipes.pipesDoNotFitNotice(window.units()));
    return pipes.fit();
}

// Changes the size of the pile, and its measures to those in the catalogue. Restores the former pile if the pipes don't
// fit into the new one.
static void choosePileOrUndo(frmBHDesign &window, int size)
{
    BoreholeDocument &document = window.document();
    const int formerSize = document.pileSizeIndex;
    const auto formerDimension = document.pileDimension;
    document.pileSizeIndex = size;
    if (size != userDefinedPile) {
        for (const PileMeasure measure : {pileDiameter, pileWall})
            document.pileDimension[measure] =
                quantity::diameter.stored(modPileDiameterList::GetPileDimension(measure, size), Units::Metric);
    }
    if (!pipesFitOrWarn(window, document)) {
        document.pileSizeIndex = formerSize;
        document.pileDimension = formerDimension;
    } else if (document.pileDimension != formerDimension) {
        updateBoreholeResistance(document);
    }
}

// Returns the pile sizes for the list. The entry for a user-defined size comes last.
static QList<ListEntry> pileSizes()
{
    QList<ListEntry> sizes;
    for (const QString &name : pileSizeNames())
        sizes.append({sizes.size(), name});
    sizes.move(userDefinedPile, sizes.size() - 1);
    return sizes;
}

// Adds the section for the measures and the materials of an energy pile.
static void addPile(frmBHDesign &window, PageColumn *column)
{
    BoreholeDocument &document = window.document();
    const auto renew = [&document] { updateBoreholeResistance(document); };
    Rows pile(window.fields, column, "PIFrame(7)", Text::EnergyPileParameters);
    const auto addMeasure = [&](PileMeasure measure, Text caption, double most) {
        pile.number(elementName("PIPileDiameterText", measure), caption, &document.pileDimension[measure],
                    amountTo(quantity::diameter, most).needed())
            .onEachChange(renew)
            .acceptedIf([&window, &document] {
                const bool wallsLeaveHole = holeDiameter(document) > 0;
                return wallsLeaveHole && pipesFitOrWarn(window, document);
            })
            .editableWhile([&document] { return document.pileSizeIndex == userDefinedPile; });
    };

    pile.shownWhile([&document] { return document.energyPileMode; });
    pile.list(
        "PIPileCombo", Text::PileDiameterAndWall, pileSizes(),
        {[&document] { return document.pileSizeIndex; }, [&window](int size) { choosePileOrUndo(window, size); }});
    addMeasure(pileDiameter, Text::ExternalDiameter, 120); // at most 120 inches
    addMeasure(pileWall, Text::PileWallThickness, unlimited);
    pile.number("PICementConductivityText", Text::CementConductivity, &document.cementConductivity,
                upTo(quantity::conductivity, 10).outOfRangeBecomes(1))
        .onEachChange(renew);
    pile.number("PIGroutConductivityText(1)", Text::GroutConductivity, &document.pileGroutConductivity, groutRule)
        .onEachChange(renew);
}

// Adds the section for the borehole and its thermal resistance. For energy piles, which aren't drilled, only the
// resistance can be edited here. Their measures are in another section.
static void addBorehole(frmBHDesign &window, PageColumn *column)
{
    BoreholeDocument &document = window.document();
    const auto updateResistance = [&document] { updateBoreholeResistance(document); };
    const auto isDrilled = [&document] { return !document.energyPileMode; };

    Rows hole(window.fields, column, "PIFrame(5)", Text::BoreholeEquivalentThermalResistance);
    hole.number("PIBoreholeDiameterText", Text::BoreholeDiameterCaption, &document.typedBoreholeDiameter,
                upTo(quantity::diameter, 25).outOfRangeBecomes(5))
        .onEachChange(updateResistance)
        .acceptedIf([&window, &document] { return pipesFitOrWarn(window, document); })
        .editableWhile(isDrilled);
    hole.number("PIGroutConductivityText(0)", Text::GroutThermalConductivity, &document.groutConductivity, groutRule)
        .onEachChange(updateResistance)
        .editableWhile(isDrilled);
    hole.number("PIThermalResistanceText", Text::BoreholeThermalResistance, &document.boreholeResistance,
                amountTo(quantity::resistance, 1000))
        .onFinished([&document, updateResistance] {
            if (document.boreholeResistance == 0) // the user has emptied the box, so the resistance is calculated again
                updateResistance();
        });
}

void addUTubeTab(frmBHDesign &window)
{
    BoreholeDocument &document = window.document();
    FieldSet &fields = window.fields;
    const auto fitOrWarn = [&window, &document] { return pipesFitOrWarn(window, document); };
    const auto updateResistance = [&document] { updateBoreholeResistance(document); };

    Page *page = window.addTab(Text::UTube);
    addPipeParameters({fields, page->left(), "PIFrame(2)", Text::PipeParameters}, window.shell(), document,
                      {.resistance = [&document] { return calculatePipeResistance(document); },
                       .accepts = fitOrWarn,
                       .changed = updateResistance});
    addPile(window, page->left());

    Rows(fields, page->right(), "PIFrame(3)", Text::UTubeConfiguration)
        .optionLine("PIConfigurationOption", uTubeNames(), &document.uTubeConfiguration)
        .onEachChange([&document] { updatePipeAndBoreholeResistance(document); })
        .acceptedIf(fitOrWarn);
    Rows(fields, page->right(), "PIFrame(4)", Text::RadialPipePlacement)
        .optionColumn("PIPlacementOption", textList::pipePlacements, &document.pipePlacement)
        .onEachChange(updateResistance);
    addBorehole(window, page->right());
}
