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
                              .staleColour = "borehole",
                              .icon = "borehole",
                              .caption = Text::BoreholeDesignProject,
                              .linksByZoneFile = false};

// Returns whether a window is for energy piles. `path` is its design file. A design file says this itself. A new design
// is for piles if the menu item Energy Pile is ticked.
static bool pileModeOfFileOrMenu(const Shell &shell, const QString &path)
{
    if (path.isEmpty())
        return shell.command("mnuEnergyPile")->isChecked();
    BoreholeDocument saved;
    try {
        ::openKVNFile(saved, path);
    } catch (const RuntimeError &) {
        // A damaged file is reported later, when the window reads it again.
    }
    return saved.energyPileMode;
}

frmBHDesign::frmBHDesign(Shell &shell, int slot, const QString &path) : DocumentWindow(shell, boreholeKind, slot)
{
    m_document.energyPileMode = pileModeOfFileOrMenu(shell, path);
    const BoreholePanels panels = addBoreholePanels(*this);
    addFluidTab(*this, {.shortInResidential = false});
    addSoilTab(*this);
    addUTubeTab(*this);
    addPatternTab(*this, panels);
    addPowerTab(*this, {.shortInResidential = false});
    addProjectInfo(addTab(Text::Information), fields, m_document);
    addTowerBoilerAndGFunction(*this);
    openOrStartNewDesign(path);
}

void frmBHDesign::resetDocumentExceptKind()
{
    const bool piles = m_document.energyPileMode;
    m_document = {};
    m_document.energyPileMode = piles;
    updatePipeAndBoreholeResistance(m_document);
}

void frmBHDesign::readFile(const QString &path)
{
    try {
        DocumentWindow::readFile(path);
    } catch (...) {
        findGridFileAndRecountBores(path); // the readable part of a damaged file may name a grid file
        throw;
    }
    findGridFileAndRecountBores(path);
}

void frmBHDesign::addResultsMissingInFile()
{
    DocumentWindow::addResultsMissingInFile();
    if (!resultsCurrent())
        return;
    BoreholeResults results = m_document.results; // design files lack the following result
    results.lengthByGFunction = lengthByGFunctionIfMuchLonger(m_document, *pumpRating());
    m_document.replaceResults(std::move(results));
}

// Finds and reads the grid file that a design names, with the positions of the bores, and counts the bores. If their
// number has changed since `designFile` was saved, the results are out of date.
void frmBHDesign::findGridFileAndRecountBores(const QString &designFile)
{
    const int before = m_document.numberOfBoreholes;
    const NamedFile file = findGridFileAndStoreName(m_document, QFileInfo(designFile).path());
    if (m_document.useExternalGridFile)
        showNotice(file);
    reloadGridFile(*this); // if this fails, the design still names the grid file, and Calculate tries to read it again
    updateNumberOfBoreholes(m_document);
    const int now = m_document.numberOfBoreholes;
    if (now == before)
        return;
    m_document.calculatedWith = {}; // the results are out of date, because they are for another number of bores
    if (m_document.useExternalGridFile)
        message(modResource::GetResString(Text::GridFileHasOtherBores).arg(now).arg(before) + "\n\n" + file.path,
                QMessageBox::Information);
}

static void reloadGridFileIfUsed(BoreholeDocument &document)
{
    if (document.useExternalGridFile) // if the file can't be read, Calculate shows the reason later
        useGridFile(document, document.gridFileName);
}

void frmBHDesign::Form_Activate()
{
    reloadGridFileIfUsed(m_document);
    DocumentWindow::Form_Activate();
}

void frmBHDesign::refresh()
{
    reloadGridFileIfUsed(m_document);
    DocumentWindow::refresh();
}

bool frmBHDesign::printsLoadsAndTemperatures() const
{
    return !LoadsHome || m_document.linkType != "frmZoneManage"; // the Zone Manager has no monthly loads to print
}

Text frmBHDesign::caption() const
{
    return m_document.energyPileMode ? Text::EnergyPileDesignProject : kind().caption;
}

std::vector<ResultRow> frmBHDesign::resultRows(Units units)
{
    return ::resultRows(m_document, units);
}
