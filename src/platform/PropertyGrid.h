#pragma once

#include "core/base/PropertyRow.h"

#include <QWidget>
#include <optional>
#include <vector>

class QLabel;
class QTreeWidget;
class QTreeWidgetItem;

// A table of names and values, in categories that the user can open and close. An explanation of the selected value is
// shown below the table. A click, Enter, F2 or typing begins to edit a value. Tab and Enter then continue with the next
// value. If a value is refused, a message says why. Values that the user has changed are bold.
class PropertyGrid : public QWidget
{
    Q_OBJECT

public:
    explicit PropertyGrid(const QString &name);
    ~PropertyGrid() override;

    // Replaces the rows. Categories that are open stay open, and the selected row stays selected, if the new rows have
    // the same names. New categories are closed.
    void showRows(std::vector<PropertyRow> rows);

    // Shows all values as unchanged: they are no longer bold.
    void clearChangeMarks();

    // Closes an open editor and applies the value that the user has typed there.
    void settle();

signals:
    // Emitted after a row has accepted a new value. The grid itself doesn't show the new value until showRows() is
    // called.
    void edited();

private:
    class Editors;
    class Tree;

    // A value that the user has typed or chosen.
    struct Entry {
        int place;
        PropertyRow row; // the row as it was when the user began to edit it
        QString text;
        int choice;
    };

    void remakeItems();
    void updateRowItem(size_t place);
    void showExplanation(const QTreeWidgetItem *item);

    // Passes m_entry to its row, if there is an entry. If the row refuses the value, shows the reason and returns
    // false.
    bool applyEntryOrShowRefusal();

    Tree *m_tree;
    QLabel *m_title, *m_description;
    std::vector<PropertyRow> m_rows;
    std::vector<QTreeWidgetItem *> m_items; // one item for each row
    // The value that the user has entered in an editor, until applyEntryOrShowRefusal() passes it to its row.
    std::optional<Entry> m_entry;
};
