#pragma once

#include "core/base/PropertyRow.h"

#include <QWidget>
#include <optional>
#include <vector>

class QLabel;
class QTreeWidget;
class QTreeWidgetItem;

// A table of named values, in categories that the user can open and close. The current value is explained below the
// table. A click, Enter, F2 or typing begins to edit a value. Tab and Enter then continue with the next value. If a
// value is refused, a message says why. Values that the user has changed are bold.
class PropertyGrid : public QWidget
{
    Q_OBJECT

public:
    explicit PropertyGrid(const QString &name);
    ~PropertyGrid() override;

    // Replaces the rows. Open categories stay open, and the current row stays current, if the new rows contain their
    // names. New categories are closed.
    void showRows(std::vector<PropertyRow> rows);

    void clearChangeMarks(); // shows all rows as unchanged, not bold
    void settle(); // ends editing and applies the typed value

signals:
    // Emitted after a row has accepted a new value. The grid shows the new value when showRows() is called again.
    void edited();

private:
    class Editors;
    class Tree;

    // A value that the user has typed or chosen.
    struct Entry {
        int place;
        PropertyRow row; // the row as it was when its editor opened
        QString text;
        int choice;
    };

    void rebuild();
    void showRow(size_t place);
    void showExplanation(const QTreeWidgetItem *item);
    bool applyEntry(); // applies m_entry; returns false if the row refused the value

    Tree *m_tree;
    QLabel *m_title, *m_description;
    std::vector<PropertyRow> m_rows;
    std::vector<QTreeWidgetItem *> m_items; // one item for each row
    std::optional<Entry> m_entry;           // from an editor that is closing, until applyEntry() applies it
};
