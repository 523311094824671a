#include "MonthlyPanel.h"

#include "LoadsModel.h"
#include "LoadsRules.h"
#include "PastedMonths.h"

#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/loads/MonthlyLoads.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/FieldSet.h"
#include "ui/base/Style.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

static const FieldRule total = rules::atLeast0(quantity::monthTotal), peak = rules::atLeast0(quantity::monthPeak);

// Columns: the month, then total and peak of each side. An array's elements 13 and on belong to heating.
static QString cell(const char *array, int month, int side)
{
    return element(array, month + 13 * side);
}

MonthlyPanel::MonthlyPanel(LoadsModel &model, FieldSet &fields, QWidget *window)
    : Page("LOMonthlyLoadsFrame", 1), m_model(model), m_fields(fields)
{
    setParent(window); // fields look for their boxes in the window
    Section *section = left()->section("fraImport", GetResString(Text::MonthlyLoadData));
    auto *table = new QWidget;
    auto *grid = new QGridLayout(table);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setHorizontalSpacing(8);
    grid->setVerticalSpacing(4);
    section->wide(table);

    const FieldEvents typed{.changed = [this] { monthsChanged(); }};
    QStringList whileMonthly{"cmdImport(1)", "cmdImport(3)"};
    for (int side : {cooling, heating}) {
        const int first = 1 + 2 * side;
        grid->addWidget(sideHead(element("lblEqvHours", 14 * side), side, GetResString(textList::sides[side])), 0,
                        first, 1, 2);
        const auto addColumn = [&](int peaks, const char *array, auto loads, const FieldRule &rule) {
            const int place = first + peaks;
            const QString title = element("lblTitle", 4 * side + 2 * peaks),
                          unit = element("lblTitle", 4 * side + 2 * peaks + 1);
            grid->addWidget(label(title, GetResString(std::array{Text::Total, Text::Peak}[peaks])), 1, place,
                            Qt::AlignRight);
            grid->addWidget(unitLabel(unit), 2, place, Qt::AlignRight);
            fields.output({unit}, [&fields, rule] { return '(' + rule.quantity->unit(fields.units()) + ')'; });
            QStringList boxes;
            for (int month = 0; month < 12; ++month) {
                boxes.append(cell(array, month, side));
                grid->addWidget(numberBox(boxes.last(), side), month + 3, place);
                fields.bind({boxes.last()},
                            [this, month, side, loads] { return zone() ? &(zone()->*loads)[month][side] : nullptr; },
                            rule, typed);
            }
            fields.column(boxes);
            whileMonthly += boxes;
        };
        addColumn(0, "lblTotal", &Zone::totalLoads, total);
        addColumn(1, "lblPeak", &Zone::peakLoads, peak);

        const QString yearTotal = cell("lblTotal", 12, side), hours = element("txtHoursAtPeak", side);
        QLabel *year = label(yearTotal);
        year->setContentsMargins(0, 0, 8, 0); // in line with the text of the boxes above
        grid->addWidget(year, 15, first, Qt::AlignRight);
        fields.output({yearTotal}, [this, side] {
            return zone() ? quantity::monthTotal.text(loadFigures(*zone(), side).yearTotal, m_fields.units())
                          : QString();
        });
        grid->addWidget(numberBox(hours, side), 16, first + 1);
        fields.bind({hours}, [this, side] { return zone() ? &zone()->hoursAtPeak[side] : nullptr; },
                    rules::hoursAtPeak);
        whileMonthly.append(hours);
    }
    for (int month = 0; month < 12; ++month)
        grid->addWidget(label(element("lblEqvHours", month + 1), GetResString(textList::months[month])), month + 3, 0);
    grid->addWidget(label("lblEqvHours(13)", GetResString(Text::Total) + ':'), 15, 0);
    grid->addWidget(label("lblTitle(8)", GetResString(Text::HoursAtPeak)), 16, 0);
    grid->addWidget(label("lblClear", GetResString(Text::Clear)), 17, 0);
    for (int column = 0; column < 4; ++column) {
        QPushButton *clear = button(element("cmdImport", 4 + column), "0");
        grid->addWidget(clear, 17, 1 + column);
        whileMonthly.append(clear->objectName());
        connect(clear, &QPushButton::clicked, this, [this, column] {
            clearColumn(column / 2, column % 2 ? &MonthlyLoads::peakLoads : &MonthlyLoads::totalLoads);
        });
    }
    grid->setColumnStretch(5, 1);

    QPushButton *update = button("cmdImport(1)", GetResString(Text::Update)),
                *cancel = button("cmdImport(2)", GetResString(Text::Cancel));
    QToolButton *paste = iconButton("cmdImport(3)", "import", GetResString(Text::ImportData));
    QCheckBox *hourly = checkBox("cbxHourlyData", GetResString(Text::HourlyData));
    section->buttons({update, cancel, paste, hourly});
    connect(update, &QPushButton::clicked, this, &MonthlyPanel::update);
    connect(cancel, &QPushButton::clicked, this, &MonthlyPanel::cancel);
    connect(paste, &QToolButton::clicked, this, &MonthlyPanel::pasteMonthlyTable);
    fields.bindComputed({"cbxHourlyData"}, [this] { return m_model.document.includesHourlyData; }, [](bool) {});
    fields.enabled({"cbxHourlyData"}, [] { return false; });
    fields.enabled(whileMonthly, [this] { return !m_model.document.includesHourlyData; });
}

Zone *MonthlyPanel::zone() const
{
    return m_model.document.ZoneList.empty() ? nullptr : &m_model.document.ZoneList.front();
}

void MonthlyPanel::open()
{
    m_saved = *zone();
    showPeaks();
    m_fields.show();
    findControl(this, "lblTotal(0)")->setFocus();
}

void MonthlyPanel::monthsChanged()
{
    zone()->hourlyLoads.clear();
    zone()->hourlyLoadsFile.clear();
    showPeaks();
}

void MonthlyPanel::showPeaks()
{
    for (int side : {cooling, heating}) {
        const auto &peaks = zone()->peakLoads;
        int largest = 0;
        for (int month = 0; month < 12; ++month) {
            if (peaks[month][side] >= peaks[largest][side])
                largest = month;
        }
        for (int month = 0; month < 12; ++month)
            bold(findControl(this, cell("lblPeak", month, side)), month == largest && peaks[month][side] > 0);
    }
}

void MonthlyPanel::update()
{
    m_fields.settle();
    for (const int place : m_model.selected)
        updateFromMonthlyLoads(m_model.document.ZoneList[place]);
    emit changed();
    emit finished();
}

void MonthlyPanel::cancel()
{
    m_fields.settle();
    Zone &now = *zone();
    static_cast<MonthlyLoads &>(now) = m_saved;
    now.hours = m_saved.hours;
    now.hourlyLoads = m_saved.hourlyLoads;
    now.hourlyLoadsFile = m_saved.hourlyLoadsFile;
    emit finished();
}

void MonthlyPanel::clearColumn(int side, std::array<Sides<double>, 12> MonthlyLoads::*loads)
{
    for (Sides<double> &month : zone()->*loads)
        month[side] = 0;
    zone()->hours[side] = 0;
    monthsChanged();
    emit changed();
}

void MonthlyPanel::pasteMonthlyTable()
{
    if (!pasteMonths(*zone(), m_fields.units()))
        return;
    monthsChanged();
    emit changed();
}
