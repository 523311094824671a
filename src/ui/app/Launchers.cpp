#include "Launchers.h"

#include "frmDesignerDetails.h"

#include "ui/design/borehole/frmBHDesign.h"
#include "ui/design/surfacewater/frmSWDesign.h"
#include "ui/graphs/frmEcGraph2D.h"
#include "ui/heatpumps/frmHPEdit.h"
#include "ui/loads/frmAvgBlock.h"
#include "ui/loads/frmZoneManage.h"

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
    {"mnuZoneManage", "frmZoneManage", openLoads<frmZoneManage>},
    {"mnuDesignerInformation", "frmDesignerDetails", open<frmDesignerDetails>},
    {"EditAdd", "frmHPEdit", open<frmHPEdit>},
    {"mnuGraphData", "frmEcGraph2D", open<frmEcGraph2D>, false},
};

template <class Window> static DesignWindow *openDesign(Shell &shell, int slot, const QString &path)
{
    return new Window(shell, slot, path);
}

std::vector<DesignLauncher> designLaunchers = {
    {"NewBorehole", boreholeKind, openDesign<frmBHDesign>},
    {"NewSurfaceWater", surfaceWaterKind, openDesign<frmSWDesign>},
};
