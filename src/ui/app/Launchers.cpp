#include "Launchers.h"

#include "frmDesignerDetails.h"
#include "ui/graphs/ResultsGraph.h"
#include "ui/loads/frmAvgBlock.h"

#include "ui/graphs/frmEcGraph2D.h"

template <class Window> static ChildWindow *open(Shell &shell)
{
    return new Window(shell);
}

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
    {"mnuGraphData", "frmEcGraph2D", open<ResultsGraph>, false},
    {"mnuDesignerInformation", "frmDesignerDetails", open<frmDesignerDetails>},
    {"mnuGraphData", "frmEcGraph2D", open<frmEcGraph2D>, false},
};

std::vector<DesignLauncher> designLaunchers = {
};
