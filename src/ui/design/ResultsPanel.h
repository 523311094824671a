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
    // The labels of each row on the Results tab, and their copies in the strip above the tabs. The key is the row's
    // ResultRow::control.
    QHash<QString, Labels> m_rows, m_repeated;
    QList<Sides<QLabel *>> m_heads;
};
