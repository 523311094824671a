#pragma once

#include "core/design/ResultRow.h"

#include <QHash>
#include <QObject>

class QBoxLayout;
class QLabel;
class ResultRows;
class Section;

// Shows the results for cooling and heating side by side. The Results tab has all rows, and the strip above the tabs
// repeats the main ones.
class ResultsPanel : public QObject
{
    Q_OBJECT

public:
    ResultsPanel(Section *table, QBoxLayout *strip);
    // Shows the present results in the table on the Results tab, and the main ones also in the strip above the tabs.
    // Pass the same rows each time, because only the first call creates their labels. governs: whether cooling and
    // heating determine the length of the field. The values of a side that doesn't are grey.
    void buildOnceAndShow(const std::vector<ResultRow> &rows, const Sides<bool> &governs);

private:
    struct Labels {
        QLabel *caption;
        Sides<QLabel *> value;
    };
    void buildTable(const std::vector<ResultRow> &rows);
    void buildStrip(const std::vector<ResultRow> &rows);
    void addHeads(ResultRows *table, QLabel *title);
    static void fill(const Labels &labels, const ResultRow &row, const Sides<bool> &governs, double scaleOfBold);

    Section *m_table;
    QBoxLayout *m_strip;
    // The labels of each row on the Results tab, and their copies in the strip above the tabs. The key is the row's
    // ResultRow::control.
    QHash<QString, Labels> m_tableLabels, m_stripLabels;
    QList<Sides<QLabel *>> m_heads; // the headings for cooling and heating of all three tables
};
