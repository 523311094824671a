#include "frmBHDesign.h"

#include "BoreholeTabs.h"
#include "GridCommands.h"

#include "core/design/borehole/BorePattern.h"
#include "core/design/borehole/BoreholeResistance.h"
#include "core/design/borehole/BoreholeRows.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"
#include "ui/design/FluidTab.h"
#include "ui/design/PowerTab.h"
#include "ui/loads/LoadsWindow.h"
#include "ui/sections/ProjectInfoTab.h"

#include <QAction>
#include <QFileInfo>

const DesignKind boreholeKind{.window = "frmBHDesign",
                              .fileKind = BoreholeDocument::fileKind,
                              .defaultsFile = "kvnbh.ini",
                              .stale = "borehole",
                              .icon = "borehole",
                              .caption = Text::BoreholeDesignProject,
                              .linksByZoneFile = false};

// A saved design opens as what it is; the menu's tick is for new ones.
static bool isForPiles(const Shell &shell, const QString &path)
{
    if (path.isEmpty())
        return shell.command("mnuEnergyPile")->isChecked();
    BoreholeDocument saved;
    try {
        ::openKVNFile(saved, path);
    } catch (const RuntimeError &) {
        // it is told when the window reads the file
    }
    return saved.energyPileMode;
}

frmBHDesign::frmBHDesign(Shell &shell, int slot, const QString &path) : DocumentWindow(shell, boreholeKind, slot)
{
    m_document.energyPileMode = isForPiles(shell, path);
    const BoreholePanels panels = addBoreholePanels(*this);
    addFluidTab(*this, {.shortInResidential = false});
    addSoilTab(*this);
    addUTubeTab(*this);
    addPatternTab(*this, panels);
    addPowerTab(*this, {.shortInResidential = false});
    addProjectInfo(addTab(Text::Information), fields, m_document);
    addHybridControls(*this);
    open(path);
}

void frmBHDesign::newDocument()
{
    const bool piles = m_document.energyPileMode;
    m_document = {};
    m_document.energyPileMode = piles;
    updateBoreholeResistance(m_document, true);
}

void frmBHDesign::readFile(const QString &path)
{
    try {
        DocumentWindow::readFile(path);
    } catch (...) {
        findBores(path); // of what a damaged file still gave
        throw;
    }
    findBores(path);
}

void frmBHDesign::completeResults()
{
    DocumentWindow::completeResults();
    if (!resultsCurrent())
        return;
    BoreholeResults results = m_document.results;
    results.gFunctionLength = gFunctionLength(m_document, *pumps());
    m_document.replaceResults(std::move(results));
}

void frmBHDesign::findBores(const QString &path)
{
    const int before = m_document.numberOfBoreholes;
    const NamedFile file = findGridFile(m_document, QFileInfo(path).path());
    if (m_document.useExternalGridFile)
        tell(file);
    renewGridFile(*this); // one that can't be read keeps its name: Calculate asks for it again
    countBoreholes(m_document);
    const int now = m_document.numberOfBoreholes;
    if (now == before)
        return;
    m_document.calculatedWith = {}; // the grid file was edited since, or is another project's
    if (m_document.useExternalGridFile)
        message(modResource::GetResString(Text::GridFileHasOtherBores).arg(now).arg(before) + "\n\n" + file.path,
                QMessageBox::Information);
}

static void rereadBores(BoreholeDocument &document)
{
    if (document.useExternalGridFile) // Calculate tells when the file can't be read any more
        useGridFile(document, document.gridFileName);
}

void frmBHDesign::Form_Activate()
{
    rereadBores(m_document);
    DocumentWindow::Form_Activate();
}

void frmBHDesign::refresh()
{
    rereadBores(m_document);
    DocumentWindow::refresh();
}

bool frmBHDesign::printsLoadsAndTemperatures() const
{
    return !LoadsHome || m_document.linkType != "frmZoneManage"; // which has no monthly loads
}

Text frmBHDesign::caption() const
{
    return m_document.energyPileMode ? Text::EnergyPileDesignProject : kind().caption;
}

std::vector<ResultRow> frmBHDesign::resultRows(Units units)
{
    return ::resultRows(m_document, units);
}
