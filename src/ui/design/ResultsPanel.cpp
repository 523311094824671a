#include "ResultsPanel.h"

#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QBoxLayout>

using modResource::GetResString;

ResultsPanel::ResultsPanel(Section *table, QBoxLayout *strip) : QObject(table), m_table(table), m_strip(strip) {}

void ResultsPanel::addHeads(ResultRows *table, QLabel *title)
{
    const int number = 2 * int(m_heads.size()); // the headings are numbered through all tables
    const Sides<QLabel *> made{
        sideHeading(elementName("CATopLabel", number), cooling, GetResString(Text::CoolingHead)),
        sideHeading(elementName("CATopLabel", number + 1), heating, GetResString(Text::HeatingHead))};
    table->addHeads(made[cooling], made[heating], title);
    m_heads.append(made);
}

// Builds the table on the Results tab.
void ResultsPanel::buildTable(const std::vector<ResultRow> &rows)
{
    auto *table = new ResultRows;
    addHeads(table, nullptr);
    for (const ResultRow &row : rows) {
        if (row.startsGroup)
            table->gap();
        const Labels labels{label(elementName(row.control, 2)),
                            {label(elementName(row.control, 0)), label(elementName(row.control, 1))}};
        table->addRow(labels.caption, labels.value[cooling], labels.value[heating]);
        m_tableLabels[row.control] = labels;
    }
    m_table->wide(table);
}

// Builds the strip above the tabs. It has two small tables, which repeat the temperatures and the lengths of the
// results. Their labels are empty at first, see buildOnceAndShow.
void ResultsPanel::buildStrip(const std::vector<ResultRow> &rows)
{
    for (const auto &[group, title] :
         {std::pair(ResultRow::Temperatures, Text::Temperatures), std::pair(ResultRow::Lengths, Text::Lengths)}) {
        auto *repeated = new ResultRows;
        QLabel *name = label({}, GetResString(title));
        bold(name);
        addHeads(repeated, name);
        for (const ResultRow &row : rows) {
            if (row.strip != group)
                continue;
            // The names of the labels have consecutive numbers.
            const int ofCaption = row.stripCaption(), ofCooling = ofCaption + 1, ofHeating = ofCaption + 2;
            const Labels labels{
                label(elementName(row.control, ofCaption)),
                {label(elementName(row.control, ofCooling)), label(elementName(row.control, ofHeating))}};
            repeated->addRow(labels.caption, labels.value[cooling], labels.value[heating]);
            m_stripLabels[row.control] = labels;
        }
        if (m_strip->count() > 0)
            // This space between the two tables gets narrower if their captions need the room.
            m_strip->addSpacerItem(new QSpacerItem(28, 0, QSizePolicy::Preferred));
        // The table is at most as wide as a column of a page. Otherwise the numbers would be far from their captions in
        // a wide window.
        constexpr int charactersOfPage = 130, columnsOfPage = 2;
        auto *column = new PageColumn(repeated->fontMetrics().averageCharWidth() * charactersOfPage / columnsOfPage);
        column->add(repeated);
        m_strip->addWidget(column, 1, Qt::AlignTop);
    }
    m_strip->addStretch();
}

// Returns the colour of a value. If several reasons apply, the first one decides.
static QColor colourOfValue(const ResultRow &row, int side, bool governs)
{
    if (!row.enabled)
        return colours::disabled;
    switch (row.tone[side]) {
    case ResultRow::OutOfRange: return colours::outOfRange;
    case ResultRow::Monthly: return colours::monthly;
    case ResultRow::Hourly: return colours::hourly;
    case ResultRow::Unconverged: return governs ? colours::unconverged : colours::notGoverning;
    case ResultRow::Normal: break;
    }
    if (!governs)
        return colours::notGoverning;
    return row.emphasis == ResultRow::SideColour ? colours::side[side] : colours::text;
}

// Shows a row of results in its labels. scaleOfBold: the size of emphasized values, compared with the others.
void ResultsPanel::fill(const Labels &labels, const ResultRow &row, const Sides<bool> &governs, double scaleOfBold)
{
    setCaption(labels.caption, row.caption);
    labels.caption->setVisible(row.shown);
    labels.caption->setEnabled(row.enabled);
    for (const int side : {cooling, heating}) {
        QLabel *value = labels.value[side];
        setCaption(value, row.value[side]);
        value->setVisible(row.shown);
        value->setEnabled(row.enabled);
        const bool isOutOfRange = row.tone[side] == ResultRow::OutOfRange;
        const bool isEmphasized = row.emphasis != ResultRow::Plain && governs[side];
        bold(value, isEmphasized || isOutOfRange, isEmphasized ? scaleOfBold : 1);
        colour(value, colourOfValue(row, side, governs[side]));
    }
}

void ResultsPanel::buildOnceAndShow(const std::vector<ResultRow> &rows, const Sides<bool> &governs)
{
    if (m_tableLabels.isEmpty()) {
        buildTable(rows);
        buildStrip(rows);
    }
    for (const Sides<QLabel *> &pair : m_heads) {
        for (const int side : {cooling, heating})
            colour(pair[side], governs[side] ? colours::side[side] : colours::notGoverning);
    }
    constexpr double sameSize = 1, larger = 1.3;
    for (const ResultRow &row : rows) {
        fill(m_tableLabels[row.control], row, governs, sameSize);
        if (row.strip != ResultRow::NotRepeated)
            fill(m_stripLabels[row.control], row, governs, row.strip == ResultRow::Lengths ? larger : sameSize);
    }
    // The strip has two tables side by side. Their rows get the same height, so that the texts are on the same lines.
    int highest = 0;
    for (const Labels &labels : m_stripLabels) {
        for (const QLabel *value : labels.value)
            highest = std::max(highest, value->sizeHint().height());
    }
    for (const Labels &labels : m_stripLabels)
        labels.caption->setMinimumHeight(highest);
}
