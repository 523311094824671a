#include "ResultsPanel.h"

#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QBoxLayout>

using modResource::GetResString;

ResultsPanel::ResultsPanel(Section *table, QBoxLayout *strip, const QString &totalLength, const QString &singleLength)
    : QObject(table), m_table(table), m_strip(strip), m_totalLength(totalLength), m_singleLength(singleLength)
{
}

static QLabel *indexed(const QString &control, int index)
{
    return label(QString("%1(%2)").arg(control).arg(index));
}

void ResultsPanel::addHeads(ResultRows *table, QLabel *title)
{
    Sides<QLabel *> heads;
    for (const int side : {0, 1})
        heads[side] = sideHead(QString("CATopLabel(%1)").arg(2 * m_heads.size() + side), side, GetResString(2102 + side));
    table->heads(heads[0], heads[1], title);
    m_heads.append(heads);
}

ResultsPanel::Labels ResultsPanel::addRow(ResultRows *table, const ShownResult &row, int caption, int firstValue)
{
    const Labels labels{indexed(row.control, caption), {indexed(row.control, firstValue), indexed(row.control, firstValue + 1)}};
    table->row(labels.caption, labels.value[0], labels.value[1]);
    return labels;
}

void ResultsPanel::build(const std::vector<ShownResult> &rows)
{
    qDeleteAll(m_tables);
    m_tables.clear();
    m_rows.clear();
    m_repeated.clear();
    m_heads.clear();

    auto *table = new ResultRows;
    addHeads(table, nullptr);
    for (const ShownResult &row : rows) {
        if (row.startsGroup)
            table->gap();
        m_rows[row.control] = addRow(table, row, 2, 0);
    }
    m_table->wide(table);
    m_tables.append(table);

    for (const bool lengths : {false, true}) {
        auto *repeated = new ResultRows;
        QLabel *title = label({}, GetResString(lengths ? 9027 : 9026));
        bold(title);
        addHeads(repeated, title);
        for (const ShownResult &row : rows) {
            if (row.summary != 0 && lengths == (row.control == m_totalLength || row.control == m_singleLength))
                m_repeated[row.control] = addRow(repeated, row, row.summary, row.summary + 1);
        }
        m_strip->addWidget(repeated, 1, Qt::AlignTop);
        m_tables.append(repeated);
    }
}

void ResultsPanel::fill(const Labels &labels, const ShownResult &row, const Look &look, double size)
{
    setCaption(labels.caption, row.caption);
    labels.caption->setEnabled(row.applies);
    const bool single = row.control == m_singleLength, isLength = single || row.control == m_totalLength;
    for (const int side : {0, 1}) {
        QLabel *value = labels.value[side];
        const bool governs = look.governingSide < 0 || side == look.governingSide;
        const bool outOfRange = row.control == "CAUnitInletLabel" && look.outOfRange[side];
        setCaption(value, row.text[side]);
        value->setEnabled(row.applies);
        bold(value, outOfRange || (isLength && governs), isLength && governs ? size : 1);
        colour(value, outOfRange                              ? colours::outOfRange
                      : row.simulated                         ? look.simulated
                      : !governs                              ? colours::losing
                      : single                                ? colours::side[side]
                                                              : colours::text);
    }
}

void ResultsPanel::show(const std::vector<ShownResult> &rows, const Look &look)
{
    QStringList controls;
    for (const ShownResult &row : rows)
        controls.append(row.control);
    if (controls != std::exchange(m_controls, controls)) // a simulation has a row more
        build(rows);
    for (const Sides<QLabel *> &heads : m_heads) {
        for (const int side : {0, 1})
            colour(heads[side], look.governingSide < 0 || side == look.governingSide ? colours::side[side] : colours::losing);
    }
    for (const ShownResult &row : rows) {
        fill(m_rows[row.control], row, look, 1);
        if (row.summary != 0)
            fill(m_repeated[row.control], row, look, 1.3);
    }
}
