#include "Launchers.h"

#include "frmDesignerDetails.h"

#include "ui/design/borehole/frmBHDesign.h"
#include "ui/graphs/frmEcGraph2D.h"

template <class Window> static ChildWindow *open(Shell &shell)
{
    return new Window(shell);
}

std::vector<Launcher> launchers = {
    {"mnuDesignerInformation", "frmDesignerDetails", open<frmDesignerDetails>},
    {"mnuGraphData", "frmEcGraph2D", open<frmEcGraph2D>, false},
};

template <class Window> static DesignWindow *openDesign(Shell &shell, int slot, const QString &path)
{
    return new Window(shell, slot, path);
}

std::vector<DesignLauncher> designLaunchers = {
    {"NewBorehole", boreholeKind, openDesign<frmBHDesign>},
};
