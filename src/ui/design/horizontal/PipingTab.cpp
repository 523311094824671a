#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/design/horizontal/GroundModel.h"
#include "core/design/horizontal/TrenchRules.h"
#include "ui/design/PipeParametersBox.h"

void addPipingTab(frmHZDesign &window)
{
    HorizontalDocument &document = window.document();
    constexpr int smallestOfAllPipes = 0; // the index of 3/8 in. in the list of pipe sizes
    const auto updateSlabResistance = [&document] {
        document.slabThermalResistance = calculateEnergySlabThermalResistance(document);
    };
    const auto fitPipeToCoil = [&window, &document] { window.showNotices(replacePipeTooWideForCoil(document)); };
    // Slinky coils need a narrow pipe. If the user changes the trench to a coil, a narrow pipe may replace the chosen
    // one, which returns with the next straight pipes. But if the user changes the pipe itself, this one stays.
    const auto storePipeAndUpdateSlab = [&document, updateSlabResistance] {
        storeBuiltPipeAsAsked(document);
        updateSlabResistance();
    };

    Page *page = window.addTab(Text::Piping);
    addPipeParameters({window.fields, page->left(), "PIFrame(2)", Text::PipeParameters}, window.shell(), document,
                      {.resistance = [&document] { return calculatePipeResistance(document); },
                       .smallestSize = document.energySlabMode ? smallestOfAllPipes : threeQuarterInchPipe,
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
