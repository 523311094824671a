#include "frmSWDesign.h"

#include "SurfaceWaterTabs.h"

#include "core/design/surfacewater/SurfaceWaterRows.h"
#include "core/design/surfacewater/SurfaceWaterRun.h"
#include "ui/base/Caption.h"
#include "ui/base/Style.h"
#include "ui/design/FluidTab.h"
#include "ui/design/PowerTab.h"
#include "ui/sections/ProjectInfoTab.h"

const DesignKind surfaceWaterKind{.window = "frmSWDesign",
                                  .fileKind = SurfaceWaterDocument::fileKind,
                                  .defaultsFile = "kvnsw.ini",
                                  .staleColour = "surface-water",
                                  .icon = "surface-water",
                                  .caption = Text::SurfaceWaterDesignProject,
                                  .resultsTitle = Text::RequiredPipeLengths};

frmSWDesign::frmSWDesign(Shell &shell, int slot, const QString &path) : DocumentWindow(shell, surfaceWaterKind, slot)
{
    const Rows pipeLayoutPanel = fillCommandPanel(*this); // at the left of the tabs
    addFluidTab(*this, {.inletTemp = {85, 55},
                        .solutionTitle = Text::CircuitSolutionProperties,
                        .minimumFlow = &m_document.minflowRate});
    addHeaderSoilTab(*this);
    addPipingTab(*this, pipeLayoutPanel); // repeats some rows in the panel
    addWaterTab(*this);
    addPowerTab(*this, {.coolingTower = false});
    addProjectInfo(addTab(Text::Information), fields, m_document);
    fields.onShow([this] {
        constexpr double leastFlow = 2.9; // gpm per ton; a smaller flow is possible, but marked
        mark(requireControl(this, "FLFlowRateText"), "outOfRange", m_document.flowRate < leastFlow);
    });
    openOrStartNewDesign(path);
    // Files don't store whether the water temperature at a header was typed. It is treated as typed if it differs from
    // the temperature at the circuits, in a new design, too.
    for (HeaderInputs &header : m_document.headers)
        header.headerWaterTyped.markDifferent(header.headerWaterTemperature, m_document.loopWaterTemperature,
                                              quantity::temperature);
    fields.show();
}

std::vector<ResultRow> frmSWDesign::resultRows(Units units)
{
    return ::resultRows(m_document, units);
}

LongWork frmSWDesign::prepareRun(const HybridShare &)
{
    return sizingWork([design = m_document] { return calculateSurfaceWater(design); });
}
