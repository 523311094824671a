#pragma once

#include "core/base/PropertyRow.h"

#include <QWidget>
#include <optional>
#include <vector>

class QLabel;
class QTreeWidget;
class QTreeWidgetItem;

// Named values in categories that fold, and below them the explanation of the current one. A click, Enter, F2 or
// typing edits a value; then Tab and Enter go on to the next one. A refusal is shown as a message; a row that was
// edited is bold.
class PropertyGrid : public QWidget
{
    Q_OBJECT

public:
    explicit PropertyGrid(const QString &name);
    ~PropertyGrid() override;

    // A category stays open and a row stays current if its name comes again; a new category is closed.
    void showRows(std::vector<PropertyRow> rows);
    void clearMarks();
    void settle(); // takes in what is being typed

signals:
    void edited(); // a row took a new value; the grid shows it with the next rows

private:
    class Editors;
    class Tree;

    struct Entry {
        int place;
        PropertyRow row; // as it stood when its editor opened
        QString text;
        int choice;
    };

    void rebuild();
    void showRow(size_t place);
    void explain(const QTreeWidgetItem *item);
    bool takeEntry(); // false: it was refused

    Tree *m_tree;
    QLabel *m_title, *m_description;
    std::vector<PropertyRow> m_rows;
    std::vector<QTreeWidgetItem *> m_items; // of the rows
    std::optional<Entry> m_entry;           // made in an editor that is closing
};
