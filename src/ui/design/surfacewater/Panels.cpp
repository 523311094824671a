#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include "core/base/Texts.h"
#include "ui/base/Form.h"

#include <QRadioButton>

using modResource::GetResString;

// What the tabs hold too is bound there, together with its twin.
void addSurfaceWaterPanels(frmSWDesign &window)
{
    QLabel *circuits = label("PINumberOfParallelLoopsLabel", GetResString(3104));
    circuits->setWordWrap(true);
    window.addCalculations("SWTitleLabel(2)")
        ->twin(circuits, numberBox("PIParallelLoopsText(2)", 0), numberBox("PIParallelLoopsText(3)", 1));

    Section *style = window.addPanel("SWTitleLabel(4)", 3405);
    style->wide(optionButton("PICoilOption(1)", GetResString(3406)));
    style->wide(optionButton("PISlinkyOption(1)", GetResString(3407)));
}
