#include "ZoneSummary.h"

#include "LoadsModel.h"
#include "LoadsRules.h"
#include "ZoneTable.h"

#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/FieldSet.h"
#include "ui/base/Form.h"

#include <QHBoxLayout>
#include <QHeaderView>
#include <QPushButton>
#include <QTableView>

using modResource::GetResString;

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
        QLabel *title = sideHead(element("LOTopLabel", side), side, GetResString(textList::sideHeads[side]));
        title->setAlignment(Qt::AlignLeft);
        column->addWidget(title);
        QLabel *loads = unitLabel(element("LOSummaryLabel", side == cooling ? 2 : 102));
        loads->setParent(title);
        loads->setAlignment(Qt::AlignRight);
        fields.output({loads->objectName()}, [&] {
            return GetResString(m_model.residential ? Text::MaximumLoads : Text::DesignDayLoads) + ' ' +
                quantity::blockLoad.unit(m_fields.units());
        });
        m_tables[side] = new ZoneTable(model, fields, side, this);
        QTableView *view = tableView(element("LOZoneSummaryList", side), m_tables[side]);
        column->addWidget(view, 1);
        const auto placeAboveLoads = [=] {
            loads->setGeometry(0, 0, view->columnViewportPosition(ZoneTable::Capacity) - 6, title->height());
        };
        connect(view->horizontalHeader(), &QHeaderView::sectionResized, loads, placeAboveLoads, Qt::QueuedConnection);
    }

    auto *bottom = new QHBoxLayout;
    column->addLayout(bottom);
    auto *totals = new ResultRows;
    bottom->addWidget(totals, 4);
    bottom->addStretch(1);
    QPushButton *back = button("LOReturnFromSummaryCommand", GetResString(Text::Return));
    bottom->addWidget(back, 0, Qt::AlignBottom);
    connect(back, &QPushButton::clicked, this, &ZoneSummary::returned);
    totals->heads(sideHead("LOTotalsLabel(0)", 0, GetResString(Text::CoolingHead)),
                  sideHead("LOTotalsLabel(1)", 1, GetResString(Text::HeatingHead)));
    // A caption for English and one for metric units; the value of a side.
    const struct {
        const char *labels;
        Text english, metric;
        const char *tail;
        std::function<QString(const ZoneTotals &, int side)> text;
    } rows[] = {
        {"LOPeakLoadPeriodLabel", Text::PeakLoadPeriod, Text::PeakLoadPeriod, ":",
         [](const ZoneTotals &all, int) { return GetResString(textList::timeBlocks[all.peakLoadPeriod]); }},
        {"LOPeakLoadLabel", Text::PeakLoadEnglish, Text::PeakLoadMetric, "",
         [&](const ZoneTotals &all, int) { return quantity::blockLoad.text(all.peakLoad, fields.units()); }},
        {"LOTotalCapacityLabel", Text::TotalUnitCapacityEnglish, Text::TotalUnitCapacityMetric, "",
         [&](const ZoneTotals &all, int) { return quantity::blockLoad.text(all.totalCapacity, fields.units()); }},
        {"LOPeakDemandLabel", Text::PeakDemand, Text::PeakDemand, "",
         [](const ZoneTotals &all, int) { return formatNumber(all.peakDemand, "##0.0"); }},
        {"LOPumpCOPLabel", Text::HeatPumpEEROrCOP, Text::HeatPumpCOP, "",
         [&](const ZoneTotals &all, int side) {
             return (side == cooling ? quantity::coolingEfficiency : quantity::heatingEfficiency)
                 .text(all.heatPumpCOP, fields.units());
         }},
    };
    for (const auto &row : rows) {
        const QString caption = element(row.labels, 2);
        totals->row(label(caption), label(element(row.labels, 0)), label(element(row.labels, 1)));
        fields.output({caption}, [&fields, row] {
            return GetResString(fields.units() == Units::Metric ? row.metric : row.english) + row.tail;
        });
        for (int side : {cooling, heating})
            fields.output({element(row.labels, side)},
                          [this, side, text = row.text] { return text(m_totals[side], side); });
    }
}

void ZoneSummary::refresh()
{
    for (int side : {cooling, heating}) {
        m_totals[side] = zoneTotals(m_model.document.ZoneList, side);
        m_tables[side]->refresh();
        auto *view = findChild<QTableView *>(element("LOZoneSummaryList", side));
        for (int block : {0, 2, 3})
            view->setColumnHidden(ZoneTable::FirstBlock + block, m_model.residential);
        view->setMinimumHeight(view->horizontalHeader()->sizeHint().height()
                               + 3 * view->verticalHeader()->defaultSectionSize());
        for (int column = 0; column < ZoneTable::Columns; ++column) {
            if (column == ZoneTable::Pump)
                continue; // takes what the others leave
            const QString usual = column < ZoneTable::FirstBlock ? "000" : "000.0";
            view->resizeColumnToContents(column);
            view->setColumnWidth(
                column, std::max(view->columnWidth(column), view->fontMetrics().horizontalAdvance(usual) + 12));
        }
    }
}
