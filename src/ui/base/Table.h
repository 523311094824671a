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
    explicit Table(const QString &name, int textColumns = 1); // the first columns contain words

    void setHeads(const QStringList &heads); // the unit may be in a second line
    void setRows(const QList<QStringList> &rows); // the selection stays
    int selectedRow() const;                 // -1 if no row is selected
    QSize minimumSizeHint() const override;  // numbers always fit, long words may be cut off

private:
    int m_wordColumns;
};
