#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/design/horizontal/GroundModel.h"
#include "core/design/horizontal/TrenchRules.h"
#include "ui/design/PipeParametersBox.h"

void addPipingTab(frmHZDesign &window)
{
    HorizontalDocument &document = window.document();
    const auto updateSlabResistance = [&document] {
        document.slabThermalResistance = calculateEnergySlabThermalResistance(document);
    };
    const auto fitPipeToCoil = [&window, &document] { window.showNotices(replacePipeTooWideForCoil(document)); };
    const auto storePipeAndUpdateSlab = [&document, updateSlabResistance] {
        storeBuiltPipeAsRequested(document); // from now on, the user asks for this pipe
        updateSlabResistance();
    };

    Page *page = window.addTab(Text::Piping);
    addPipeParameters({window.fields, page->left(), "PIFrame(2)", Text::PipeParameters}, window.shell(), document,
                      {.resistance = [&document] { return calculatePipeResistance(document); },
                       .smallestSize = document.energySlabMode ? 0 : threeQuarterInchPipe,
                       .adaptPipe = fitPipeToCoil,
                       .changed = storePipeAndUpdateSlab,
                       .showsNumbers = window.commercial});
    if (!document.energySlabMode)
        return;
    Rows(window.fields, page->right(), "PIEnergySlabThermalResistanceFrame", Text::EnergySlabThermalResistance)
        .number("PIThermalResistanceText", Wording(Text::EnergySlabThermalResistance).onTwoLines(),
                &document.slabThermalResistance, amountTo(quantity::resistance, 1000))
        .onFinished([&document, updateSlabResistance] {
            if (document.slabThermalResistance == 0) // the user has emptied the box
                updateSlabResistance();
        });
}
