/*
 * Connects the names of menu commands to functions that create windows. Each table row holds a
 * plain function pointer to an instance of one of the templates below, so a row needs only the
 * window class. Code that runs a row passes in the Shell and gets back a new window, or possibly
 * null from a loads row.
 */
#include "Launchers.h"

#include "frmDesignerDetails.h"

#include "ui/calc/Calculator.h"
#include "ui/conductivity/frmConductivity.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/design/horizontal/frmHZDesign.h"
#include "ui/design/surfacewater/frmSWDesign.h"
#include "ui/finance/frmFinance.h"
#include "ui/graphs/frmEcGraph2D.h"
#include "ui/heatpumps/frmHPEdit.h"
#include "ui/loads/frmAvgBlock.h"
#include "ui/loads/frmZoneManage.h"
#include "ui/layout/frmGridBuilder.h"
#include "ui/loads/frmEqvHoursCalc.h"
#include "ui/loads/frmImport1.h"
#include "ui/piping/frmPiping.h"

// Hands over a raw pointer. Nothing here keeps or deletes the window.
template <class Window> static ChildWindow *open(Shell &shell)
{
    return new Window(shell);
}

template <class Window> static DesignWindow *openDesign(Shell &shell, int slot, const QString &path)
{
    return new Window(shell, slot, path);
}

// Opens a loads window. Returns null if the catalogue has no heat pumps, because the window would be of no use.
template <class Window> static ChildWindow *openLoads(Shell &shell)
{
    // The number of heat pumps is asked of the window itself, so the window must exist before the
    // check. The unique_ptr deletes it again if the count is zero.
    auto window = std::make_unique<Window>(shell);
    const bool hasHeatPumps = window->kvnTotalSeriesCount() > 0;
    return hasHeatPumps ? window.release() : nullptr;
}

// Readable names for the last two fields of Launcher, which the rows set by position.
static constexpr bool single = true, severalAllowed = false, inActiveUnits = true;

// A row that ends after the function keeps the defaults: a single window that doesn't take over
// the active units.
const std::vector<Launcher> launchers = {
    {"mnuAvgBlock", "frmAvgBlock", openLoads<frmAvgBlock>},
    {"mnuZoneManage", "frmZoneManage", openLoads<frmZoneManage>},
    {"mnuFinance", "frmFinance", open<frmFinance>},
    {"EditAdd", "frmHPEdit", open<frmHPEdit>},
    {"mnuThermalConductivity", "frmConductivity", open<frmConductivity>},
    {"mnuMonthlyLoadsImport", "frmImport1", open<frmImport1>},
    {"mnuEqvHours", "frmEqvHoursCalc", open<frmEqvHoursCalc>, single, inActiveUnits},
    {"mnuDiffCalc", "frmDiffusivityCalc", open<frmDiffusivityCalc>, single, inActiveUnits},
    {"mnuPumpPowerCalc", "frmPumpPowerCalc", open<frmPumpPowerCalc>, single, inActiveUnits},
    {"mnuPiping", "frmPiping", open<frmPiping>},
    {"mnuGridBuilder", "frmGridBuilder", open<frmGridBuilder>, single, inActiveUnits},
    {"mnuGraphData", "frmEcGraph2D", open<frmEcGraph2D>, severalAllowed},
    {"mnuDesignerInformation", "frmDesignerDetails", open<frmDesignerDetails>},
};

// Each row refers to its kind object and doesn't copy it, so these objects must live as long as
// the table.
const std::vector<DesignLauncher> designLaunchers = {
    {"NewBorehole", boreholeKind, openDesign<frmBHDesign>},
    {"NewHorizontal", horizontalKind, openDesign<frmHZDesign>},
    {"NewSurfaceWater", surfaceWaterKind, openDesign<frmSWDesign>},
};
