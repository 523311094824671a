#pragma once

#include "core/base/TextTable.h"

#include <QIcon>
#include <QTableView>
#include <functional>
#include <optional>

// A long or wide table for reading. It can scroll sideways. A click on the head of a column sorts the rows by this
// column, and each further click reverses the order. Row numbers always refer to the table as it was passed to
// setTable.
class ReviewTable : public QTableView
{
    Q_OBJECT

public:
    static constexpr int noRow = -1;

    explicit ReviewTable(const QString &name);

    // Shows a table. textColumns: how many columns at the left contain words; the others contain numbers. If the user
    // has sorted the rows before, the new rows are sorted, too: by `sortColumn` if it is given, otherwise by the same
    // column as before. If the rows weren't sorted, `sortColumn` is ignored.
    void setTable(const TextTable &table, int textColumns, std::optional<int> sortColumn = {});
    void setRowIcons(std::function<QIcon(int row)> icon);
    void sortBy(int column, Qt::SortOrder order);
    TextTable shown() const; // returns the table with its rows in the order shown
    int textColumns() const;
    void markRow(int row);

signals:
    void rowChosen(int row); // the user selected this row

protected:
    void selectionChanged(const QItemSelection &selected, const QItemSelection &deselected) override;

private:
    class Rows;
    int markedRow() const;
    void fitColumns();

    Rows *m_rows;
    bool m_marking = false;
};
