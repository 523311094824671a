#include "frmFinance.h"

#include "FinanceReports.h"
#include "FinanceTabs.h"
#include "frmEcGraphFinance.h"

#include "core/base/Folders.h"
#include "core/finance/Analysis.h"
#include "core/finance/DesignImport.h"
#include "core/finance/FinanceFile.h"
#include "core/finance/Rounding.h"
#include "core/finance/YearlyTables.h"
#include "core/loads/DailyLoad.h"
#include "platform/Dialogs.h"
#include "ui/base/CommandRow.h"
#include "ui/base/DesignChoice.h"
#include "ui/base/OptionDialog.h"
#include "ui/base/Shell.h"
#include "ui/reports/DesignSource.h"
#include "ui/reports/ReportWindow.h"

#include <QFileInfo>
#include <QTabBar>
#include <QTabWidget>
#include <QToolButton>

using modResource::GetResString;

static const DocumentKind financeKind{.window = "frmFinance",
                                      .caption = Text::FinancialModule,
                                      .icon = "finance",
                                      .folder = "finance",
                                      .suffix = ".fin",
                                      .files = "Finance Files",
                                      .defaultsFile = "kvnfi.ini",
                                      .open = {"FIOpenCommand", Text::OpenFinancialProject},
                                      .save = {"FISaveCommand", Text::SaveFinancialProject},
                                      .fileBox = "txtWorkingFinanceFile",
                                      .tabs = "sstFinance1"};

static constexpr int resultsTab = 0;

static QString nameOf(const QString &path)
{
    return withoutEnding(QFileInfo(path).fileName());
}

frmFinance::frmFinance(Shell &shell) : SingleDocumentWindow(shell, financeKind)
{
    commands().add({iconCommand("FIPrintCommand", "print", Text::Print, [this] { FIPrintCommand_Click(); }),
                    iconCommand("btnFinanceImport", "import", Text::Import, [this] { btnFinanceImport_Click(); })});
    addResultsTab(*this);
    addGeothermalTab(*this);
    addConventionalTab(*this);
    addUtilitiesTab(*this);
    addOtherCostsTab(*this);
    addIncentivesTab(*this);

    // Each typed digit enables the Save button. If the finished entry is refused, nothing has changed. In this case,
    // m_saveEnabled gets back the value that it had before the first digit.
    connect(&fields, &FieldSet::changed, this, &frmFinance::enableSave);
    fields.onRefusedEntryRestore(m_saveEnabled);
    auto *saveButton = findChild<QWidget *>(financeKind.save.name);
    fields.onShow([this, saveButton] { saveButton->setEnabled(m_saveEnabled); });

    connect(&tabs(), &QTabWidget::currentChanged, this, &frmFinance::markStaleIfInputTabWasLeft);
    begin(); // reads the start values into `document`
    m_calculated = document;
    refresh(); // the Results tab shows m_calculated
}

// Marks the results as out of date when the user leaves a tab with inputs, whether an input was changed or not.
void frmFinance::markStaleIfInputTabWasLeft(int newTab)
{
    const int formerTab = m_tab;
    m_tab = newTab;
    if (formerTab != resultsTab)
        markStale();
}

QSize frmFinance::sizeHint() const
{
    return SingleDocumentWindow::sizeHint().expandedTo({950, 600});
}

bool frmFinance::readFile(const QString &path)
{
    moveFocusToTabs();
    document = openFinanceFile(path);
    m_calculated = document;
    allowsPriceByArea = true;
    enableSave();
    showImportedName({});
    m_importedWindow = nullptr;
    return true;
}

// Call this before the analysis is saved. A design that was imported before it was saved may have a file by now. Then
// the analysis stores the path of this file.
void frmFinance::storeFileOfImportedDesign()
{
    if (document.importedDesign.isEmpty() && m_importedWindow)
        document.importedDesign = dynamic_cast<DesignSource &>(*m_importedWindow).document().designFile;
}

void frmFinance::writeFile(const QString &path)
{
    storeFileOfImportedDesign();
    saveFinanceFile(document, path);
}

void frmFinance::readDefaults(const QString &path)
{
    ReadINIFile(document, path);
}

void frmFinance::writeDefaults(const QString &path)
{
    saveINIFile(document, path);
}

QString frmFinance::untitledName() const
{
    return m_importedName.isEmpty() ? SingleDocumentWindow::untitledName()
                                    : QFileInfo(unusedPath(folder(), m_importedName, financeKind.suffix)).fileName();
}

void frmFinance::showImportedName(const QString &name)
{
    m_importedName = name;
    setWindowTitle(GetResString(financeKind.caption) + (name.isEmpty() ? "" : " - " + name));
}

// Call this before Open or Import, which can lock the box for the analysis period. If this box had the focus, Qt would
// then give the focus to the units switch.
void frmFinance::moveFocusToTabs()
{
    tabs().tabBar()->setFocus();
}

void frmFinance::recalculate()
{
    document.results = RecalculateAll(document);
    m_calculated = document;
    m_calculated.results = roundedToCents(document.results);
    markCurrent();
    enableSave(); // because files contain the results
}

void frmFinance::calculate()
{
    recalculate();
    tryToWriteYearlyCsvFiles(document.results);
}

void frmFinance::bringResultsUpToDate()
{
    settle();
    if (!resultsCurrent())
        runCommand([this] { recalculate(); });
}

// Lets the user price the ground loop by its area again. The import of a design without an area had prevented this.
void frmFinance::unlockPriceByArea()
{
    if (allowsPriceByArea)
        return;
    allowsPriceByArea = true;
    fields.show();
}

void frmFinance::changeCurrentSystem(int direction)
{
    // A click on the arrows leaves the focus in the box that the user is editing. The typed text belongs to the former
    // system, so it is stored before another system is selected.
    settle();
    document.currentSystem = std::clamp(document.currentSystem + direction, 0, numberOfAlternateSystems - 1);
    m_calculated.currentSystem = document.currentSystem;
    // Other Costs shows the costs with one fuel. The same equipment may use another fuel in this system.
    document.currentCostFuelType = document.fuelInUse(document.currentCostSystem);
    refresh();
}

void frmFinance::finGraphCommand_Click()
{
    bringResultsUpToDate();
    if (resultsCurrent())
        m_shell.show(new frmEcGraphFinance(*this));
}

void frmFinance::btnFinanceImport_Click()
{
    const DesignChoice choice{"frmFinanceImport", "lstFinanceDesignModule", Text::ImportDesignData,
                              Text::SelectDesignToImport, Text::NoDesignsForImport,
                              {"frmBHDesign", "frmHZDesign", "frmSWDesign"}, windowOfImportedDesign()};
    ChildWindow *const design = chooseDesign(m_shell, choice);
    const auto isOpen = [this](const QString &kind) { return m_shell.window(kind) != nullptr; };
    if (design)
        importFrom(*design);
    else if (std::ranges::any_of(choice.kinds, isOpen)) // otherwise there was no design to choose
        importCancelled();
}

// After a cancelled import, the title no longer names a design, and the user can type the analysis period.
void frmFinance::importCancelled()
{
    setWindowTitle(GetResString(financeKind.caption));
    if (document.importedPeriod) {
        document.importedPeriod = false;
        markModified();
    }
    recalculate();
}

// Returns whether the analysis was last imported from the design that `window` shows. Designs are compared by their
// files. A design that was never saved is recognised by its window.
bool frmFinance::wasImportedFrom(const ChildWindow &window, const QString &designFile) const
{
    const QString &importedFile = document.importedDesign;
    if (importedFile.isEmpty() && m_importedWindow == &window)
        return true;
    if (designFile.isEmpty())
        return false;
    return QFileInfo::exists(importedFile) ? isSameFile(importedFile, designFile) : hasImportedName(designFile);
}

// Returns whether a design file has the same name as the imported one, in any folder. Analyses of earlier versions
// don't store which file was imported. They usually have the same name as the design, so their own name is compared.
bool frmFinance::hasImportedName(const QString &designFile) const
{
    const bool isImportKnown = !document.importedDesign.isEmpty();
    return nameOf(designFile) == nameOf(isImportKnown ? document.importedDesign : filePath());
}

const ChildWindow *frmFinance::windowOfImportedDesign() const
{
    // The design may have been saved under another name since the import, so its window is remembered.
    if (m_importedWindow)
        return m_importedWindow;
    for (ChildWindow *window : m_shell.windows()) {
        auto *design = dynamic_cast<DesignSource *>(window);
        if (design && wasImportedFrom(*window, design->document().designFile))
            return window;
    }
    return nullptr;
}

// Imports the design that `window` shows into the cost analysis, and calculates its costs.
void frmFinance::importFrom(ChildWindow &window)
{
    auto &source = dynamic_cast<DesignSource &>(window);
    window.settle(); // stores what the user is typing in the design, so that it is imported, too
    // The import can lock the box for the analysis period. If this box had the focus, Qt would pass the focus on to the
    // units switch.
    moveFocusToTabs();
    runCommand([&] {
        const DesignDocument &design = source.document();
        const GroundLoop loop = source.groundLoop();
        const SizingResults *currentResults = source.resultsCurrent() ? &source.results() : nullptr;
        // The import changes what these two are compared with.
        const bool isSameDesign = wasImportedFrom(window, design.designFile);
        const bool otherLoop = hasPriceOfOtherLoop(document, loop);
        const std::optional<Notice> refusal = importDesign(document, design, currentResults, loop, isSameDesign);
        if (refusal) {
            message(*refusal);
            return;
        }
        if (!isSameDesign)
            forgetFile(); // so that Save doesn't replace the analysis of the former design
        document.importedDesign = design.designFile;
        m_importedWindow = &window;
        showImportedName(design.designFile.isEmpty() ? window.windowTitle() : nameOf(design.designFile));
        allowsPriceByArea = loop.area.has_value();
        setUnits(window.units());
        enableSave();
        edited();
        recalculate();
        warnAboutImport(design, otherLoop);
    });
}

// Warns after an import if the design has loads without full-load hours, or if the price per length was typed for
// another kind of ground loop.
void frmFinance::warnAboutImport(const DesignDocument &design, bool hasPriceOfOtherLoop)
{
    const QStringList sides = sidesWithoutFullLoadHours(design.ZoneList);
    const bool isFromZoneManager = design.linkType != "frmAvgBlock";
    const bool asRunningTime = m_shell.residential() && isFromZoneManager;
    // Without full-load hours, the zone's energy costs are 0. Not every calculation warns of missing hours: surface
    // water and the simulations don't need them.
    if (!sides.isEmpty())
        message(missingHoursMessage(sides, asRunningTime), QMessageBox::Warning);
    if (hasPriceOfOtherLoop)
        message(GetResString(Text::PriceOfFormerKind), QMessageBox::Warning);
}

// Calculates anew and asks for the form of the report to print.
//
// Cancel prints nothing. If the user closes the dialog with its close box, the form that was printed last is printed
// again, unless the user has pressed Cancel since then.
void frmFinance::FIPrintCommand_Click()
{
    calculate();
    refresh();
    const OptionQuestion question{"frmFinanceOptions", "FIPrintOption", Text::FinancialReportOptionsDialog,
                                  Text::FinancialReportSelection, modResource::GetResStrings(financeFormNames)};
    bool closed = false; // with the close box
    const std::optional<int> chosen = askOption(question, &closed);
    if (!closed)
        m_printOption = chosen;
    if (m_printOption) {
        const PrintContext context{units(), m_shell.reportLogo()};
        ReportWindow::open(this, financeReport(m_calculated, FinanceForm(*m_printOption), context));
    }
}
