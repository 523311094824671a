#include "frmAvgBlock.h"

#include "MonthlyPanel.h"
#include "ZonePane.h"

#include "core/base/Texts.h"
#include "core/loads/ZoneCommands.h"
#include "ui/base/Caption.h"
#include "ui/base/Shell.h"
#include "ui/base/Style.h"
#include "ui/graphs/frmEcGraphLoads.h"

#include <QHBoxLayout>
#include <QListWidget>
#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

frmAvgBlock::frmAvgBlock(Shell &shell)
    : LoadsWindow(shell, "frmAvgBlock", Text::AverageBlockLoads, "block-loads", Ending::GoverningSide)
{
    fields.control(LONewCommand).enabledWhile([this] { return document().ZoneList.empty(); });
    fields.control(LOClearCommand).enabledWhile([this] { return !document().ZoneList.empty(); });
    QToolButton *graph = command("loadsGraphCommand(1)", "graph", Text::GraphMonthlyLoadsProfiles, [this] {
        m_shell.show(new frmEcGraphLoads(m_shell, document().ZoneList.at(0), units()));
    });
    fields.control(graph).enabledWhile([this] { return !document().ZoneList.empty(); });

    // The only zone is no list to choose from but the heading of its values.
    LOZoneList->setFocusPolicy(Qt::NoFocus);
    LOZoneList->setSelectionMode(QAbstractItemView::NoSelection); // by the user, who could deselect it
    LOZoneList->setFrameShape(QFrame::NoFrame);
    LOZoneList->setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    LOZoneList->setFixedHeight(fontMetrics().height() + 10);
    LOZoneFrame = new ZonePane(m_model, fields, this, LOZoneList);
    LOMonthlyLoadsFrame = new MonthlyPanel(m_model, fields, this);
    connect(LOZoneFrame->monthlyLoads, &QAbstractButton::clicked, this, [this] { openMonths(); });
    connect(LOMonthlyLoadsFrame, &MonthlyPanel::finished, this, &frmAvgBlock::closeMonths);
    connect(LOMonthlyLoadsFrame, &MonthlyPanel::changed, this, [this] {
        changed();
        fields.show();
    });
    fields.control(LOMonthlyLoadsFrame).shownWhile([this] { return document().openMonths.has_value(); });

    auto *sheet = new QFrame;
    sheet->setProperty("sheet", true);
    auto *content = new QGridLayout(sheet); // one in place of the other
    content->setContentsMargins(0, 0, 0, 0);
    content->addWidget(LOZoneFrame, 0, 0);
    content->addWidget(LOMonthlyLoadsFrame, 0, 0);

    rangeErrorLbl = label("rangeErrorLbl", GetResString(Text::PumpRangeExceeded));
    colour(rangeErrorLbl, colours::outOfRange);
    QHBoxLayout *strip = statusStrip();
    strip->addWidget(MetricCheck);
    MetricCheck->show();

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(12, 10, 12, 8);
    column->setSpacing(8);
    column->addWidget(commandRow(
        {{LONewCommand, LOClearCommand}, {LOOpenCommand, LOSaveCommand, LOPrintCommand, LOImportCommand}, {graph}}));
    column->addWidget(conditionsRow());
    column->addWidget(sheet, 1);
    keepRoom(rangeErrorLbl);
    column->addWidget(rangeErrorLbl);
    column->addLayout(strip);
    begin();
}

void frmAvgBlock::showDocument(int selectedZone)
{
    LoadsWindow::showDocument(selectedZone);
    if (QListWidgetItem *zone = LOZoneList->item(0))
        zone->setSizeHint({0, LOZoneList->viewport()->height()});
}

void frmAvgBlock::openMonths()
{
    settle();
    LOMonthlyLoadsFrame->open();
}

void frmAvgBlock::closeMonths(const QStringList &messages)
{
    settle();
    document().openMonths.reset();
    fields.show();
    LOZoneFrame->monthlyLoads->setFocus();
    tell(messages);
}

// Not with every fields.show(): that follows an entry, too, which was just compared with both ends of the range.
void frmAvgBlock::showAll()
{
    LoadsWindow::showAll();
    checkRange(false);
}

void frmAvgBlock::conditionsEntered()
{
    checkRange(!document().reached); // what a field reaches wasn't entered
}

// Compares the design temperatures with those at which the zone's catalogue pump is rated: when the user enters them
// with both ends of the range, else with the one that cooling or heating can pass in earnest.
void frmAvgBlock::checkRange(bool bothEnds)
{
    m_outOfRange = {};
    if (const pump *unit = m_model.zone() ? m_model.knownPumpOf(*m_model.zone()) : nullptr) {
        for (int side : {cooling, heating}) {
            const auto rated = unit->ratedTemperatures(side);
            const double inlet = document().ratedAt()[side];
            const bool above = rated && inlet > rated->second, below = rated && inlet < rated->first;
            m_outOfRange[side] = bothEnds ? above || below : side == cooling ? above : below;
        }
    }
    for (int side : {cooling, heating})
        mark(m_conditions[side], "outOfRange", m_outOfRange[side]);
    rangeErrorLbl->setVisible(m_outOfRange[cooling] || m_outOfRange[heating]);
}

void frmAvgBlock::zonesRead()
{
    if (document().zoneNumber() > 1) {
        document().ZoneList.resize(1);
        document().zoneCount = 1;
        leaveFile(document());
        checkHourlyLoads();
    }
}

void frmAvgBlock::imported()
{
    LOZoneFrame->pump->LOClearPumpsCommand_Click();
    if (document().openMonths)
        LOMonthlyLoadsFrame->open(); // its Cancel goes back to these loads now
}
