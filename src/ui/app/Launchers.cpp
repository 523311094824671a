#include "Launchers.h"

#include "frmDesignerDetails.h"

#include "ui/graphs/frmEcGraph2D.h"

template <class Window> static ChildWindow *open(Shell &shell)
{
    return new Window(shell);
}

std::vector<Launcher> launchers = {
    {"mnuDesignerInformation", "frmDesignerDetails", open<frmDesignerDetails>},
    {"mnuGraphData", "frmEcGraph2D", open<frmEcGraph2D>, false},
};

std::vector<DesignLauncher> designLaunchers = {
};
