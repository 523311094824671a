#include "Launchers.h"

#include "frmDesignerDetails.h"

#include "ui/calc/Calculator.h"
#include "ui/graphs/frmEcGraph2D.h"
#include "ui/heatpumps/frmHPEdit.h"
#include "ui/loads/frmAvgBlock.h"
#include "ui/loads/frmZoneManage.h"
#include "ui/layout/frmGridBuilder.h"
#include "ui/loads/frmEqvHoursCalc.h"
#include "ui/loads/frmImport1.h"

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
    {"mnuMonthlyLoadsImport", "frmImport1", open<frmImport1>},
    {"mnuEqvHours", "frmEqvHoursCalc", open<frmEqvHoursCalc>},
    {"mnuDiffCalc", "frmDiffusivityCalc", open<frmDiffusivityCalc>},
    {"mnuPumpPowerCalc", "frmPumpPowerCalc", open<frmPumpPowerCalc>},
    {"mnuGridBuilder", "frmGridBuilder", open<frmGridBuilder>},
    {"mnuGraphData", "frmEcGraph2D", open<frmEcGraph2D>, false},
};

std::vector<DesignLauncher> designLaunchers = {
};
