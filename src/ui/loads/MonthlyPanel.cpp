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

// Returns the object name of the box for a month, or of the label for the year (month 12). The names differ only in
// their numbers: 0 to 12 are for cooling, 13 to 25 for heating.
static QString boxName(const char *array, int month, int side)
{
    return elementName(array, month + 13 * side);
}

MonthlyPanel::MonthlyPanel(LoadsModel &model, FieldSet &fields, QWidget *window)
    : Page("LOMonthlyLoadsFrame", 1), m_model(model), m_fields(fields),
      m_editable([&model] { return !model.document().includesHourlyData; })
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
    for (const int side : {cooling, heating})
        addSide(side);
    // These boxes are made after the months of both sides, so that Tab comes to them last.
    for (const int side : {cooling, heating}) {
        m_grid->addWidget(fields.bind(numberBox(elementName("txtHoursAtPeak", side), side),
                                      at([this] { return zone(); }, &Zone::hoursAtPeak, side), rules::hoursAtPeak),
                          HoursRow, 2 + 2 * side);
    }
    fields.allowPastingTables(m_columns, readPastedMonthsOrThrow);
    connect(&fields, &FieldSet::pasted, this, &MonthlyPanel::markPastedSidesAsGiven);
    fields.onShow([this] {
        if (m_model.document().openMonths)
            markLargestPeaks();
    });
    for (int column = 0; column < 4; ++column) {
        const auto loads = column % 2 ? &MonthlyLoads::peakLoads : &MonthlyLoads::totalLoads;
        // The names continue those of the buttons below the table, cmdImport(1) to cmdImport(3).
        QPushButton *clear = button(elementName("cmdImport", 4 + column), "0");
        clear->setProperty("zero", true); // with a darker background, it doesn't look like a number box
        m_grid->addWidget(fields.onClick(clear, [=, this] { clearColumn(column / 2, loads); }).enabledWhile(m_editable),
                          ClearRow, 1 + column, Qt::AlignRight);
    }

    // The hours at the peak can be updated even if the loads come from a file with hourly loads.
    const auto hoursAtPeakEdited = [this] {
        const std::optional<OpenMonths> &months = m_model.document().openMonths;
        return months && zone()->hoursAtPeak != months->before.hoursAtPeak;
    };
    rows.button("cmdImport(1)", Text::Update, [this] { setDesignLoadsFromMonths(); })
        .enabledWhile([this, hoursAtPeakEdited] { return m_editable() || hoursAtPeakEdited(); });
    rows.button("cmdImport(2)", Text::Cancel, [this] { cancelEditing(); });
    QToolButton *paste = iconButton("cmdImport(3)", "import", GetResString(Text::ImportData));
    rows.section()->addButton(
        fields.onClick(paste, [this] { pasteMonthsAndForgetHourlyLoads(); }).enabledWhile(m_editable));
    QCheckBox *hourly = checkBox("cbxHourlyData", GetResString(Text::HourlyData));
    rows.section()->addButton(fields.bind(hourly, [&model] { return &model.document().includesHourlyData; })
                                  .enabledWhile([] { return false; }));
}

// Adds the columns with a side's monthly totals and peaks, and the total of the year below them.
void MonthlyPanel::addSide(int side)
{
    const int totalColumn = 1 + 2 * side, peakColumn = totalColumn + 1;
    m_grid->addWidget(sideHeading({}, side, GetResString(textList::sides[side])), SideRow, totalColumn, 1, 2);
    addMonths(totalColumn, side, Text::Total, "lblTotal", &MonthlyLoads::totalLoads, fromZero(quantity::monthTotal));
    addMonths(peakColumn, side, Text::Peak, "lblPeak", &MonthlyLoads::peakLoads, fromZero(quantity::monthPeak));

    const auto yearTotal = [this, side](Units units) {
        return zone() ? quantity::monthTotal.text(summariseYear(*zone(), side).total(), units) : QString();
    };
    QLabel *year = label(boxName("lblTotal", 12, side));
    year->setContentsMargins(0, 0, 8, 0); // aligns the total with the numbers in the boxes above
    m_grid->addWidget(m_fields.output(year, yearTotal), YearRow, totalColumn, Qt::AlignRight);
}

// Adds a column with twelve boxes, for a side's monthly totals or peaks. `boxes` is the common part of their names.
void MonthlyPanel::addMonths(int column, int side, Text title, const char *boxes,
                             std::array<Sides<double>, 12> MonthlyLoads::*loads, const FieldRule &rule)
{
    m_grid->addWidget(label({}, GetResString(title)), TitleRow, column, Qt::AlignRight);
    m_grid->addWidget(m_fields.output(mutedLabel({}), bracketedUnitOf(*rule.quantity)), UnitRow, column,
                      Qt::AlignRight);
    const char *longestNumber = loads == &MonthlyLoads::totalLoads ? "00000000.0" : "00000.00";
    QList<QWidget *> added;
    for (int month = 0; month < 12; ++month) {
        const auto load = [=, this] { return zone() ? &(zone()->*loads)[month][side] : nullptr; };
        QLineEdit *box = numberBox(boxName(boxes, month, side), side, longestNumber);
        m_fields.bind(box, load, rule)
            .onEachChange([this, side] { markMonthsAsTyped(side); })
            .editableWhile(m_editable);
        const QString monthAndTitle = GetResString(textList::months[month]) + ' ' + GetResString(title);
        setSpokenName(*box, monthAndTitle);
        m_grid->addWidget(box, FirstMonthRow + month, column);
        added.append(box);
    }
    m_columns.append(added);
}

Zone *MonthlyPanel::zone() const
{
    return m_model.document().ZoneList.empty() ? nullptr : &m_model.document().ZoneList.front();
}

void MonthlyPanel::open()
{
    m_model.document().openMonths = {*zone()};
    m_fields.show();
    requireControl(this, "lblTotal(0)")->setFocus();
}

// Call this after months of a side were typed or cleared. Unlike those of a pasted table, they may be incomplete.
void MonthlyPanel::markMonthsAsTyped(int side)
{
    m_model.document().openMonths->givenSides[side] = false;
    forgetHourlyLoads();
}

void MonthlyPanel::forgetHourlyLoads()
{
    zone()->hourlyLoads.clear();
    zone()->hourlyLoadsFile.clear();
}

// Called after a table was pasted into these boxes. Each box has already marked its months as typed, like any entry.
// But a pasted table is regarded as complete: its empty months mean that the side has no load.
void MonthlyPanel::markPastedSidesAsGiven(const QList<QWidget *> &boxes)
{
    for (qsizetype column = 0; column < m_columns.size(); ++column) {
        if (std::ranges::any_of(m_columns[column], [&](QWidget *box) { return boxes.contains(box); }))
            m_model.document().openMonths->givenSides[column / 2] = true;
    }
}

void MonthlyPanel::markLargestPeaks()
{
    for (int side : {cooling, heating}) {
        const YearSummary year = summariseYear(*zone(), side);
        for (int month = 0; month < 12; ++month)
            bold(requireControl(this, boxName("lblPeak", month, side)), month == year.peakMonth && year.peakMax > 0);
    }
}

// Accepts the edited months: calculates the zone's design day and full-load hours from them.
void MonthlyPanel::setDesignLoadsFromMonths()
{
    const Zone beforeUpdate = *zone();
    const OpenMonths &months = *m_model.document().openMonths;
    QStringList messages;
    // With hourly loads, only the hours at the peak can have been edited, and these are stored already.
    if (m_editable())
        messages = setDesignLoads(*zone(), yearsFromMonths(*zone(), months.givenSides));
    for (const int side : {cooling, heating}) {
        // Months that the user has emptied are regarded as unknown. So the design day has kept its load, and the user
        // may have to set it to 0.
        const bool monthsWereEmptied = months.before.hasMonths(side) && !zone()->hasMonths(side);
        const bool designDayHasLoad = designPeaks(*zone())[side] > 0;
        if (monthsWereEmptied && designDayHasLoad)
            messages.append(
                GetResString(Text::MonthsWithoutLoad).arg(zone()->name, GetResString(textList::sides[side])));
    }
    if (*zone() != beforeUpdate)
        emit changed();
    emit finished(messages);
}

// Gives the zone back the loads that it had when the panel was opened, and ends the editing.
void MonthlyPanel::cancelEditing()
{
    LoadsDocument &document = m_model.document();
    const Zone &before = document.openMonths->before;
    Zone &now = *zone();
    const Zone edited = now;
    // The rest of the zone stays as it is. Its heat pump, for example, may have been rated anew meanwhile.
    now.setMonthlyLoads(before);
    now.hoursAtPeak = before.hoursAtPeak;
    now.hourlyLoads = before.hourlyLoads;
    now.hourlyLoadsFile = before.hourlyLoadsFile;
    // The user may have saved the edited months before pressing Cancel. Then the restored months differ from the file.
    if (now != edited && document.hasZoneFile())
        document.modified = m_model.differsFromItsFile();
    emit finished({});
}

void MonthlyPanel::clearColumn(int side, std::array<Sides<double>, 12> MonthlyLoads::*loads)
{
    for (Sides<double> &month : zone()->*loads)
        month[side] = 0;
    markMonthsAsTyped(side);
    emit changed();
}

void MonthlyPanel::pasteMonthsAndForgetHourlyLoads()
{
    constexpr int sideOfTwoColumns = cooling; // the panel shows both sides, and cooling comes first
    if (!pasteMonthsOrThrow(*zone(), m_model.document().openMonths->givenSides, m_fields.units(), sideOfTwoColumns))
        return;
    forgetHourlyLoads();
    emit changed();
}
