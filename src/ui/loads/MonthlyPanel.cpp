#include "MonthlyPanel.h"

#include "LoadsModel.h"
#include "LoadsRules.h"
#include "PastedMonths.h"

#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/loads/MonthlyLoads.h"
#include "core/loads/PastedLoads.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"
#include "ui/base/SpokenNames.h"
#include "ui/base/Style.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QLineEdit>
#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

enum { SideRow, TitleRow, UnitRow, FirstMonthRow, YearRow = FirstMonthRow + 12, HoursRow, ClearRow };

// Columns: the month, then total and peak of each side. An array's elements 13 and on belong to heating.
static QString cell(const char *array, int month, int side)
{
    return element(array, month + 13 * side);
}

MonthlyPanel::MonthlyPanel(LoadsModel &model, FieldSet &fields, QWidget *window)
    : Page("LOMonthlyLoadsFrame", 1), m_model(model), m_fields(fields),
      m_monthly([&model] { return !model.document().includesHourlyData; })
{
    setParent(window);
    Rows rows(fields, left(), "fraImport", Text::MonthlyLoadData);
    auto *table = new QWidget;
    m_grid = new QGridLayout(table);
    m_grid->setContentsMargins(0, 0, 0, 0);
    m_grid->setHorizontalSpacing(8);
    m_grid->setVerticalSpacing(4);
    m_grid->setColumnStretch(5, 1);
    rows.section()->wide(table);

    for (int month = 0; month < 12; ++month)
        m_grid->addWidget(label({}, GetResString(textList::months[month])), FirstMonthRow + month, 0);
    m_grid->addWidget(caption({}, Text::Total), YearRow, 0);
    m_grid->addWidget(label({}, GetResString(Text::HoursAtPeak)), HoursRow, 0);
    m_grid->addWidget(label({}, GetResString(Text::Clear)), ClearRow, 0);
    addSide(cooling);
    addSide(heating);
    fields.onShow([this] {
        if (m_model.document().openMonths)
            showPeaks();
    });
    for (int column = 0; column < 4; ++column) {
        const auto loads = column % 2 ? &MonthlyLoads::peakLoads : &MonthlyLoads::totalLoads;
        QPushButton *clear = button(element("cmdImport", 4 + column), "0");
        m_grid->addWidget(fields.command(clear, [=, this] { clearColumn(column / 2, loads); }).enabledWhile(m_monthly),
                          ClearRow, 1 + column);
    }

    const auto hasHoursAtPeak = [this] { // which no file with hourly loads gives
        const std::optional<OpenMonths> &months = m_model.document().openMonths;
        return months && zone()->hoursAtPeak != months->before.hoursAtPeak;
    };
    rows.button("cmdImport(1)", Text::Update, [this] { update(); }).enabledWhile([this, hasHoursAtPeak] {
        return m_monthly() || hasHoursAtPeak();
    });
    rows.button("cmdImport(2)", Text::Cancel, [this] { cancel(); });
    QToolButton *paste = iconButton("cmdImport(3)", "import", GetResString(Text::ImportData));
    rows.section()->addButton(fields.command(paste, [this] { pasteMonthlyTable(); }).enabledWhile(m_monthly));
    QCheckBox *hourly = checkBox("cbxHourlyData", GetResString(Text::HourlyData));
    rows.section()->addButton(fields.bind(hourly, [&model] { return &model.document().includesHourlyData; })
                                  .enabledWhile([] { return false; }));
}

void MonthlyPanel::addSide(int side)
{
    const int first = 1 + 2 * side;
    const auto addColumn = [&](int column, Text title, const char *array, auto loads, const FieldRule &rule) {
        m_grid->addWidget(label({}, GetResString(title)), TitleRow, column, Qt::AlignRight);
        m_grid->addWidget(m_fields.output(unitLabel({}), bracketedUnitOf(*rule.quantity)), UnitRow, column,
                          Qt::AlignRight);
        QList<QWidget *> boxes;
        for (int month = 0; month < 12; ++month) {
            const auto load = [=, this] { return zone() ? &(zone()->*loads)[month][side] : nullptr; };
            QLineEdit *box = numberBox(cell(array, month, side), side, column == first ? "00000000.0" : "00000.00");
            boxes.append(m_fields.bind(box, load, rule)
                             .onChange([this] { monthsChanged(); })
                             .editableWhile(m_monthly));
            boxes.last()->setAccessibleName(
                spokenName(*boxes.last(), GetResString(textList::months[month]) + ' ' + GetResString(title)));
            m_grid->addWidget(boxes.last(), FirstMonthRow + month, column);
        }
        m_fields.pasteDown(boxes, pastedColumn);
    };
    const auto yearTotal = [this, side](Units units) {
        return zone() ? quantity::monthTotal.text(loadFigures(*zone(), side).total(), units) : QString();
    };

    m_grid->addWidget(sideHead({}, side, GetResString(textList::sides[side])), SideRow, first, 1, 2);
    addColumn(first, Text::Total, "lblTotal", &Zone::totalLoads, fromZero(quantity::monthTotal));
    addColumn(first + 1, Text::Peak, "lblPeak", &Zone::peakLoads, fromZero(quantity::monthPeak));
    QLabel *year = label(cell("lblTotal", 12, side));
    year->setContentsMargins(0, 0, 8, 0); // in line with the text of the boxes above
    m_grid->addWidget(m_fields.output(year, yearTotal), YearRow, first, Qt::AlignRight);
    m_grid->addWidget(m_fields.bind(numberBox(element("txtHoursAtPeak", side), side),
                                    at([this] { return zone(); }, &Zone::hoursAtPeak, side), rules::hoursAtPeak),
                      HoursRow, first + 1);
}

Zone *MonthlyPanel::zone() const
{
    return m_model.document().ZoneList.empty() ? nullptr : &m_model.document().ZoneList.front();
}

void MonthlyPanel::open()
{
    m_model.document().openMonths = {*zone()};
    m_fields.show();
    findControl(this, "lblTotal(0)")->setFocus();
}

void MonthlyPanel::monthsChanged()
{
    zone()->hourlyLoads.clear();
    zone()->hourlyLoadsFile.clear();
}

void MonthlyPanel::showPeaks()
{
    for (int side : {cooling, heating}) {
        const LoadFigures year = loadFigures(*zone(), side);
        for (int month = 0; month < 12; ++month)
            bold(findControl(this, cell("lblPeak", month, side)), month == year.peakMonth && year.peakMax > 0);
    }
}

void MonthlyPanel::update()
{
    const Zone shown = *zone();
    QStringList messages;
    if (m_monthly())
        messages = setDesignLoads(*zone(), knownYears(*zone(), m_model.document().openMonths->told));
    if (*zone() != shown)
        emit changed();
    emit finished(messages);
}

void MonthlyPanel::cancel()
{
    LoadsDocument &document = m_model.document();
    const Zone &before = document.openMonths->before;
    Zone &now = *zone();
    const Zone edited = now;
    static_cast<MonthlyLoads &>(now) = before;
    now.hoursAtPeak = before.hoursAtPeak;
    now.hourlyLoads = before.hourlyLoads;
    now.hourlyLoadsFile = before.hourlyLoadsFile;
    if (now != edited && document.workingFileCheck) // what was edited may have been saved
        document.modified = m_model.differsFromItsFile();
    emit finished({});
}

void MonthlyPanel::clearColumn(int side, std::array<Sides<double>, 12> MonthlyLoads::*loads)
{
    for (Sides<double> &month : zone()->*loads)
        month[side] = 0;
    monthsChanged();
    emit changed();
}

void MonthlyPanel::pasteMonthlyTable()
{
    if (!pasteMonths(*zone(), m_model.document().openMonths->told, m_fields.units()))
        return;
    monthsChanged();
    emit changed();
}
