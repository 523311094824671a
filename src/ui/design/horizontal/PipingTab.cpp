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
    // Coils can't be laid with a wide pipe. If the user picks one, the design stores it as the requested pipe, and the
    // coil is built with a narrower one. The wide pipe returns when the user changes to straight pipes.
    const auto fitPipeToCoil = [&window, &document] { window.showNotices(replacePipeTooWideForCoil(document)); };
    // Runs after fitPipeToCoil, and also after other changes of the pipe.
    const auto storePipeAndUpdateSlab = [&document, updateSlabResistance] {
        // Stores the present pipe as the requested one, unless it is only the replacement of a wide pipe in a coil.
        updateRequestedPipe(document);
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
