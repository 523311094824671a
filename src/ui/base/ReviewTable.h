#pragma once

#include "core/base/TextTable.h"

#include <QIcon>
#include <QTableView>
#include <functional>
#include <optional>

// A long or wide table to look through: it scrolls sideways, and a click on a head sorts it by that column, up and down
// in turn. Rows are known by their place in the table that was given, however they are sorted.
class ReviewTable : public QTableView
{
    Q_OBJECT

public:
    static constexpr int noRow = -1;

    explicit ReviewTable(const QString &name);

    // Sorted rows stay sorted, by sortColumn if one is named. The table that shows already changes nothing.
    void setTable(const TextTable &table, int wordColumns, std::optional<int> sortColumn = {});
    void setRowIcons(std::function<QIcon(int row)> icon);
    void sortBy(int column, Qt::SortOrder order);
    TextTable shown() const; // the rows in their present order
    int wordColumns() const;
    void markRow(int row);

signals:
    void rowChosen(int row); // by the user

protected:
    void selectionChanged(const QItemSelection &selected, const QItemSelection &deselected) override;

private:
    class Rows;
    int markedRow() const;
    void fitColumns();

    Rows *m_rows;
    bool m_marking = false;
};
