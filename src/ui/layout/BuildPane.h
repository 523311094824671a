#pragma once

#include "core/layout/BoreLayout.h"
#include "ui/base/Rows.h"

inline constexpr const char *longestCoordinate = "-0000000.00"; // of site plans, in metres or feet

// The options of the fields that the grid builder builds in one step.
class BuildPane : public Section
{
    Q_OBJECT

public:
    BuildPane(FieldSet &fields, const std::function<void()> &build); // what Build/Add does

    LayoutOptions options;

private:
    // Row and column in the table of a grid, and among a circle's three values one below the other.
    struct Cell {
        QWidget *control;
        QPoint inGrid, inCircle; // x is the column
    };

    void addValues(FieldSet &fields);
    void addSides(FieldSet &fields);
    void arrange();

    QGridLayout *m_table;
    QList<Cell> m_cells;
};
