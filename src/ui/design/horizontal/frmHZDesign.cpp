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
// saved design, its file decides. Some files of earlier versions lack this information. If the menu item is ticked, the
// user is asked about such a file.
static bool isSlabAskingIfUnclear(const Shell &shell, const QString &path)
{
    const bool ticked = shell.command("mnuEnergySlab")->isChecked();
    if (path.isEmpty())
        return ticked;
    // Opens the file in a document that is assumed to be for a slab or for trenches. What the file says replaces this
    // assumption. If the file says nothing, the assumption stays.
    const auto opensAsSlab = [&path](bool assumed) {
        HorizontalDocument saved(assumed);
        try {
            ::openKVNFile(saved, path);
        } catch (const RuntimeError &) {
            return false; // a damaged file is reported later, when the window reads it again
        }
        return saved.energySlabMode;
    };
    const bool isSurelySlab = opensAsSlab(false);
    if (isSurelySlab || !ticked)
        return isSurelySlab;
    const bool fileSaysNothing = opensAsSlab(true);
    return fileSaysNothing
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
