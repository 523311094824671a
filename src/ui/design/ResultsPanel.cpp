#include "ResultsPanel.h"

#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QBoxLayout>

using modResource::GetResString;

ResultsPanel::ResultsPanel(Section *table, QBoxLayout *strip) : QObject(table), m_table(table), m_strip(strip) {}

void ResultsPanel::build(const std::vector<ResultRow> &rows)
{
    int head = 0;
    const auto heads = [&](ResultRows *table, QLabel *title) {
        const Sides<QLabel *> made{
            sideHeading(elementName("CATopLabel", head), cooling, GetResString(Text::CoolingHead)),
            sideHeading(elementName("CATopLabel", head + 1), heating, GetResString(Text::HeatingHead))};
        head += 2;
        table->heads(made[cooling], made[heating], title);
        m_heads.append(made);
    };

    auto *table = new ResultRows;
    heads(table, nullptr);
    for (const ResultRow &row : rows) {
        if (row.startsGroup)
            table->gap();
        const Labels labels{label(elementName(row.control, 2)),
                            {label(elementName(row.control, 0)), label(elementName(row.control, 1))}};
        table->row(labels.caption, labels.value[cooling], labels.value[heating]);
        m_rows[row.control] = labels;
    }
    m_table->wide(table);

    for (const auto &[group, title] :
         {std::pair(ResultRow::Temperatures, Text::Temperatures), std::pair(ResultRow::Lengths, Text::Lengths)}) {
        auto *repeated = new ResultRows;
        QLabel *name = label({}, GetResString(title));
        bold(name);
        heads(repeated, name);
        for (const ResultRow &row : rows) {
            if (row.strip != group)
                continue;
            const int index = row.stripCaption();
            const Labels labels{
                label(elementName(row.control, index)),
                {label(elementName(row.control, index + 1)), label(elementName(row.control, index + 2))}};
            repeated->row(labels.caption, labels.value[cooling], labels.value[heating]);
            m_repeated[row.control] = labels;
        }
        if (m_strip->count() > 0)
            // This space between the two tables gets narrower if their captions need the room.
            m_strip->addSpacerItem(new QSpacerItem(28, 0, QSizePolicy::Preferred));
        // The table is at most as wide as a column of a page. Otherwise the numbers would be far from their captions in
        // a wide window.
        auto *column = new PageColumn(repeated->fontMetrics().averageCharWidth() * 130 / 2);
        column->add(repeated);
        m_strip->addWidget(column, 1, Qt::AlignTop);
    }
    m_strip->addStretch();
}

void ResultsPanel::fill(const Labels &labels, const ResultRow &row, const Sides<bool> &governs, double size)
{
    setCaption(labels.caption, row.caption);
    labels.caption->setVisible(row.shown);
    labels.caption->setEnabled(row.enabled);
    for (const int side : {cooling, heating}) {
        QLabel *value = labels.value[side];
        const bool out = row.tone[side] == ResultRow::OutOfRange;
        setCaption(value, row.value[side]);
        value->setVisible(row.shown);
        value->setEnabled(row.enabled);
        const bool heavy = row.emphasis != ResultRow::Plain && governs[side];
        bold(value, heavy || out, heavy ? size : 1);
        colour(value, !row.enabled                          ? colours::disabled
                      : out                                 ? colours::outOfRange
                      : row.tone[side] == ResultRow::Monthly ? colours::monthly
                      : row.tone[side] == ResultRow::Hourly  ? colours::hourly
                      : !governs[side]                        ? colours::notGoverning
                      : row.tone[side] == ResultRow::Unconverged ? colours::unconverged
                      : row.emphasis == ResultRow::SideColour  ? colours::side[side]
                                                             : colours::text);
    }
}

void ResultsPanel::show(const std::vector<ResultRow> &rows, const Sides<bool> &governs)
{
    if (m_rows.isEmpty())
        build(rows);
    for (const Sides<QLabel *> &pair : m_heads) {
        for (const int side : {cooling, heating})
            colour(pair[side], governs[side] ? colours::side[side] : colours::notGoverning);
    }
    for (const ResultRow &row : rows) {
        fill(m_rows[row.control], row, governs, 1);
        if (row.strip != ResultRow::NotRepeated)
            fill(m_repeated[row.control], row, governs, row.strip == ResultRow::Lengths ? 1.3 : 1);
    }
    // The strip has two tables side by side. Their rows get the same height, so that the texts are on the same lines.
    int highest = 0;
    for (const Labels &labels : m_repeated) {
        for (const QLabel *value : labels.value)
            highest = std::max(highest, value->sizeHint().height());
    }
    for (const Labels &labels : m_repeated)
        labels.caption->setMinimumHeight(highest);
}
