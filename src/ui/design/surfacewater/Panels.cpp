#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include <QButtonGroup>
#include <QRadioButton>

Rows addSurfaceWaterPanels(frmSWDesign &window)
{
    auto *method = optionButton("PALengthModeOption(0)", modResource::GetResString(Text::FixedTemperature));
    method->setChecked(true); // the only method for circuits in water
    (new QButtonGroup(method))->addButton(method); // so that a click doesn't uncheck it
    window.addPanel("SWTitleLabel(3)", Text::DesignMethod)->wide(method);
    window.addCalculations("SWTitleLabel(2)");
    return {window.fields, window.addPanel("SWTitleLabel(4)", Text::PipeLayout)};
}
