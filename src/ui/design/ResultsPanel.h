#pragma once

#include "core/design/ResultRow.h"

#include <QHash>
#include <QObject>

class QBoxLayout;
class QLabel;
class ResultRows;
class Section;

// Shows result rows for cooling and heating side by side: all on the Results tab, the main ones in the strip above.
class ResultsPanel : public QObject
{
    Q_OBJECT

public:
    ResultsPanel(Section *table, QBoxLayout *strip);
    void show(const std::vector<ResultRow> &rows, const Sides<bool> &counts); // a side that doesn't is grey

private:
    struct Labels {
        QLabel *caption;
        Sides<QLabel *> value;
    };
    void build(const std::vector<ResultRow> &rows);
    void fill(const Labels &labels, const ResultRow &row, const Sides<bool> &counts, double size);

    Section *m_table;
    QBoxLayout *m_strip;
    QHash<QString, Labels> m_rows, m_repeated; // by control
    QList<Sides<QLabel *>> m_heads;
};
