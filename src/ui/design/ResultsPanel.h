#pragma once

#include "core/design/ShownResult.h"

#include <QColor>
#include <QHash>
#include <QObject>

class QBoxLayout;
class QLabel;
class ResultRows;
class Section;

// Shows results for cooling and heating side by side: all on the Results tab, the main ones in the strip above.
class ResultsPanel : public QObject
{
    Q_OBJECT

public:
    // The rows of the lengths, of the whole field and of one bore or trench, stand out.
    ResultsPanel(Section *table, QBoxLayout *strip, const QString &totalLength, const QString &singleLength);

    struct Look {
        int governingSide = -1;    // the other side is grey; -1: both count
        Sides<bool> outOfRange{};  // of the entering temperatures
        QColor simulated;
    };
    void show(const std::vector<ShownResult> &rows, const Look &look);

private:
    struct Labels {
        QLabel *caption;
        Sides<QLabel *> value;
    };
    void build(const std::vector<ShownResult> &rows);
    Labels addRow(ResultRows *table, const ShownResult &row, int caption, int firstValue);
    void addHeads(ResultRows *table, QLabel *title);
    void fill(const Labels &labels, const ShownResult &row, const Look &look, double size);

    Section *m_table;
    QBoxLayout *m_strip;
    QString m_totalLength, m_singleLength;
    QStringList m_controls;
    QList<QWidget *> m_tables;
    QHash<QString, Labels> m_rows, m_repeated; // by control
    QList<Sides<QLabel *>> m_heads;
};
