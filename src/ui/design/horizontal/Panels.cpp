/*
 * Builds the command panel of the horizontal window: the design method, the calculation with its
 * graph button, the configuration, the area and the hybrid frame. Three of these sections are
 * returned still without rows, for addArrangementTab to fill.
 */
#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "ui/design/HybridFrame.h"

#include <QToolButton>

HorizontalPanels addHorizontalPanels(frmHZDesign &window)
{
    HorizontalDocument &document = window.document();
    FieldSet &fields = window.fields;

    const Rows method(fields, window.addPanel("HZTitleLabel(3)", Text::DesignMethod));
    QToolButton *graph = iconButton("CATimeGraphCommand(1)", "graph", modResource::GetResString(Text::GraphData));
    QObject::connect(graph, &QToolButton::clicked, &window, &frmHZDesign::openTimeGraph);
    // Separate from the rule for showing the button: current results make it visible, while a
    // calculation in progress only blocks clicks.
    window.disableDuringRuns(graph);
    // There is no such graph for slinky coils.
    fields.control(graph).shownWhile([&window, &document] { return !document.slinky() && window.resultsCurrent(); });
    window.addCalculateSection("HZTitleLabel(2)", graph);
    const Rows field(fields, window.addPanel("HZTitleLabel(4)", Text::Configuration));
    const Rows area(fields, window.addPanel("PAFixedAreaPanel", Text::TotalArea));
    new HybridFrame( // belongs to the window
        window, document,
        {.section = "HZTitleLabel(5)", .percentLabels = {"CAPercentHybridLabel(4)", "CAPercentHybridLabel(6)"}});
    return {method, field, area};
}
