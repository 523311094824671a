#include "frmZoneManage.h"

#include "HeatPumpPane.h"
#include "LoadsRules.h"
#include "ZonePane.h"
#include "ZoneSummary.h"

#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/loads/Cells.h"
#include "core/loads/LoadsQuantities.h"
#include "core/loads/PastedLoads.h"
#include "core/loads/ZoneCommands.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"

#include <QApplication>
#include <QCheckBox>
#include <QClipboard>
#include <QHBoxLayout>
#include <QListWidget>
#include <QPushButton>
#include <QTabBar>
#include <QTabWidget>
#include <QToolButton>

using modResource::GetResString;

frmZoneManage::frmZoneManage(Shell &shell)
    : LoadsWindow(shell, "frmZoneManage", Text::ZoneManager, "zones", LoadsWindowKind::ZoneManager),
      tabLoads(new QTabWidget)
{
    const Commands commands = makeCommands();
    QWidget *conditions = makeConditionsRow();
    HPFrame = new HeatPumpPane(m_model, fields, this, conditions);
    connect(HPFrame, &HeatPumpPane::seriesPicked, this, &frmZoneManage::markUnsaved);
    QWidget *loads = zonesPage(commands);

    tabLoads->setObjectName("tabLoads");
    tabLoads->addTab(HPFrame, GetResString(Text::DefaultHeatPumps));
    tabLoads->addTab(loads, GetResString(Text::Loads));
    tabLoads->setCurrentWidget(loads);
    auto *window = new QVBoxLayout(this);
    window->setContentsMargins(12, 10, 12, 8);
    window->addWidget(tabLoads, 1);
    QHBoxLayout *strip = makeStatusStrip();
    // The switch for metric units applies to both tabs, but it is shown only beside the tab for heat pumps. On the
    // other tab, which is open at first, the user can choose the units in the menu.
    strip->addWidget(MetricCheck);
    MetricCheck->hide();
    connect(tabLoads, &QTabWidget::currentChanged, this,
            [this] { MetricCheck->setVisible(tabLoads->currentWidget() == HPFrame); });
    window->addLayout(strip);
    orderTabStops(QList<QWidget *>{tabLoads->tabBar(), conditions, HPFrame} + commands.ofList + commands.ofFile
                  + commands.ofPumps << LOZoneList << loads);
    connectAndShowControls();
}

// Creates the icon buttons that only the Zone Manager has, and says when all its icon buttons can be used.
frmZoneManage::Commands frmZoneManage::makeCommands()
{
    // These commands return the zone to select next.
    using ZoneCommand = int (*)(LoadsDocument &, int zone);
    const auto runOnZone = [this](ZoneCommand command) {
        const int next = command(document(), selectedZone());
        updateHourlyDataMark();
        showDocument(next);
    };
    QToolButton *copy =
        iconCommand("LOCopyCommand", "copy", Text::CopyZone, [runOnZone] { runOnZone(CopyZone); });
    QToolButton *remove =
        iconCommand("LORemoveCommand", "remove", Text::RemoveZone, [runOnZone] { runOnZone(RemoveZone); });
    QToolButton *renumber = iconCommand("LORenumberCommand", "renumber", Text::RenumberZones,
                                        [this] { showDocument(RefreshZoneList(document())); });
    QToolButton *autoSelect = iconCommand("LOAutoSelectAllCommand", "auto-select", Text::AutoSelectAllPumps,
                                          [this] { LOAutoSelectAllCommand_Click(); });
    QToolButton *update = iconCommand("LOUpdatePumpsCommand", "update", Text::UpdateCurrentPumps,
                                      [this] { LOUpdatePumpsCommand_Click(); });
    QToolButton *summary =
        iconCommand("LOSummaryCommand", "summary", Text::ZoneSummary, [this] { LOSummaryCommand_Click(); });

    // A control is enabled only while all its conditions are true, also those that LoadsWindow has declared.
    const auto hasZones = [this] { return !document().ZoneList.empty(); };
    const auto editing = [this] { return !m_showsSummary; };
    fields.control(LOImportCommand).shownWhile([this] { return !m_model.residential; }).enabledWhile(editing);
    fields.control(LONewCommand).enabledWhile(editing);
    fields.controls({LOClearCommand, copy, remove, renumber}).enabledWhile(hasZones).enabledWhile(editing);
    fields.controls({autoSelect, update, summary}).enabledWhile(hasZones);
    return {.ofList = {LONewCommand, copy, remove, renumber, LOClearCommand},
            .ofFile = {LOOpenCommand, LOSaveCommand, LOPrintCommand, LOImportCommand},
            .ofPumps = {autoSelect, update, summary}};
}

// Makes the page with the list of zones and the values of the selected zone. The summary of all zones can replace them.
QWidget *frmZoneManage::zonesPage(const Commands &commands)
{
    auto *zones = new QWidget(this);
    zones->setObjectName("LOZones");
    auto *row = new QHBoxLayout(zones);
    row->setContentsMargins(0, 0, 0, 0);
    LOZoneList->setFixedWidth(fontMetrics().horizontalAdvance("Zone 0000") + 24);
    row->addWidget(LOZoneList);
    LOZoneFrame = new ZonePane(m_model, fields, this);
    row->addWidget(LOZoneFrame, 1);
    connect(LOZoneFrame->pump->autoSelect, &QAbstractButton::clicked, this, &frmZoneManage::LOAutoSelectCommand_Click);
    fields.onClick(LOZoneFrame->importFromClipboard, [this] { pasteResidentialLoads(); });
    m_shell.offerPage(LOZoneFrame->runTimeHelp, "RunTimeHelp.html");

    LOSummaryPicture = new ZoneSummary(m_model, fields, this);
    connect(LOSummaryPicture, &ZoneSummary::returned, this, &frmZoneManage::LOSummaryCommand_Click);
    fields.control(zones).shownWhile([this] { return !m_showsSummary; });
    fields.control(LOSummaryPicture).shownWhile([this] { return m_showsSummary; });
    const auto refreshShownSummary = [this] {
        if (m_showsSummary)
            LOSummaryPicture->refresh();
    };
    // The summary needs the new ratings of the heat pumps. LoadsWindow calculates them first, at the same signal.
    connect(&fields, &FieldSet::aboutToShow, LOSummaryPicture, refreshShownSummary);

    auto *page = new QWidget;
    auto *column = new QVBoxLayout(page);
    column->setContentsMargins(12, 10, 12, 12);
    column->addWidget(makeCommandRowWithFile({commands.ofList, commands.ofFile, commands.ofPumps}));
    column->addWidget(zones, 1);
    column->addWidget(LOSummaryPicture, 1);
    return page;
}

void frmZoneManage::showDocument(int selectedZone)
{
    m_showsSummary = m_showsSummary && !document().ZoneList.empty();
    LoadsWindow::showDocument(selectedZone);
}

void frmZoneManage::storeAndShowSeries()
{
    LoadsWindow::storeAndShowSeries();
    HPFrame->showCatalogue();
}

void frmZoneManage::Form_Activate()
{
    m_model.residential = m_shell.residential();
    LoadsWindow::Form_Activate();
}

void frmZoneManage::removeUnsupportedZoneData(QStringList &)
{
    document().includesHourlyData = false; // the Zone Manager doesn't use hourly loads, but the zones keep them
    m_showsSummary = false; // the window shows the new zones instead
}

// Chooses the best heat pump of the active series for the shown zone. If none fits, the user is told so.
void frmZoneManage::LOAutoSelectCommand_Click()
{
    // Commands made by iconCommand() store what is being typed and show errors. This button must do both by itself.
    settle();
    runAndShowError([this] {
        Zone &zone = *m_model.zone();
        const bool found = autoSelectPump(zone, m_model.pumpsOfSeriesOrNone(m_model.activeSeries()), document());
        if (!found) {
            const bool hasLoad = designPeaks(zone) != Sides<double>{};
            return void(message(GetResString(hasLoad ? Text::PumpNotInList : Text::ZoneWithoutLoad)));
        }
        markUnsaved();
        showAll();
    });
}

// Chooses the best heat pump of the active series for each zone that has a load.
void frmZoneManage::LOAutoSelectAllCommand_Click()
{
    const std::vector<pump> &pumps = m_model.pumpsOfSeriesOrNone(m_model.activeSeries());
    QStringList messages;
    bool anyLoad = false;
    for (Zone &zone : document().ZoneList) {
        if (designPeaks(zone) == Sides<double>{})
            continue;
        anyLoad = true;
        if (!autoSelectPump(zone, pumps, document()))
            messages.append(pumpNotFoundMessage(zone));
    }
    if (!anyLoad)
        return void(message(GetResString(Text::NoZoneHasLoad)));
    markUnsaved();
    showAll();
    showMessages(messages);
}

// Shows the summary of all zones in place of the selected zone, or the zone again.
void frmZoneManage::LOSummaryCommand_Click()
{
    m_showsSummary = !m_showsSummary;
    showAll();
    growToContent();
    if (m_showsSummary)
        findChild<QPushButton *>("LOReturnFromSummaryCommand")->setFocus();
    else
        LOZoneList->setFocus();
}

// Copies two lines from the clipboard to the shown zone. The first line has the peak loads of cooling and heating in
// the units shown, the second line their running times in percent. An empty cell changes nothing.
void frmZoneManage::pasteResidentialLoads()
{
    enum { PeakLine, TimeLine };
    const PastedTable table = splitIfTable(QApplication::clipboard()->text());
    Zone *zone = m_model.zone();
    if (table.isEmpty() || !zone)
        return;
    const auto quantityOf = [](qsizetype line, qsizetype) -> const Quantity & {
        return line == PeakLine ? quantity::blockLoad : quantity::runningTime;
    };
    const auto values = readPastedLoads(table, quantityOf, units());
    const auto has = [&table](int line, int side) { return !table.value(line).value(side).isEmpty(); };
    // Both sides are checked before anything is changed.
    for (int side : {cooling, heating}) {
        // A running time above 100 percent was probably pasted in hours.
        if (has(TimeLine, side) && values[TimeLine][size_t(side)] > rules::runningTime.high)
            throwBadTable(GetResString(Text::UnitOfBoxExpected).arg(quantity::runningTime.unit(units())), TimeLine + 1,
                          side + 1);
    }
    for (int side : {cooling, heating}) {
        if (has(PeakLine, side)) {
            // In Residential mode, the peak load is the only load of the design day.
            for (Sides<double> &block : zone->gains)
                block[side] = 0;
            zone->gains[Zone::residentialBlock][side] = values[PeakLine][size_t(side)];
        }
        if (has(TimeLine, side))
            zone->hours[side] = clampInt16(values[TimeLine][size_t(side)]);
    }
    markUnsaved();
}
