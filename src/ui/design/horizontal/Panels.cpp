#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/base/Texts.h"
#include "ui/base/Form.h"
#include "ui/base/Steppers.h"
#include "ui/design/HybridFrame.h"

#include <QRadioButton>
#include <QToolButton>

using modResource::GetResString;

// What the tabs hold too is bound there, together with its twin.
void addHorizontalPanels(frmHZDesign &window)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;

    Section *method = window.addPanel("HZTitleLabel(3)", Text::DesignMethod);
    method->wide(optionButton("PALengthModeOption(0)", GetResString(Text::FixedArea)));
    method->wide(optionButton("PALengthModeOption(1)", GetResString(Text::FixedTemperature)));

    QToolButton *graph = iconButton("CATimeGraphCommand(1)", "graph", GetResString(Text::GraphData));
    window.addCalculations("HZTitleLabel(2)", {graph});
    QObject::connect(graph, &QToolButton::clicked, &window, &frmHZDesign::showTimeGraph);
    fields.visible({"CATimeGraphCommand(1)"}, [&document] { return document.resultsCurrent && !document.slinky(); });

    Section *field = window.addPanel("HZTitleLabel(4)", Text::Configuration);
    if (document.energySlabMode) {
        field->row(caption("PAEnergySlabLabel(8)", Text::TotalDepth), numberBox("PAEnergySlabDepthText(1)"),
                   unitLabel("PAEnergySlabUnitsLabel(2)"));
        field->row(caption("PAEnergySlabLabel(7)", Text::PipeSpacing), numberBox("PAEnergySlabPipeSpacingText(1)"),
                   unitLabel("PAEnergySlabUnitsLabel(3)"));
        field->row(caption("PAPipeLinesLabel(2)", Text::PipeLines), numberLabel("PAPipeLinesLabel(3)"));
    } else {
        field->row(caption("PASeparationLabel(7)", Text::TrenchNumber), new StepBox("PASeparationText(7)", 1, 1000));
        field->row(caption("PASeparationLabel(5)", Text::Separation), numberBox("PASeparationText(3)"),
                   unitLabel("PASeparationUnitsLabel(3)"));
        field->row(caption("PASeparationLabel(9)", Text::Depth), numberBox("PASeparationText(4)"),
                   unitLabel("PASeparationUnitsLabel(5)"));
        field->row(caption("PASeparationLabel(8)", Text::Width), numberBox("PASeparationText(5)"),
                   unitLabel("PASeparationUnitsLabel(4)"));
    }
    Section *area = window.addPanel("PAFixedAreaPanel", Text::TotalArea);
    area->row(caption("PAAreaDimensionLabel(2)", Text::Length), numberBox("PAFixedAreaText(2)"),
              unitLabel("PAAreaDimensionUnitsLabel(2)"));
    area->row(caption("PAAreaDimensionLabel(3)", Text::Width), numberBox("PAFixedAreaText(3)"),
              unitLabel("PAAreaDimensionUnitsLabel(3)"));

    new HybridFrame(window, document, document.coolingRange, "HZTitleLabel(5)", {4, 6});
}
