#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/base/Texts.h"
#include "core/design/horizontal/GroundModel.h"
#include "core/design/horizontal/TrenchRules.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/design/PipeParametersBox.h"

using modResource::GetResString;

void addPipingTab(frmHZDesign &window)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;
    Page *page = window.addTab(Text::Piping);
    const bool slab = document.energySlabMode;
    const auto renewSlab = [&document] {
        document.slabThermalResistance = calculateEnergySlabThermalResistance(document);
    };
    addPipeParameters(window, page->left()->section("PIFrame(2)", GetResString(Text::PipeParameters)),
                      {.pipe = [&document]() -> PipeInputs & { return document; },
                       .resistance = [&document] { return calculatePipeResistance(document); },
                       .smallestSize = slab ? 0 : 3,
                       .accepts = [&window, &document] {
                           window.showNotices(limitSlinkyPipe(document));
                           return true;
                       },
                       .changed = renewSlab});
    fields.visible({"PIPipeResistanceLabel(0)", "PIPipeResistanceText", "PIPipeResistanceUnitsLabel",
                    "PIPipeDiameterLabel(0)", "PIPipeDiameterText(0)", "PIPipeDiameterUnitsLabel(0)",
                    "PIPipeDiameterLabel(1)", "PIPipeDiameterText(1)", "PIPipeDiameterUnitsLabel(1)"},
                   [&window] { return !window.residential(); });
    if (!slab)
        return;
    page->right()
        ->section("PIEnergySlabThermalResistanceFrame", GetResString(Text::EnergySlabThermalResistance))
        ->row(label("PIThermalResistanceLabel", folded(GetResString(Text::EnergySlabThermalResistance) + ':')),
              numberBox("PIThermalResistanceText"), unitLabel("PIThermalResistanceUnitsLabel"));
    fields.bind({"PIThermalResistanceText"}, [&document] { return &document.slabThermalResistance; },
                {.quantity = &quantity::resistance, .low = 0, .high = 1000, .outside = 0, .whenLeft = true},
                {.committed = [&document, renewSlab] {
                    if (document.slabThermalResistance == 0)
                        renewSlab();
                }});
    fields.unit({"PIThermalResistanceUnitsLabel"}, quantity::resistance);
}
