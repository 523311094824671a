#include "frmHZDesign.h"

#include "HorizontalTabs.h"

#include "core/base/Texts.h"
#include "core/design/horizontal/HorizontalRows.h"
#include "core/design/horizontal/HorizontalRun.h"
#include "core/design/horizontal/TrenchRules.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"
#include "ui/design/FluidTab.h"
#include "ui/design/PowerTab.h"
#include "ui/sections/ProjectInfoTab.h"

#include <QAction>
#include <QFileInfo>

using modResource::GetResString;

const DesignKind horizontalKind{.window = "frmHZDesign",
                                .fileKind = HorizontalDocument::fileKind,
                                .defaultsFile = "kvnhz.ini",
                                .staleColour = "horizontal",
                                .icon = "horizontal",
                                .caption = Text::HorizontalDesignProject,
                                .resultsTitle = Text::RequiredPipeLengths};

// Returns whether the window is for an energy slab. For a new design, this depends on the menu item Energy Slab. For a
// saved design, its file decides. Some files of earlier versions lack this information. The user is asked about such a
// file if the menu item is ticked, or if the design seems to have been calculated as a slab.
static bool isSlabAskingIfUnclear(const Shell &shell, const QString &path)
{
    const bool ticked = shell.command("mnuEnergySlab")->isChecked();
    if (path.isEmpty())
        return ticked;
    // One document is assumed to have trenches, the other one a slab. What the file says replaces this assumption. If
    // the file says nothing, the assumption stays, and the documents differ.
    HorizontalDocument trenches(false), slab(true);
    try {
        ::openKVNFile(trenches, path);
        ::openKVNFile(slab, path);
    } catch (const RuntimeError &) {
        return false; // a damaged file is reported later, when the window reads it again
    }
    if (trenches.energySlabMode == slab.energySlabMode)
        return slab.energySlabMode;
    return (ticked || hasDaysOfSlab(trenches))
        && message(GetResString(Text::OpenAsEnergySlab).arg(QFileInfo(path).fileName()), QMessageBox::Question,
                   QMessageBox::Yes | QMessageBox::No) == QMessageBox::Yes;
}

frmHZDesign::frmHZDesign(Shell &shell, int slot, const QString &path) : DocumentWindow(shell, horizontalKind, slot)
{
    m_document.energySlabMode = isSlabAskingIfUnclear(shell, path);
    const HorizontalPanels panels = addHorizontalPanels(*this);
    addFluidTab(*this);
    addGroundTab(*this);
    addPipingTab(*this);
    addArrangementTab(*this, panels);
    addPowerTab(*this);
    addProjectInfo(addTab(Text::Information), fields, m_document);
    openOrStartNewDesign(path);
}

void frmHZDesign::resetDocumentExceptKind()
{
    m_document = HorizontalDocument(m_document.energySlabMode);
    if (shell().residential())
        m_document.applySoilType(); // only Residential mode shows the type of the soil
}

Text frmHZDesign::caption() const
{
    return m_document.energySlabMode ? Text::EnergySlabDesignProject : kind().caption;
}

std::vector<ResultRow> frmHZDesign::resultRows(Units units)
{
    return ::resultRows(m_document, units);
}

void frmHZDesign::setFixedArea(bool on)
{
    const Notices notices = switchFixedArea(m_document, on);
    loads().rateHeatPumps();
    storeWhetherInletsAreOutOfRange();
    displayResults();
    showNotices(notices);
}

LongWork frmHZDesign::prepareRun(const HybridShare &share)
{
    return sizingWork(
        [design = m_document, share, rating = pumpRating()] { return calculateHorizontal(design, share, *rating); });
}

void frmHZDesign::openTimeGraph()
{
    settle();
    showInletTempsOverYears();
}
