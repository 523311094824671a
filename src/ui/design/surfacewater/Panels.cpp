#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include <QButtonGroup>
#include <QRadioButton>

Rows fillCommandPanel(frmSWDesign &window)
{
    auto *method = optionButton("PALengthModeOption(0)", modResource::GetResString(Text::FixedTemperature));
    method->setChecked(true); // Fixed Temperature is the only design method for surface water
    (new QButtonGroup(method))->addButton(method); // in a group, a click can't uncheck the only option
    window.addPanel("SWTitleLabel(3)", Text::DesignMethod)->wide(method);
    window.addCalculateSection("SWTitleLabel(2)");
    return {window.fields, window.addPanel("SWTitleLabel(4)", Text::PipeLayout)};
}
