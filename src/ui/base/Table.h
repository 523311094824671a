#pragma once

#include <QTableWidget>

// Makes a table look like a list: striped rows without a grid. The user can select one row.
void showAsList(QTableView *table);

// A read-only list with several columns. Words are aligned left, numbers right. To change a row, the user selects it
// and edits its values in separate boxes.
class Table : public QTableWidget
{
    Q_OBJECT

public:
    // textColumns: how many columns at the left contain words. The others contain numbers.
    explicit Table(const QString &name, int textColumns = 1);

    void setHeads(const QStringList &heads); // a head can have a second line for the unit
    void setRows(const QList<QStringList> &rows); // keeps the selection
    int selectedRow() const;                 // -1 if no row is selected
    QSize minimumSizeHint() const override;  // wide enough for all numbers, but not for long words

private:
    int m_textColumns;
};
