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

    connect(&fields, &FieldSet::changed, this, &frmFinance::enableSave);
    fields.onRefusedEntryRestore(m_saveEnabled);
    fields.onShow([this, save = findChild<QWidget *>(financeKind.save.name)] { save->setEnabled(m_saveEnabled); });
    connect(&tabs(), &QTabWidget::currentChanged, this, [this](int tab) {
        if (std::exchange(m_tab, tab) != resultsTab)
            markStale();
    });
    begin();
    m_calculated = document;
    refresh();
}

QSize frmFinance::sizeHint() const
{
    return SingleDocumentWindow::sizeHint().expandedTo({950, 600});
}

bool frmFinance::readFile(const QString &path)
{
    moveFocusToTabs();
    m_calculated = document = openFinanceFile(path);
    allowsPriceByArea = m_saveEnabled = true;
    showImportedName({});
    m_importedWindow = nullptr;
    return true;
}

void frmFinance::writeFile(const QString &path)
{
    // A design that was imported before it was saved may have a file by now. Then the analysis stores the path of this
    // file.
    if (document.importedDesign.isEmpty() && m_importedWindow)
        document.importedDesign = dynamic_cast<DesignSource &>(*m_importedWindow).document().designFile;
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
    enableSave();
}

void frmFinance::calculate()
{
    recalculate();
    writeYearlyTables(document.results);
}

void frmFinance::bringResultsUpToDate()
{
    settle();
    if (!resultsCurrent())
        runCommand([this] { recalculate(); });
}

void frmFinance::changeCurrentSystem(int direction)
{
    // A click on the arrows leaves the focus in the box that the user is editing. The typed text belongs to the former
    // system, so it is stored before another system is selected.
    settle();
    document.currentSystem = std::clamp(document.currentSystem + direction, 0, numberOfAlternateSystems - 1);
    m_calculated.currentSystem = document.currentSystem;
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
    if (ChildWindow *design = chooseDesign(m_shell, choice)) {
        importFrom(*design);
    } else if (std::ranges::any_of(choice.kinds, [this](const QString &kind) { return m_shell.window(kind); })) {
        // After a cancelled import, the title no longer names a design, and the user can type the analysis period.
        setWindowTitle(GetResString(financeKind.caption));
        if (std::exchange(document.importedPeriod, false))
            markModified();
        recalculate();
    }
}

// Returns whether the analysis was last imported from the design that `window` shows. Designs are compared by their
// files. A design that was never saved is recognised by its window.
//
// If the imported file no longer exists, only the names of the files are compared. Analyses of earlier versions don't
// store which file was imported. They usually have the same name as the design, so their own file name is compared.
bool frmFinance::wasImportedFrom(const ChildWindow &window, const QString &designFile) const
{
    const QString &former = document.importedDesign;
    if (former.isEmpty() && m_importedWindow == &window)
        return true;
    if (designFile.isEmpty())
        return false;
    if (QFileInfo::exists(former))
        return isSameFile(former, designFile);
    return nameOf(designFile) == nameOf(former.isEmpty() ? filePath() : former);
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

void frmFinance::importFrom(ChildWindow &window)
{
    auto &design = dynamic_cast<DesignSource &>(window);
    window.settle();
    moveFocusToTabs();
    runCommand([&] {
        const QString file = design.document().designFile;
        const bool again = wasImportedFrom(window, file);
        const GroundLoop loop = design.groundLoop();
        const bool otherLoop = hasPriceOfOtherLoop(document, loop);
        const SizingResults *results = design.resultsCurrent() ? &design.results() : nullptr;
        if (const auto refusal
            = importDesign(document, design.document(), results, design.document(), loop, again)) {
            message(*refusal);
            return;
        }
        if (!again)
            forgetFile(); // so that Save doesn't replace the analysis of the former design
        document.importedDesign = file;
        m_importedWindow = &window;
        showImportedName(file.isEmpty() ? window.windowTitle() : nameOf(file));
        allowsPriceByArea = loop.area.has_value();
        setUnits(window.units());
        enableSave();
        edited();
        recalculate();
        const QStringList sides = sidesWithoutFullLoadHours(design.document().ZoneList);
        const bool asRunningTime = m_shell.residential() && design.document().linkType != "frmAvgBlock";
        // Without full-load hours, the zone's energy costs are 0. Not every calculation warns of missing hours: surface
        // water and the simulations don't need them.
        if (!sides.isEmpty())
            message(missingHoursMessage(sides, asRunningTime), QMessageBox::Warning);
        if (otherLoop)
            message(GetResString(Text::PriceOfFormerKind), QMessageBox::Warning);
    });
}

void frmFinance::FIPrintCommand_Click()
{
    calculate();
    refresh();
    const OptionQuestion question{"frmFinanceOptions", "FIPrintOption", Text::FinancialReportOptionsDialog,
                                  Text::FinancialReportSelection, modResource::GetResStrings(financeFormNames)};
    bool closed = false;
    const std::optional<int> chosen = askOption(question, &closed);
    // Cancel prints nothing. If the user closes the dialog with its close box, the form that was printed last is
    // printed again, unless the user has pressed Cancel since then.
    if (!closed)
        m_printOption = chosen;
    if (m_printOption) {
        const PrintContext context{units(), m_shell.reportLogo()};
        ReportWindow::open(this, financeReport(m_calculated, FinanceForm(*m_printOption), context));
    }
}
