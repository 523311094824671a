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
    // governs: for cooling and for heating, whether this side determines the length of the field. If not, its values
    // are grey.
    void show(const std::vector<ResultRow> &rows, const Sides<bool> &governs);

private:
    struct Labels {
        QLabel *caption;
        Sides<QLabel *> value;
    };
    void build(const std::vector<ResultRow> &rows);
    void fill(const Labels &labels, const ResultRow &row, const Sides<bool> &governs, double size);

    Section *m_table;
    QBoxLayout *m_strip;
    QHash<QString, Labels> m_rows, m_repeated; // the labels on the tab and in the strip, by ResultRow::control
    QList<Sides<QLabel *>> m_heads;
};
