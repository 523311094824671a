#pragma once

#include "core/base/TextTable.h"

#include <QIcon>
#include <QTableView>
#include <functional>
#include <optional>

// A long or wide table for reading. It can scroll sideways. A click on the head of a column sorts the rows by this
// column, and each further click reverses the order. Row numbers always refer to the table as it was passed to
// setTable. Typed letters select a row only while the current column contains words.
class ReviewTable : public QTableView
{
    Q_OBJECT

public:
    static constexpr int noRow = -1;

    explicit ReviewTable(const QString &name);

    struct Columns {
        int textColumns; // how many columns at the left contain words; the others contain numbers
        // If the user has sorted the rows before, the new rows are sorted by this column, or by the same one as before.
        std::optional<int> sortColumn = {};
    };
    void setTable(const TextTable &table, const Columns &columns);
    void setRowIcons(std::function<QIcon(int row)> icon);
    void sortBy(int column, Qt::SortOrder order);
    TextTable shown() const; // returns the table with its rows in the order shown
    int textColumns() const;
    void selectUnsortedRow(int unsortedRow); // `unsortedRow`: its number in the table of setTable()
    void keyboardSearch(const QString &typed) override;

signals:
    void rowChosen(int row); // the user selected this row

protected:
    void selectionChanged(const QItemSelection &selected, const QItemSelection &deselected) override;

private:
    class Rows;
    int selectedUnsortedRow() const;
    void fitColumns();

    Rows *m_rows;
    bool m_marking = false;
};
