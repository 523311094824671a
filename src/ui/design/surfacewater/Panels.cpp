#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include <QButtonGroup>
#include <QRadioButton>

Rows addSurfaceWaterPanels(frmSWDesign &window)
{
    auto *method = optionButton("PALengthModeOption(0)", modResource::GetResString(Text::FixedTemperature));
    method->setChecked(true); // the only one for circuits in water
    (new QButtonGroup(method))->addButton(method); // else a click would clear it
    window.addPanel("SWTitleLabel(3)", Text::DesignMethod)->wide(method);
    window.addCalculations("SWTitleLabel(2)");
    return {window.fields, window.addPanel("SWTitleLabel(4)", Text::PipeLayout)};
}
