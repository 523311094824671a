#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/base/Texts.h"
#include "core/design/horizontal/GroundModel.h"
#include "core/design/horizontal/TrenchRules.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QToolButton>

using modResource::GetResString;

static constexpr Quantity exactLength{0, 0.3048, "###0.00", "###0.00", Text::UnitFeet, Text::UnitMetres};

void addSlab(frmHZDesign &window, PageColumn *column)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;
    Section *slab = column->section("PAEnergySlabFrame", GetResString(Text::EnergySlabParameters));
    slab->row(
        caption("PAEnergySlabLabel(2)", Text::TotalDepth), numberBox("PAEnergySlabDepthText(0)"),
        beside(unitLabel("PAEnergySlabUnitsLabel(0)"), window.helpButton("COSlabDetailsButton", "EnergySlabInfo.htm")));
    slab->row(caption("PAEnergySlabLabel(6)", Text::PipeSpacing), numberBox("PAEnergySlabPipeSpacingText(0)"),
              unitLabel("PAEnergySlabUnitsLabel(1)"));
    slab->row(caption("PAPipeLinesLabel(0)", Text::PipeLines), numberLabel("PAPipeLinesLabel(1)"));
    slab->gap();
    QLabel *layerHeads[]{label("PAEnergySlabLabel(0)", GetResString(Text::EnergySlab)),
                         label("PAEnergySlabLabel(1)", GetResString(Text::Insulation))};
    for (QLabel *head : layerHeads)
        bold(head);
    slab->heads(layerHeads[0], layerHeads[1]);
    const auto row = [slab](const char *box, int caption) {
        slab->twin(label(element("PAEnergySlabLabel", caption)), numberBox(element(box, 0)),
                   numberBox(element(box, 1)));
    };
    row("PAEnergySlabThicknessText", 3);
    row("PAEnergySlabThermalConductivityText", 4);
    row("PAEnergySlabThermalDiffusivityText", 5);

    static constexpr Quantity diffusivity{0,         1 / 10.7639104,         "###0.00",
                                          "###0.00", Text::SquareFeetPerDay, Text::SquareMetresPerDay};
    const auto layers = [&document] {
        if (updateEnergySlabLayers(document))
            message("*Energy Slab Depths must sum properly.  Adjusting Depth.");
    };
    const auto renewed = [&document, layers] {
        layers();
        document.slabThermalResistance = calculateEnergySlabThermalResistance(document);
    };
    fields.bind({"PAEnergySlabDepthText(0)", "PAEnergySlabDepthText(1)"}, [&document] { return &document.slabDepth; },
                {.quantity = &exactLength, .low = 0, .high = 100000, .outside = 6}, {.committed = layers});
    fields.bind({"PAEnergySlabPipeSpacingText(0)", "PAEnergySlabPipeSpacingText(1)"},
                [&document] { return &document.slabPipeSpacing; },
                {.quantity = &exactLength, .low = 0, .high = 100000, .outside = 1, .empty = 1},
                {.committed = [&document] { updateSlabPipeLines(document); }});
    fields.output({"PAPipeLinesLabel(1)", "PAPipeLinesLabel(3)"},
                  [&document] { return QString::number(document.slabPipeLines); });
    for (const int layer : {0, 1}) {
        const size_t place = size_t(layer);
        fields.bind({element("PAEnergySlabThicknessText", layer)},
                    [&document, place] { return &document.slabLayerThickness[place]; },
                    {.quantity = &exactLength, .low = 0, .high = 100000, .outside = 4}, {.committed = renewed});
        fields.bind({element("PAEnergySlabThermalConductivityText", layer)},
                    [&document, place] { return &document.slabLayerConductivity[place]; },
                    {.quantity = &quantity::conductivity, .low = 0, .high = 1000, .outside = 0.75},
                    {.committed = renewed});
        fields.bind({element("PAEnergySlabThermalDiffusivityText", layer)},
                    [&document, place] { return &document.slabLayerDiffusivity[place]; },
                    {.quantity = &diffusivity, .low = 0, .high = 1000, .outside = 0.62}, {.committed = layers});
    }
    fields.unit({"PAEnergySlabUnitsLabel(0)", "PAEnergySlabUnitsLabel(1)", "PAEnergySlabUnitsLabel(2)",
                 "PAEnergySlabUnitsLabel(3)"},
                exactLength);
    const auto measured = [&](int index, Text text, const Quantity &quantity) {
        fields.output({element("PAEnergySlabLabel", index)}, [&window, text, &quantity] {
            const QString caption = GetResString(text) + " (" + quantity.unit(window.units()) + "):";
            return caption.size() > 16 ? folded(caption) : caption;
        });
    };
    measured(3, Text::Thickness, exactLength);
    measured(4, Text::ThermalConductivity, quantity::conductivity);
    measured(5, Text::ThermalDiffusivity, diffusivity);
}
