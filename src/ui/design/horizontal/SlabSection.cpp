#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/design/DesignQuantities.h"
#include "core/design/horizontal/GroundModel.h"
#include "core/design/horizontal/TrenchRules.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"

#include <QToolButton>

// Tells the user if the pipes had to be moved down, because they must lie below the slab and its insulation. The rules
// for the depth return a notice in this case.
static void tellIfPipesWereMovedDown(const Notices &notices)
{
    if (!notices.empty())
        message("*Energy Slab Depths must sum properly.  Adjusting Depth.");
}

// Adds a row with a box for the slab and one for its insulation. The caption names the unit.
static Row addLayerPair(Rows &rows, const char *boxes, Text caption, Sides<double> &values, const FieldRule &rule)
{
    const auto words = [measured = withUnit(caption, *rule.quantity)](Units units) {
        constexpr int longestLine = 16;
        const QString text = measured.in(units);
        return text.size() > longestLine ? onTwoLines(text) : text;
    };
    return rows.boxPair(boxes, {words, Wording::Follows::Units}, &values, rule).withoutUnit().plainBoxPair();
}

// Adds the thickness and the thermal properties of the two layers above the pipes: the slab itself and its insulation.
static void addLayers(Rows &slab, HorizontalDocument &document)
{
    // The pipes must lie below both layers, so a thicker layer can move them down. All other entries for the layers run
    // the same check, in case the pipes lay too high in the design's file.
    const auto keepPipesBelowLayers = [&document] { tellIfPipesWereMovedDown(updateArrangement(document)); };
    const auto updateResistance = [&document] {
        document.slabThermalResistance = calculateEnergySlabThermalResistance(document);
    };

    slab.tabGoesAcross().heads(Text::EnergySlab, Text::Insulation);
    const Row thickness = addLayerPair(slab, "PAEnergySlabThicknessText", Text::Thickness, document.slabLayerThickness,
                                       zeroTo(quantity::slabLength, 100000).outOfRangeBecomes(4));
    const Row conductivity =
        addLayerPair(slab, "PAEnergySlabThermalConductivityText", Text::ThermalConductivity,
                     document.slabLayerConductivity, zeroTo(quantity::slabConductivity, 1000).outOfRangeBecomes(0.75));
    for (Row boxes : {thickness, conductivity}) {
        boxes.onFinished(keepPipesBelowLayers);
        boxes[slabItself].onFinished(updateResistance); // in addition to keepPipesBelowLayers
    }
    addLayerPair(slab, "PAEnergySlabThermalDiffusivityText", Text::ThermalDiffusivity, document.slabLayerDiffusivity,
                 zeroTo(quantity::slabDiffusivity, 1000).outOfRangeBecomes(0.62))
        .onFinished(keepPipesBelowLayers);
}

void addSlab(frmHZDesign &window, PageColumn *column, Rows &commandPanel)
{
    HorizontalDocument &document = window.document();
    const auto lines = [&document] { return QString::number(document.slabPipeLines); };

    Rows slab(window.fields, column, "PAEnergySlabFrame", Text::EnergySlabParameters);
    const Row depth = slab.number("PAEnergySlabDepthText(0)", Text::TotalDepth, &document.slabDepth,
                                  zeroTo(quantity::slabLength, 100000).outOfRangeBecomes(6))
                          .followedBy(window.helpButton("COSlabDetailsButton", "EnergySlabInfo.htm"))
                          .onFinished([&document] { tellIfPipesWereMovedDown(applySlabDepth(document)); });
    const Row spacing = slab.number("PAEnergySlabPipeSpacingText(0)", Text::PipeSpacing, &document.slabPipeSpacing,
                                    upTo(quantity::slabLength, 100000).outOfRangeBecomes(1))
                            .onFinished([&document] { updateSlabPipeLines(document); });
    slab.figure("PAPipeLinesLabel(1)", Text::PipeLines, lines);
    slab.gap();
    addLayers(slab, document);

    commandPanel.repeat("PAEnergySlabDepthText(1)", depth);
    commandPanel.repeat("PAEnergySlabPipeSpacingText(1)", spacing);
    commandPanel.figure("PAPipeLinesLabel(3)", Text::PipeLines, lines);
}
