#pragma once

#include "core/layout/BoreLayout.h"
#include "ui/base/Rows.h"

// The longest coordinate that fits into a box. Site plans can have coordinates of this length.
inline constexpr const char *longestCoordinate = "-0000000.00";

// The inputs for building a whole field at once, such as a rectangular grid or a circle.
class BuildPane : public Section
{
    Q_OBJECT

public:
    BuildPane(FieldSet &fields, const std::function<void()> &build); // the button Build/Add calls `build`

    LayoutOptions options;

private:
    struct Place {
        int row, column;
        bool operator==(const Place &) const = default;
    };
    static constexpr Place notInCircle{-1, -1}; // for controls that only a grid needs
    // A control and its two places in the table of inputs: one for grids, and one for a circle, which has fewer inputs.
    struct Cell {
        QWidget *control;
        Place inGrid, inCircle;
    };

    void addValues(FieldSet &fields);
    void add(Row control, Place inGrid, Place inCircle);
    Wording gridOrCircle(const Wording &forGrid, const Wording &forCircle) const;
    void addSides(FieldSet &fields);
    void placeControls();

    QGridLayout *m_table;
    QList<Cell> m_cells;
};
