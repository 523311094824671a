#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"

#include <QRadioButton>

using modResource::GetResString;

// What the tabs hold too is bound there, together with its twin.
void addSurfaceWaterPanels(frmSWDesign &window)
{
    auto *method = optionButton("PALengthModeOption(0)", GetResString(9032)); // the only one for circuits in water
    method->setChecked(true);
    window.addPanel("SWTitleLabel(3)", 9029)->wide(method);
    window.addCalculations("SWTitleLabel(2)");

    Section *layout = window.addPanel("SWTitleLabel(4)", 5038);
    layout->twin(label("PINumberOfParallelLoopsLabel", folded(GetResString(3104))),
                 numberBox("PIParallelLoopsText(2)", 0), numberBox("PIParallelLoopsText(3)", 1));
    layout->wide(optionButton("PICoilOption(1)", GetResString(3406)));
    layout->wide(optionButton("PISlinkyOption(1)", GetResString(3407)));
}
