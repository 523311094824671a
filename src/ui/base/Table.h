#pragma once

#include <QTableWidget>

void showAsList(QTableView *table); // striped rows of one line, without a grid; one of them can be selected

// A list of rows as texts: words at the left, numbers at the right. It is read only; a selected row is edited in a
// form.
class Table : public QTableWidget
{
    Q_OBJECT

public:
    explicit Table(const QString &name, int wordColumns = 1); // the first columns hold words

    void setHeads(const QStringList &heads); // the unit in a second line
    void setRows(const QList<QStringList> &rows); // the selection stays
    int selectedRow() const;                 // -1 for none
    QSize minimumSizeHint() const override;  // numbers whole, words of some length

private:
    int m_wordColumns;
};
