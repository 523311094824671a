#include "DesignWindow.h"

#include "LoadsLink.h"
#include "ResultsPanel.h"

#include "core/base/DesignerDetails.h"
#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "core/design/DesignFile.h"
#include "core/loads/ZoneFileOwner.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/LinkLamp.h"
#include "ui/base/SaveQuestion.h"
#include "ui/base/Shell.h"
#include "ui/base/Style.h"
#include "ui/graphs/frmEcGraph2D.h"
#include "ui/loads/LoadsWindow.h"
#include "ui/reports/ReportWindow.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QCoreApplication>
#include <QEvent>
#include <QFileInfo>
#include <QPushButton>
#include <QTabBar>
#include <QTabWidget>

using modResource::GetResString;

// Gives captions beside longer numbers their new width at once. Otherwise they can lose letters.
static void fitCaptionsToNumbers()
{
    QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
}

DesignWindow::DesignWindow(Shell &shell, const DesignKind &kind, int slot)
    : ChildWindow(shell, kind.window), fields(this), m_kind(kind), m_slot(slot), m_loads(new LoadsLink(*this)),
      m_status(new CalculationStatus(kind.staleColour))
{
    setWindowIcon(QIcon(":/icons/" + kind.icon + ".svg"));
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(0);
    auto *sides = new QHBoxLayout;
    sides->setSpacing(0);
    column->addLayout(sides, 1);

    m_panelColumn = new PageColumn;
    m_panelColumn->layout()->setContentsMargins(13, 8, 13, 8);
    m_panel = new PanelArea(m_panelColumn);
    m_panel->setObjectName("CATopFrame(1)");
    sides->addWidget(m_panel);

    auto *right = new QVBoxLayout;
    right->setContentsMargins(0, 8, 13, 0);
    right->setSpacing(8);
    sides->addLayout(right, 1);
    m_right = right;
    m_strip = new QWidget;
    m_strip->setObjectName("CATopFrame(0)");
    auto *strip = new QHBoxLayout(m_strip);
    strip->setContentsMargins(17, 0, 17, 0);
    strip->setSpacing(0);
    right->addWidget(m_strip);
    m_tabs = new QTabWidget;
    m_tabs->setObjectName("Tabs");
    m_tabs->setDocumentMode(false);
    right->addWidget(m_tabs, 1);
    connect(m_tabs->tabBar(), &QTabBar::tabBarDoubleClicked, this, &DesignWindow::togglePanels);

    resultsPage = addTab(Text::Results);
    connect(m_tabs, &QTabWidget::currentChanged, &fitCaptionsToNumbers); // the results may have changed meanwhile
    commandsOnResultsTab = resultsPage->left()->section("CACommandFrame", GetResString(Text::Calculations));
    commandsOnResultsTab->wide(makeCalculateButton(0));
    commandsOnResultsTab->hide(); // togglePanels shows it in place of the command panel
    m_results = new ResultsPanel(resultsPage->left()->section("CATitleFrame", GetResString(kind.resultsTitle)), strip);

    buildStatusStrip(column);
    fields.onShow([this] { storeWhetherInletsAreOutOfRange(); });
    fields.onShow([this] { displayResults(); }); // some rows of the results depend on the present inputs
    fields.onShow([this] { recheckResultsAndCancelOutdatedWork(); });
    connect(&m_status->run, &LongRun::ended, this, [this] { fields.show(); });
    connect(m_loads, &LoadsLink::linked, m_lamp, &LinkLamp::showLinkedWindow);
    connect(m_loads, &LoadsLink::transferred, m_lamp, &LinkLamp::flash);
    // A running calculation is useless once the design is linked to other loads, or to none.
    connect(m_loads, &LoadsLink::linked, &m_status->run, &LongRun::cancel);
}

DesignWindow::~DesignWindow() = default;

void DesignWindow::buildStatusStrip(QBoxLayout *column)
{
    auto *status = new QHBoxLayout;
    status->setContentsMargins(13, 4, 13, 6);
    status->setSpacing(8);
    m_rangeNotice = label("rangeErrorLbl", GetResString(Text::PumpRangeExceeded));
    bold(m_rangeNotice);
    colour(m_rangeNotice, colours::outOfRange);
    m_rangeNotice->hide();
    m_lamp = new LinkLamp;
    status->addWidget(m_rangeNotice);
    status->addWidget(m_status);
    status->addStretch();
    status->addWidget(m_lamp);
    status->addSpacing(12);
    status->addWidget(MetricCheck);
    MetricCheck->show(); // ChildWindow hides it, because not every window shows it
    column->addLayout(status);
}

Page *DesignWindow::addTab(Text caption)
{
    auto *page = new Page;
    m_tabs->addTab(page, GetResString(caption).replace('&', "&&"));
    return page;
}

Section *DesignWindow::addPanel(const QString &name, Text caption)
{
    Section *section = m_panelColumn->section(name, GetResString(caption));
    section->alignBoxesOfLaterRowsRight();
    return section;
}

void DesignWindow::addCalculateSection(const QString &name, QWidget *graphButton, QWidget *compareButton)
{
    auto *commands = new QWidget;
    auto *row = new QHBoxLayout(commands);
    row->setContentsMargins(0, 0, 0, 0);
    row->addWidget(makeCalculateButton(1), 1);
    if (graphButton) {
        row->addWidget(graphButton);
        keepPlaceWhileHidden(graphButton); // it is hidden without results, and the other buttons shouldn't move then
    }
    if (compareButton)
        row->addWidget(compareButton);
    m_calculations = addPanel(name, Text::Calculations);
    m_calculations->wide(commands);
}

// Makes a Calculate button. There are two: one in the command panel, and one on the Results tab that is visible while
// the panel is hidden.
QPushButton *DesignWindow::makeCalculateButton(int place)
{
    QPushButton *command = m_status->calculateButton(elementName("CACalculateCommand", place));
    connect(command, &QPushButton::clicked, this, [this] { calculateUnlessBusy(); });
    return command;
}

// Call this if the design's file turned out to be damaged. The inputs that could be read become a new design: one
// without current results and without a zone file.
static void makeNewDesignOfReadInputs(DesignDocument &design)
{
    design.calculatedWith = {};
    design.forgetZoneFile();
    design.linkType.clear();
}

// Reads a design file into the document. If the path is empty, the document gets the start values of a new design.
void DesignWindow::readFileOrStartValues(const QString &path)
{
    resetDocumentExceptKind();
    DesignDocument &design = document();
    design.residential = m_shell.residential(); // readStartValues needs this
    if (path.isEmpty()) {
        readStartValues();
    } else {
        const KnownFile file(path);
        const bool wasReadCompletely = runAndShowError([&] { readFile(path); });
        if (wasReadCompletely)
            setFile(file);
        else
            makeNewDesignOfReadInputs(design); // has no file yet, so Save asks for a name
    }
    adoptProgramMode(); // in Residential mode, replaces the fluid properties that were read
}

void DesignWindow::openOrStartNewDesign(const QString &path)
{
    orderTabStopsOfPanelAndTabs(); // the tabs and sections are complete now
    readFileOrStartValues(path);
    updateDesignNameAndTitles();
    m_loads->openAndLinkOwnZoneFile();
    m_zoneFileOfDesignFile = zoneFileOf(document()); // may have been found in another folder than the file says
    if (!document().ZoneList.empty())
        addResultsMissingInFile(); // files of earlier versions lack some that can be calculated from the zones
    showAllInPresentUnits();
}

// Makes the Tab key go through the command panel first, then to the tab bar and through the open tab.
void DesignWindow::orderTabStopsOfPanelAndTabs()
{
    orderTabStops(m_panelColumn->findChildren<QWidget *>(Qt::FindDirectChildrenOnly) << m_tabs->tabBar() << m_tabs);
}

void DesignWindow::readStartValues()
{
    const QString defaults = programPath(m_kind.defaultsFile);
    if (QFileInfo::exists(defaults))
        runAndShowError([&] { readDefaults(defaults); });
    if (residential())
        resetHiddenInputs();
    runAndShowError([this] { copyDesignerDetailsTo(document()); });
}

// Opens the preview of the design's report, in place of the former one.
void DesignWindow::showReport(ProjectForm form)
{
    PrintContext context{.units = units(), .logo = m_shell.reportLogo(), .resultsCurrent = resultsCurrent()};
    if (const LoadsWindow *window = loads().window())
        context.loads = window->defaultPumps();
    ReportWindow::updateOrOpen(this, projectReport(form, context));
}

void DesignWindow::setFile(const KnownFile &file)
{
    m_file = file;
    m_keepsFormerZoneFile = false;
    m_zoneFileOfDesignFile = zoneFileOf(document());
    document().designFile = file.path();
}

void DesignWindow::updateDesignNameAndTitles()
{
    const QString nameOrNumber = document().designFile.isEmpty() ? " #" + QString::number(m_slot)
                                                                 : " - " + withoutEnding(document().designFileName());
    document().designName = GetResString(caption()) + nameOrNumber;
    setWindowTitle(document().designName);
    if (LoadsWindow *loads = m_loads->window())
        loads->showNameOfDesign();
}

bool DesignWindow::saveKVNFile(const QString &path)
{
    return runAndShowError([&] { writeFile(path); });
}

bool DesignWindow::saveAsAndClaimZoneFile(const QString &path)
{
    if (!saveKVNFile(path))
        return false;
    const bool hasLoads = !document().linkType.isEmpty();
    if (hasLoads) {
        // After Save As, there are usually two design files that use the same zone file. It still belongs to the former
        // design, unless this one is gone. But the user may have opened another zone file for the new design. If that
        // one belonged to no design, it belongs to the new one.
        const QString former = m_file.path(), zoneFile = zoneFileOf(document());
        const bool isForNewDesign = wasSavedWithoutDesign(zoneFile) && !isSameFile(m_zoneFileOfDesignFile, zoneFile);
        const bool staysWithFormer = QFileInfo::exists(former) && !isForNewDesign;
        tryToClaimUnownedZoneFile(document(), staysWithFormer ? former : path);
    }
    setFile(KnownFile(path));
    updateDesignNameAndTitles();
    return true;
}

void DesignWindow::saveZoneFileNameInDesignFile()
{
    const bool isOwnFileUnchanged = m_file.state() == KnownFile::Same;
    if (document().designFile.isEmpty() || m_keepsFormerZoneFile || !isOwnFileUnchanged)
        return;
    runAndShowError([&] {
        writeLink(m_file.path());
        m_file = KnownFile(m_file.path());
        m_zoneFileOfDesignFile = zoneFileOf(document());
    });
}

void DesignWindow::saveINIFile()
{
    writeOrWarnOnce(Text::StartValuesNotSaved, [&] { writeDefaults(programPath(m_kind.defaultsFile)); });
}

void DesignWindow::adoptProgramMode()
{
    document().switchResidential(m_shell.residential());
}

void DesignWindow::refresh()
{
    m_loads->rereadChangedZoneFile();
    fields.show();
}

void DesignWindow::Form_Activate()
{
    m_loads->rereadChangedZoneFile();
    m_loads->showZonesAndFlashLamps();
    adoptProgramMode();
    showAllInPresentUnits();
}

void DesignWindow::MetricCheck_Click()
{
    showAllInPresentUnits();
}

// Shows all values in the units that the window's switch says. The loads window gets the same units.
void DesignWindow::showAllInPresentUnits()
{
    if (LoadsWindow *loads = m_loads->window())
        loads->setUnits(units());
    fields.show(units());
}

// Asks the loads window whether the inlet temperatures are outside the range of the heat pumps, and stores the answer
// in the document. While the loads window shows another design, the last answer stays.
void DesignWindow::storeWhetherInletsAreOutOfRange()
{
    if (LoadsHome && !m_loads->serves())
        return;
    const Sides<bool> now = LoadsHome ? LoadsHome->outOfRange() : Sides<bool>{};
    document().coolInletOutOfRange = now[cooling];
    document().heatInletOutOfRange = now[heating];
}

// Returns which sides determine the length of the field. The results of the other sides are shown in grey.
Sides<bool> DesignWindow::governingSides()
{
    const bool isLengthCalculated = !document().fixedLengthMode && results().hasLoadOnLoop();
    if (!isLengthCalculated)
        return {true, true};
    if (!results().noSideFailed())
        return {false, false};
    const int governing = results().heatCoolIndex;
    return {governing == cooling, governing == heating};
}

void DesignWindow::displayResults()
{
    const Sides<bool> inletOutOfRange{document().coolInletOutOfRange, document().heatInletOutOfRange};
    bool anyOutOfRange = inletOutOfRange[cooling] || inletOutOfRange[heating];
    const std::vector<ResultRow> rows = resultRows(units());
    for (const ResultRow &row : rows)
        anyOutOfRange |= row.tone[cooling] == ResultRow::OutOfRange || row.tone[heating] == ResultRow::OutOfRange;
    m_results->buildOnceAndShow(rows, governingSides());
    for (const int side : {cooling, heating}) {
        const int onFluidTab = side, inCommandPanel = side + 2;
        for (const int box : {onFluidTab, inCommandPanel})
            mark(requireControl(this, elementName("FLInletTempText", box)), "outOfRange", inletOutOfRange[side]);
    }
    m_rangeNotice->setVisible(anyOutOfRange);
    if (isVisible())
        fitCaptionsToNumbers();
}

bool DesignWindow::resultsCurrent()
{
    if (residential() && exceedsResidentialLimit(results().unreducedPeakLoad))
        return false; // Calculate refuses loads that are too large for Residential mode
    const Basis now = basis();
    return !now.inputs.isEmpty() && now.inputs == document().calculatedWith.inputs && loadsCurrent(now);
}

std::function<Basis()> DesignWindow::makeBasisReaderOfShownResults()
{
    return [this] { return basis(); };
}

namespace {

// Watches whether results that another window shows, such as a graph, still match their design. Each time the design
// checks whether its own results are current, it emits resultsRechecked. Then this class compares the checksums of the
// present inputs and loads with those of the results shown. After the design was closed, the last answer stays.
class ResultsWatch : public QObject
{
public:
    ResultsWatch(DesignWindow &design, const std::function<Basis()> &presentBasis)
        : m_design(design), m_presentBasis(presentBasis), m_basisOfResults(presentBasis())
    {
        connect(&design, &DesignWindow::pumpsRenamed, this, [this] { m_pumpsRenamed = true; });
        connect(&design, &DesignWindow::resultsRechecked, this, &ResultsWatch::compare);
    }
    bool areCurrent() const { return m_sameInputs && m_sameLoads; }

private:
    void compare()
    {
        const Basis now = m_presentBasis();
        // The checksum of the loads contains the names of the heat pumps, so it changes when they are renamed, although
        // the results stay right. The window for heat pumps refreshes all designs before it renames any pump, so
        // m_sameLoads is up to date. If it is true, only the names are new, and the new checksum replaces that of the
        // results.
        const bool onlyNamesChanged = m_pumpsRenamed && m_sameLoads;
        if (onlyNamesChanged)
            m_basisOfResults.loads = now.loads;
        m_pumpsRenamed = false;
        // When the link to the loads window ends, the design loses its zones. The results shown are still right, so the
        // missing zones aren't treated as other loads.
        const bool hasLostZones = !m_design.LoadsHome && m_design.document().ZoneList.empty();
        if (!hasLostZones)
            m_sameLoads = now.loads == m_basisOfResults.loads && now.curves == m_basisOfResults.curves;
        m_sameInputs = now.inputs == m_basisOfResults.inputs;
    }

    DesignWindow &m_design;
    const std::function<Basis()> m_presentBasis;
    Basis m_basisOfResults;
    bool m_sameInputs = true, m_sameLoads = true, m_pumpsRenamed = false;
};

}

std::function<bool()> DesignWindow::watchWhetherUnchanged()
{
    return [watch = std::make_shared<ResultsWatch>(*this, makeBasisReaderOfShownResults())] {
        return watch->areCurrent();
    };
}

void DesignWindow::refreshOnChanges(ChildWindow *view)
{
    connect(this, &DesignWindow::resultsRechecked, view, &ChildWindow::Form_Activate, Qt::UniqueConnection);
}

bool DesignWindow::loadsCurrent(const Basis &now)
{
    const Basis &then = document().calculatedWith;
    // A design whose link has ended has no zones to compare. If its results were out of date before that, removeZones()
    // has cleared the checksum of the loads.
    if (!LoadsHome && document().ZoneList.empty())
        return !then.loads.isEmpty();
    return now.loads == then.loads && now.curves == then.curves;
}

bool DesignWindow::hasNewLoadsWithoutFile()
{
    return LoadsHome && !document().hasZoneFile() && !loadsCurrent(basis());
}

QString DesignWindow::fileOfFormerZones()
{
    const bool mayHaveNewZones = !loadsCurrent(basis());
    return mayHaveNewZones && QFileInfo::exists(m_zoneFileOfDesignFile) ? m_zoneFileOfDesignFile : QString();
}

void DesignWindow::removeZones()
{
    if (!loadsCurrent(basis()))
        document().calculatedWith.loads.clear();
    document().removeZones();
}

void DesignWindow::recheckResultsAndCancelOutdatedWork()
{
    if (m_status->run.isRunning() && basis() != m_basisOfRunningWork)
        m_status->run.cancel();
    m_status->setResultsCurrent(resultsCurrent());
    emit resultsRechecked();
}

void DesignWindow::markCurrent()
{
    const bool succeeded = results().noSideFailed();
    document().calculatedWith = succeeded ? basis() : Basis();
    if (succeeded) // otherwise the loads may be those of another project, and Link must ask about them
        m_calculatedZones = document().ZoneList;
}

void DesignWindow::calculateUnlessBusy(const std::optional<HybridShare> &towerAndBoiler,
                                       const std::function<void()> &onSuccess)
{
    if (!m_status->run.isRunning()) {
        settle();
        runAndShowError([&] {
            m_loads->prepareLoadsForCalculation();
            const HybridShare withoutTowerAndBoiler{.peakOnly = document().peakOnly};
            const HybridShare share = towerAndBoiler.value_or(withoutTowerAndBoiler);
            startUnlessBusy(prepareRun(share), share, onSuccess);
        });
    }
    fields.show(); // if the calculation was refused, the sliders of tower and boiler go back to their former shares
}

std::optional<HybridShare> DesignWindow::shareOfRunningCalculation() const
{
    return m_status->run.isRunning() ? m_shareOfRunningWork : std::nullopt;
}

void DesignWindow::startUnlessBusy(const LongWork &work, const std::optional<HybridShare> &towerAndBoiler,
                                   const std::function<void()> &onSuccess)
{
    const bool hasWork = work.calculate != nullptr; // false, for example, if the user has refused a long simulation
    if (!hasWork || m_status->run.isRunning())
        return; // the values stored below describe the running work, so they must stay
    m_basisOfRunningWork = basis();
    m_shareOfRunningWork = towerAndBoiler;
    LongWork checkedWork = work;
    checkedWork.store = [this, store = work.store, onSuccess](const LongWork::ResultsOfAnyType &results) {
        // Normally, the work is stopped as soon as inputs change. This isn't possible while a message is shown, so the
        // inputs are compared once more.
        if (basis() != m_basisOfRunningWork)
            return;
        store(results);
        if (onSuccess && resultsCurrent()) // they aren't if the calculation has found no usable results
            onSuccess();
    };
    m_status->run.startUnlessRunning(checkedWork);
}

std::shared_ptr<PumpRating> DesignWindow::pumpRating()
{
    struct ZonesAsTheyAre : PumpRating {
        std::vector<Zone> zones;
        const std::vector<Zone> &zonesRatedAt(const Sides<double> &) override { return zones; }
    };
    if (LoadsHome)
        return LoadsHome->pumpRating(document());
    auto unlinked = std::make_shared<ZonesAsTheyAre>();
    unlinked->zones = document().ZoneList;
    return unlinked;
}

void DesignWindow::showNotices(const std::vector<Notice> &notices)
{
    for (const Notice &notice : notices)
        message(notice, units());
}

void DesignWindow::openInletTempsGraph(const InletTempsOverYears &curve)
{
    showNotices(curve.notices);
    if (curve.timeSteps.empty())
        return;
    auto *graph = new frmEcGraph2D(m_shell, {.steps = curve.timeSteps,
                                             .units = units(),
                                             .design = windowTitle(),
                                             .current = watchWhetherUnchanged(), // the curve was calculated just now
                                             .inletOnly = true});
    m_shell.show(graph);
    refreshOnChanges(graph);
}

bool DesignWindow::mayClose()
{
    const auto askToSaveDesign = [this] {
        const QString file = document().designFileName();
        return askToSaveBeforeClosing(file.isEmpty() ? windowTitle() : file, [this] { return m_shell.save(this); });
    };
    const bool may = m_loads->askToSaveAndDisconnect(askToSaveDesign);
    if (may)
        m_status->run.cancel();
    return may;
}

void DesignWindow::link(LoadsWindow *window)
{
    m_loads->linkAndAdoptLoads(window);
    // Design files of earlier versions lack the total capacity. It is calculated from the zones, and a design that was
    // opened without them gets its zones only now.
    if (results().totalCapacity == Sides<double>{}) {
        addResultsMissingInFile();
        fields.show();
    }
}

void DesignWindow::unlink()
{
    m_loads->unlinkAndRemoveZonesAfterPrompt();
}

SaveAnswer DesignWindow::checkZoneFile(const QString &newFile)
{
    return m_loads->checkZoneFile(newFile);
}

void DesignWindow::togglePanels()
{
    m_compact = !m_compact;
    m_panel->setVisible(!m_compact);
    m_strip->setVisible(!m_compact);
    commandsOnResultsTab->setVisible(m_compact);
    m_right->setContentsMargins(m_compact ? 13 : 0, 8, 13, 0);
    layout()->activate(); // otherwise sizeHint() would still include the parts that were just hidden
    if (QWidget *frame = parentWidget(); frame && !frame->isMaximized())
        frame->resize(frame->size() - size() + sizeHint());
}

QSize DesignWindow::sizeHint() const
{
    return (m_compact ? QSize(740, 560) : QSize(1050, 650)).expandedTo(layout()->sizeHint());
}
