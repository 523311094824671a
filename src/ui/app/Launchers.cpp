#include "Launchers.h"

#include "ui/loads/frmAvgBlock.h"

// A loads window without a catalogue of heat pumps isn't shown.
template <class Window> static ChildWindow *openLoads(Shell &shell)
{
    auto *window = new Window(shell);
    if (window->kvnTotalSeriesCount() > 0)
        return window;
    delete window;
    return nullptr;
}

std::vector<Launcher> launchers = {
    {"mnuAvgBlock", "frmAvgBlock", openLoads<frmAvgBlock>},
#include "ui/graphs/ResultsGraph.h"

std::vector<Launcher> launchers = {
    {"mnuGraphData", "frmEcGraph2D", [](Shell &shell) -> ChildWindow * { return new ResultsGraph(shell); }, false},
#include "frmDesignerDetails.h"

template <class Window> static ChildWindow *open(Shell &shell)
{
    return new Window(shell);
}

std::vector<Launcher> launchers = {
    {"mnuDesignerInformation", "frmDesignerDetails", open<frmDesignerDetails>},
};

std::vector<DesignLauncher> designLaunchers = {
};
