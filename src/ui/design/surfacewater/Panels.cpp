#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include <QButtonGroup>
#include <QRadioButton>

Rows addSurfaceWaterPanels(frmSWDesign &window)
{
    auto *method = optionButton("PALengthModeOption(0)", modResource::GetResString(Text::FixedTemperature));
    method->setChecked(true); // surface-water designs have no other method
    (new QButtonGroup(method))->addButton(method); // in a group, a click can't uncheck the only option
    window.addPanel("SWTitleLabel(3)", Text::DesignMethod)->wide(method);
    window.addCalculateSection("SWTitleLabel(2)");
    return {window.fields, window.addPanel("SWTitleLabel(4)", Text::PipeLayout)};
}
