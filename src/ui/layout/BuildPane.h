#pragma once

#include "core/layout/BoreLayout.h"
#include "ui/base/Rows.h"

inline constexpr const char *longestCoordinate = "-0000000.00"; // long enough for the coordinates of site plans

// The inputs for building a whole field at once, such as a rectangular grid or a circle.
class BuildPane : public Section
{
    Q_OBJECT

public:
    BuildPane(FieldSet &fields, const std::function<void()> &build); // `build` is called by the button Build/Add

    LayoutOptions options;

private:
    // A control and its place in the table of inputs. A circle has fewer inputs than a grid, so they are arranged
    // differently.
    struct Cell {
        QWidget *control;
        QPoint inGrid, inCircle; // x is the column, y the row
    };

    void addValues(FieldSet &fields);
    void addSides(FieldSet &fields);
    void placeControls();

    QGridLayout *m_table;
    QList<Cell> m_cells;
};
