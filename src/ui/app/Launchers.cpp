#include "Launchers.h"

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
