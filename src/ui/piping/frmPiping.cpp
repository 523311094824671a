#include "frmPiping.h"

#include "AutomationTab.h"
#include "FluidPage.h"
#include "LayoutTab.h"
#include "PumpsTab.h"

#include "core/piping/ElementTexts.h"
#include "core/piping/LayoutFaults.h"
#include "core/piping/PipingFile.h"
#include "core/piping/PipingRun.h"
#include "core/piping/PumpLinks.h"
#include "platform/Dialogs.h"
#include "ui/base/CommandRow.h"

#include <QTabWidget>
#include <QToolButton>
#include <algorithm>

using modResource::GetResString;

static DocumentKind pipingKind()
{
    return {.window = "frmPiping",
            .caption = Text::PipingModule,
            .icon = "piping",
            .folder = "Piping",
            .suffix = ".gfd",
            .files = "Piping Files",
            .defaultsFile = "kvnfd.ini",
            .open = {"PIOpenCommand", Text::OpenPipingProject},
            .save = {"PISaveCommand", Text::SavePipingProject},
            .fileBox = "PIWorkingPipingFileText",
            .tabs = "PITabs"};
}

frmPiping::frmPiping(Shell &shell) : SingleDocumentWindow(shell, pipingKind())
{
    const QList<QWidget *> needContent{
        // Piping has no report, so Print only calculates.
        iconCommand("PIPrintCommand", "print", Text::Print, &frmPiping::calculate),
        iconCommand("PIClearCommand", "clear", Text::Clear, &frmPiping::PIClearCommand_Click)};
    commands().add(needContent);
    fields.controls(needContent).enabledWhile([this] { return hasContent(); });

    addTab(Text::Layout, new LayoutTab(*this));
    addFluidPage(*this);
    addTab(Text::Automation, automationTab(fields, m_document));
    addTab(Text::CirculationPumpsTab, new PumpsTab(*this));
    connect(&tabs(), &QTabWidget::currentChanged, this, [this] {
        settle(); // stores what the user was typing on the former tab
        refresh();
    });
    markCurrent(); // the window shows that no results are out of date, because there are no elements yet
    begin();       // reads the default inputs and shows everything
    m_calculated = m_document; // after each change, markStale() compares the inputs with these
}

bool frmPiping::hasContent() const
{
    return !m_document.network.units.empty() || !m_document.circPump.empty();
}

void frmPiping::select(const QString &key)
{
    settle();
    m_selectedKey = key;
    if (!key.isEmpty())
        m_keyInPropertyWindow = key;
    refresh();
}

void frmPiping::chooseFlowCase(FlowCase flowCase)
{
    m_document.flowCase = flowCase;
    m_keyInPropertyWindow = m_selectedKey;
    if (flowCase == purgeFlow)
        resumePurgeAutomation();
    else
        suspendPurgeAutomation();
}

void frmPiping::resumePurgeAutomation()
{
    if (m_suspendedAutomation != PurgeAutomation::None)
        setPurgeAutomation(m_suspendedAutomation);
}

// The results stay current, because the flow and the sizes that were found automatically are kept.
void frmPiping::suspendPurgeAutomation()
{
    if (m_document.purgeAutomation == PurgeAutomation::None)
        return;
    m_suspendedAutomation = m_document.purgeAutomation;
    m_document.purgeAutomation = PurgeAutomation::None;
}

void frmPiping::setPurgeAutomation(PurgeAutomation automation)
{
    m_document.purgeAutomation = automation;
    m_suspendedAutomation = PurgeAutomation::None;
    markStale();
}

int frmPiping::selectedPump() const
{
    return std::min(m_selectedPump, int(m_document.circPump.size()) - 1);
}

void frmPiping::onSettle(std::function<void()> commit)
{
    m_commits.push_back(std::move(commit));
}

void frmPiping::settle()
{
    for (const auto &commit : m_commits)
        commit();
    SingleDocumentWindow::settle();
}

void frmPiping::refresh()
{
    for (QString *key : {&m_selectedKey, &m_keyInPropertyWindow}) {
        if (!m_document.network.find(*key))
            key->clear();
    }
    SingleDocumentWindow::refresh();
}

void frmPiping::markStale()
{
    // A running calculation uses the old inputs and must be cancelled in any case.
    const bool mayStayCurrent = resultsCurrent() && !isRunning() && m_calculated;
    if (!mayStayCurrent || !arePipingResultsCurrent(m_document, *m_calculated))
        SingleDocumentWindow::markStale();
}

bool frmPiping::hasLinkedPumps() const
{
    return std::ranges::any_of(m_document.circPump,
                               [](const CirculationPumpInfo &pump) { return !pump.associationKey.isEmpty(); });
}

QStringList frmPiping::remarksOnResults() const
{
    QStringList remarks;
    if (!resultsCurrent())
        remarks.append(GetResString(Text::ResultsOutOfDate));
    if (m_document.flowCase != peakLoadFlow)
        remarks.append(GetResString(Text::TableFlowCase).arg(GetResString(flowCaseNames[m_document.flowCase])));
    return remarks;
}

void frmPiping::resetForNewNetwork()
{
    markResultsIncomplete();
    m_selectedKey.clear();
    m_keyInPropertyWindow.clear();
    m_selectedPump = 0;
    emit networkReplaced();
}

// Deletes all elements and circulation pumps if the user agrees.
void frmPiping::deleteNetworkAfterPrompt()
{
    const auto answers = QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel;
    if (message(GetResString(Text::DeleteAll), QMessageBox::Question, answers) != QMessageBox::Yes)
        return;
    m_document.network = {};
    m_document.circPump.clear();
    resetForNewNetwork();
    edited();
}

void frmPiping::calculate()
{
    m_settings.displayPanelShown = false;
    start({[document = m_document](RunControl &control) { return calculatePiping(document, control); },
           [this](const PipingRun &run) { applyResultsAndShowNotices(run); }});
}

// Copies the results of a calculation to the document and shows its notices. The other values of the document stay: the
// user may have changed the flow case or a pump's name during the calculation. A change of the network or of the flow
// rates would have cancelled it.
void frmPiping::applyResultsAndShowNotices(const PipingRun &run)
{
    if (run.document) {
        m_document.network = run.document->network;
        m_document.flowRate = run.document->flowRate;
        updateFlowAndHeadOfPumps(m_document);
        // After a click on the empty space of the tree nothing is selected, but the property window still shows the
        // last element. With new results it shows the selected one, or none.
        m_keyInPropertyWindow = m_selectedKey;
        markModified();
    }
    // A complete run always has a document. A run can also have one if only some of the piping could be calculated.
    if (run.complete) {
        m_calculated = m_document;
        // If the user has left the purge case meanwhile, the document's automation is switched off. But the results
        // were calculated with it.
        m_calculated->purgeAutomation = run.document->purgeAutomation;
        markCurrent();
    } else {
        markResultsIncomplete();
        markStale();
    }
    for (const PipingNotice &notice : run.notices) {
        // Selects the element that the notice is about, if any. This also shows the new results behind the message.
        select(notice.key.isEmpty() ? m_selectedKey : notice.key);
        message(notice.text);
    }
}

// Replaces the document by the project. If only the project's tree file is faulty, the document is replaced, too, but a
// message tells the user, and the function returns false.
bool frmPiping::readFile(const QString &path)
{
    // Throws if the project can't be read at all. The document is then unchanged.
    const TreeFault fault = openPipingFile(m_document, path);
    m_suspendedAutomation = PurgeAutomation::None;
    resetForNewNetwork();
    if (fault == TreeFault::None)
        return true;
    refresh();
    if (fault == TreeFault::Unreadable)
        message("Could not load file" + nodeTreePath(path));
    else
        message(RuntimeError(RuntimeError::DamagedFile, nodeTreePath(path)).message(), QMessageBox::Warning);
    return false;
}

void frmPiping::opened()
{
    refresh(); // shows the project behind the message
    if (const QString text = messageOnFormerCatalogue(m_document.network); !text.isEmpty())
        message(text);
}

// Returns whether the project may be saved. It is written to two files: `path`, and beside it an .xml file with the
// tree of elements. Asks the user if this .xml file exists already and belongs to something else.
bool frmPiping::confirmWrite(const QString &path)
{
    return !wouldReplaceForeignTree(m_document, path)
           || message(nodeTreePath(path) + " already exists. Replace it with this project's piping tree?",
                      QMessageBox::Question, QMessageBox::Yes | QMessageBox::No)
                  == QMessageBox::Yes;
}

void frmPiping::writeFile(const QString &path)
{
    if (!m_keyInPropertyWindow.isEmpty())
        m_document.workingElementIndex = m_document.network.FindPipingUnitIndex(m_keyInPropertyWindow);
    savePipingFile(m_document, path);
}

void frmPiping::readDefaults(const QString &path)
{
    readPipingDefaults(m_document, m_settings, path);
    // The defaults come from the project that was saved last. If this was an old one, they have the viscosity of a
    // former antifreeze table.
    if (m_document.fluid.automaticEntry)
        applyAntifreezeTable(m_document.fluid);
}

void frmPiping::writeDefaults(const QString &path)
{
    savePipingDefaults(m_document, m_settings, path);
}
