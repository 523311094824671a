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
    QObject::connect(graph, &QToolButton::clicked, &window, &frmHZDesign::showUpToDateTimeGraph);
    window.disableDuringRuns(graph);
    fields.control(graph).shownWhile([&window, &document] { return !document.slinky() && window.resultsCurrent(); });
    window.addCalculateSection("HZTitleLabel(2)", {graph});
    const Rows field(fields, window.addPanel("HZTitleLabel(4)", Text::Configuration));
    const Rows area(fields, window.addPanel("PAFixedAreaPanel", Text::TotalArea));
    new HybridFrame(window, document, "HZTitleLabel(5)", {4, 6});
    return {method, field, area};
}
