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
    auto *method = optionButton("PALengthModeOption(0)",
                                GetResString(Text::FixedTemperature)); // the only one for circuits in water
    method->setChecked(true);
    window.addPanel("SWTitleLabel(3)", Text::DesignMethod)->wide(method);
    window.addCalculations("SWTitleLabel(2)");

    Section *layout = window.addPanel("SWTitleLabel(4)", Text::PipeLayout);
    layout->twin(label("PINumberOfParallelLoopsLabel", folded(GetResString(Text::NumberOfCircuits))),
                 numberBox("PIParallelLoopsText(2)", 0), numberBox("PIParallelLoopsText(3)", 1));
    layout->wide(optionButton("PICoilOption(1)", GetResString(Text::Coil)));
    layout->wide(optionButton("PISlinkyOption(1)", GetResString(Text::Slinky)));
}
