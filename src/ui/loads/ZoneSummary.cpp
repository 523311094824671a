/*
 * Builds a table and a load caption for each side, and the totals below them. refresh() computes
 * the totals from the zone list and keeps them in m_loads and m_pumps. The functions given to the
 * rows of totals read these members when the fields are shown, so refresh() has to come before
 * FieldSet::show(). The tables don't use the totals, but read their cells from the document.
 */
#include "ZoneSummary.h"

#include "LoadsModel.h"
#include "LoadsRules.h"
#include "ZoneTable.h"

#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"

#include <QHBoxLayout>
#include <QHeaderView>
#include <QPushButton>
#include <QTableView>

using modResource::GetResString;

// Creates a view that is only for reading: it takes no selection, and the Tab key skips it. The
// user can't resize the columns. The code sets their widths, except for the heat pump column,
// which stretches over the space that is left.
static QTableView *tableView(const QString &name, ZoneTable *table)
{
    auto *view = new QTableView;
    view->setObjectName(name);
    view->setModel(table);
    view->setShowGrid(false);
    view->setAlternatingRowColors(true);
    view->setSelectionMode(QAbstractItemView::NoSelection);
    view->setWordWrap(false);
    view->setFocusPolicy(Qt::NoFocus);
    view->verticalHeader()->hide();
    view->verticalHeader()->setDefaultSectionSize(view->fontMetrics().height() + 5);
    view->verticalHeader()->setSectionResizeMode(QHeaderView::Fixed);
    QHeaderView *heads = view->horizontalHeader();
    heads->setHighlightSections(false);
    heads->setSectionResizeMode(QHeaderView::Fixed);
    heads->setSectionResizeMode(ZoneTable::Pump, QHeaderView::Stretch);
    return view;
}

ZoneSummary::ZoneSummary(LoadsModel &model, FieldSet &fields, QWidget *window)
    : QWidget(window), m_model(model), m_fields(fields)
{
    setObjectName("LOSummaryPicture");
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(8);
    for (int side : {cooling, heating}) {
        QLabel *title = sideHeading(elementName("LOTopLabel", side), side, GetResString(textList::sideHeads[side]));
        title->setAlignment(Qt::AlignLeft);
        column->addWidget(title);
        // The caption of the load columns is in the same line as the heading, and ends where the next column begins.
        QLabel *loads = mutedLabel(side == cooling ? "LOSummaryLabel(2)" : "LOSummaryLabel(102)");
        // The caption becomes a child of the heading and is in no layout, so placeAboveLoads has
        // to set its position and size.
        loads->setParent(title);
        loads->setAlignment(Qt::AlignRight);
        fields.output(loads, [&model](Units units) {
            return GetResString(model.residential ? Text::MaximumLoads : Text::DesignDayLoads) + ' '
                   + quantity::blockLoad.unit(units);
        });
        m_tables[side] = new ZoneTable(model, fields, side, this);
        QTableView *view = tableView(elementName("LOZoneSummaryList", side), m_tables[side]);
        column->addWidget(view, 1);
        // For example, if the capacity column begins at 300, the caption gets a width of 294. Its
        // text is right-aligned and thus ends 6 pixels before that column.
        const auto placeAboveLoads = [=] {
            loads->setGeometry(0, 0, view->columnViewportPosition(ZoneTable::Capacity) - 6, title->height());
        };
        // The connection is queued, so that all columns have their new widths.
        connect(view->horizontalHeader(), &QHeaderView::sectionResized, loads, placeAboveLoads, Qt::QueuedConnection);
    }

    auto *bottom = new QHBoxLayout;
    column->addLayout(bottom);
    bottom->addWidget(totalRows(), 4);
    bottom->addStretch(1);
    QPushButton *back = button("LOReturnFromSummaryCommand", GetResString(Text::Return));
    bottom->addWidget(back, 0, Qt::AlignBottom);
    connect(back, &QPushButton::clicked, this, &ZoneSummary::returned);
}

QString ZoneSummary::loadText(double kBtuPerHour) const
{
    return quantity::blockLoad.text(kBtuPerHour, m_fields.units());
}

QWidget *ZoneSummary::totalRows()
{
    ResultTable totals(m_fields, 2);
    totals.sideHeads(Text::CoolingHead, Text::HeatingHead);
    totals.row("LOPeakLoadPeriodLabel", Text::PeakLoadPeriod,
               [this](int side) { return GetResString(textList::timeBlocks[m_loads.peakBlock[side]]); });
    totals.row("LOPeakLoadLabel", byUnits(Text::PeakLoadMetric, Text::PeakLoadEnglish),
               [this](int side) { return loadText(m_loads.peakLoad[side]); });
    totals.row("LOTotalCapacityLabel", byUnits(Text::TotalUnitCapacityMetric, Text::TotalUnitCapacityEnglish),
               [this](int side) { return loadText(m_pumps.totalCapacity[side]); });
    totals.row("LOPeakDemandLabel", Text::PeakDemand,
               [this](int side) { return formatNumber(m_pumps.peakDemand[side], "##0.0"); });
    totals.row("LOPumpCOPLabel", byUnits(Text::HeatPumpCOP, Text::HeatPumpEEROrCOP),
               [this](int side) { return quantity::COP[side].text(m_pumps.pumpCOP[side], m_fields.units()); });
    return totals;
}

// Hides or shows the columns for the blocks of the design day. The column that can contain a peak load alone stays.
static void setBlockColumnsHidden(QTableView *view, bool hidden)
{
    // The loop is also needed when nothing is to be hidden, because columns that an earlier
    // refresh has hidden must come back.
    for (int block = 0; block < 4; ++block) {
        if (block != Zone::residentialBlock)
            view->setColumnHidden(ZoneTable::FirstBlock + block, hidden);
    }
}

// Makes the columns wide enough for their texts. The column with the names of the heat pumps gets the remaining width.
static void fitColumnWidths(QTableView *view)
{
    for (int column = 0; column < ZoneTable::Columns; ++column) {
        if (column == ZoneTable::Pump)
            continue;
        // The usual width is a minimum, so that short texts don't make a column too narrow. If
        // "000.0" measures 35 pixels, each column from the first load on is at least 47 wide.
        const QString usual = column < ZoneTable::FirstBlock ? "000" : "000.0";
        const int usualWidth = view->fontMetrics().horizontalAdvance(usual) + 12;
        view->resizeColumnToContents(column);
        view->setColumnWidth(column, std::max(view->columnWidth(column), usualWidth));
    }
}

void ZoneSummary::refresh()
{
    m_loads = modCalculations::SumZoneLoads(m_model.document().ZoneList);
    // The capacities are calculated for the peak blocks, so the loads must be summed first.
    m_pumps = modCalculations::CalculatePumpCapacities(m_model.document().ZoneList, m_loads.peakBlock);
    for (int side : {cooling, heating}) {
        m_tables[side]->refresh();
        // The view is found by the name that the constructor gave it, so both places have to
        // change together.
        auto *view = findChild<QTableView *>(elementName("LOZoneSummaryList", side));
        // This has to happen before the widths are fitted. A hidden column reports a width of 0
        // and would get only the usual width, even if its texts need more when it is shown again.
        setBlockColumnsHidden(view, m_tables[side]->needsOnlyPeaks());
        const int headHeight = view->horizontalHeader()->sizeHint().height();
        view->setMinimumHeight(headHeight + 3 * view->verticalHeader()->defaultSectionSize());
        fitColumnWidths(view);
    }
}
