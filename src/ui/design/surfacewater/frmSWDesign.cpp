#include "frmSWDesign.h"

#include "SurfaceWaterTabs.h"

#include "core/design/surfacewater/SurfaceWaterRows.h"
#include "core/design/surfacewater/SurfaceWaterRun.h"
#include "ui/base/Caption.h"
#include "ui/base/Shell.h"
#include "ui/base/Style.h"
#include "ui/design/FluidTab.h"
#include "ui/design/PowerTab.h"
#include "ui/design/ProjectInfoTab.h"

#include <QAction>

const DesignKind surfaceWaterKind{.window = "frmSWDesign",
                                  .fileKind = "Surface Water Design",
                                  .defaultsFile = "kvnsw.ini",
                                  .stale = "surface-water",
                                  .icon = "surface-water",
                                  .caption = 3001,
                                  .idOffset = 50,
                                  .resultsTitle = 3101,
                                  .usesHours = false};

frmSWDesign::frmSWDesign(Shell &shell, int slot, const QString &path) : DocumentWindow(shell, surfaceWaterKind, slot)
{
    addSurfaceWaterPanels(*this);
    addFluidTab(*this, {.inletTemp = {85, 55}, .solutionTitle = 3211, .minimumFlow = [this](int side) { return &m_document.minflowRate[side]; }});
    addHeaderSoilTab(*this);
    addPipingTab(*this);
    addWaterTab(*this);
    addPowerTab(*this, {.coolingTower = false});
    addProjectInfo(addTab(2010), fields, [this] { return &m_document; });
    fields.onShow([this] { mark(findControl(this, "FLFlowRateText"), "outOfRange", m_document.flowRate < 2.9); });
    open(path);
}

std::vector<ResultRow> frmSWDesign::resultRows(Units units)
{
    return ::resultRows(m_document, units, residential());
}

int frmSWDesign::governingSide()
{
    const Sides<double> &length = m_document.results.totalLength;
    return length[0] == length[1] ? -1 : m_document.results.heatCoolIndex;
}

DesignWindow::Work frmSWDesign::run(const HybridShare &)
{
    return [this, design = m_document, residential = residential()](RunControl &) -> LongRun::Outcome {
        return [this, run = calculateSurfaceWater(design, residential)]() mutable {
            showNotices(run.notices);
            takeRun(m_document, std::move(run));
            shell().command("mnuFileExportIDF")->setEnabled(false); // only bore fields have such a file
        };
    };
}

void frmSWDesign::Print_Click(int) {}
