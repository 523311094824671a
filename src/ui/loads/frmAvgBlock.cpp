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
    : LoadsWindow(shell, "frmAvgBlock", Text::AverageBlockLoads, "block-loads", LoadsWindowKind::AverageBlock)
{
    fields.control(LONewCommand).enabledWhile([this] { return document().ZoneList.empty(); });
    fields.control(LOClearCommand).enabledWhile([this] { return !document().ZoneList.empty(); });
    QToolButton *graph = iconCommand("loadsGraphCommand(1)", "graph", Text::GraphMonthlyLoadsProfiles, [this] {
        m_shell.show(new frmEcGraphLoads(m_shell, document().ZoneList.at(0), units()));
    });
    fields.control(graph).enabledWhile([this] { return !document().ZoneList.empty(); });

    // There is only one zone, so the list of zones looks like a heading and takes no clicks.
    LOZoneList->setFocusPolicy(Qt::NoFocus);
    LOZoneList->setSelectionMode(QAbstractItemView::NoSelection); // a click could deselect the zone
    LOZoneList->setFrameShape(QFrame::NoFrame);
    LOZoneList->setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    LOZoneList->setFixedHeight(fontMetrics().height() + 10);
    LOZoneFrame = new ZonePane(m_model, fields, this, LOZoneList);
    LOMonthlyLoadsFrame = new MonthlyPanel(m_model, fields, this);
    connect(LOZoneFrame->monthlyLoads, &QAbstractButton::clicked, this, [this] { openMonths(); });
    connect(LOMonthlyLoadsFrame, &MonthlyPanel::finished, this, &frmAvgBlock::closeMonthsAndShowMessages);
    connect(LOMonthlyLoadsFrame, &MonthlyPanel::changed, this, [this] {
        markUnsaved();
        fields.show();
    });
    fields.control(LOMonthlyLoadsFrame).shownWhile([this] { return document().openMonths.has_value(); });

    auto *sheet = new QFrame;
    sheet->setProperty("sheet", true);
    // The zone's values and its monthly loads are in the same cell, because only one of them is visible at a time.
    auto *content = new QGridLayout(sheet);
    content->setContentsMargins(0, 0, 0, 0);
    content->addWidget(LOZoneFrame, 0, 0);
    content->addWidget(LOMonthlyLoadsFrame, 0, 0);

    rangeErrorLbl = label("rangeErrorLbl", GetResString(Text::PumpRangeExceeded));
    colour(rangeErrorLbl, colours::outOfRange);
    QHBoxLayout *strip = makeStatusStrip();
    strip->addWidget(MetricCheck);
    MetricCheck->show(); // each window has this switch, but it is hidden at first

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(12, 10, 12, 8);
    column->setSpacing(8);
    column->addWidget(makeCommandRowWithFile(
        {{LONewCommand, LOClearCommand}, {LOOpenCommand, LOSaveCommand, LOPrintCommand, LOImportCommand}, {graph}}));
    column->addWidget(makeConditionsRow());
    column->addWidget(sheet, 1);
    keepPlaceWhileHidden(rangeErrorLbl);
    column->addWidget(rangeErrorLbl);
    column->addLayout(strip);
    connectAndShowControls();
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

// Called after the user has applied or cancelled the edited months.
void frmAvgBlock::closeMonthsAndShowMessages(const QStringList &messages)
{
    settle();
    document().openMonths.reset();
    fields.show();
    LOZoneFrame->monthlyLoads->setFocus();
    showMessages(messages);
}

// Shows all values, and marks inlet temperatures that are out of the heat pump's range. Each entry shows the values
// again through fields.show(), which leaves the marks alone. Otherwise the stricter marks that
// markEnteredTempsOutOfRange() sets for typed temperatures would disappear.
void frmAvgBlock::showAll()
{
    LoadsWindow::showAll();
    markTempsOutOfRange(RangeCheck::CriticalEnd);
}

void frmAvgBlock::markEnteredTempsOutOfRange()
{
    const bool areCalculated = document().givenFieldTemps.has_value(); // for a field whose length the user has fixed
    markTempsOutOfRange(areCalculated ? RangeCheck::CriticalEnd : RangeCheck::BothEnds);
}

// Marks inlet temperatures outside of the range for which the heat pump is rated. RangeCheck::CriticalEnd only marks
// water that is too warm for cooling or too cold for heating.
void frmAvgBlock::markTempsOutOfRange(RangeCheck check)
{
    m_outOfRange = {};
    if (const pump *unit = m_model.zone() ? m_model.knownPumpOf(*m_model.zone()) : nullptr) {
        for (int side : {cooling, heating}) {
            const auto rated = unit->ratedTemperatureRange(side);
            const double inlet = document().ratingTemps()[side];
            const bool tooWarm = rated && inlet > rated->second, tooCold = rated && inlet < rated->first;
            const bool beyondCriticalEnd = side == cooling ? tooWarm : tooCold;
            m_outOfRange[side] = check == RangeCheck::BothEnds ? tooWarm || tooCold : beyondCriticalEnd;
        }
    }
    for (int side : {cooling, heating})
        mark(m_conditions[side], "outOfRange", m_outOfRange[side]);
    rangeErrorLbl->setVisible(m_outOfRange[cooling] || m_outOfRange[heating]);
}

// Keeps only the first zone of a file that was just opened, because this window can't show more.
void frmAvgBlock::removeUnsupportedZoneData(QStringList &messages)
{
    std::vector<Zone> &zones = document().ZoneList;
    if (zones.size() <= 1)
        return;
    const Zone &first = zones.front();
    messages.append(GetResString(Text::OnlyFirstZoneTaken).arg(first.title.isEmpty() ? first.name : first.title));
    zones.resize(1);
    document().zoneCount = 1;
    detachFromFile(document()); // saving must not remove the other zones from the file
    updateHourlyDataMark();
}

void frmAvgBlock::adaptToImportedLoads(QStringList &messages)
{
    if (m_model.zone()->pump.exists())
        messages.append(GetResString(Text::PumpRemovedByImport));
    LOZoneFrame->pump->LOClearPumpsCommand_Click();
    if (document().openMonths)
        LOMonthlyLoadsFrame->open(); // from now on, Cancel restores the imported loads
}
