#pragma once

#include "Report.h"
#include "ReportBand.h"

#include <memory>

namespace report {

class Typesetter;

// Something that stays on one page if it fits there, such as a short table together with the heading of its chapter.
struct Group {
    Band content;
    double gapAbove = 0;    // free space above the group, which is left out at the top of a page
    // If the group ends with column headings, and their rows follow as a part of their own: the height of the first
    // row. It must also fit on the page, so that the headings are never alone at its end.
    double firstRowHeightBelow = 0;

    // The column headings of the table that continues with this group. If the group begins a new page, they are
    // repeated above it. Null if the group doesn't continue a table.
    std::shared_ptr<const Band> heads;
};

// Rows of a table that are only made when their page is drawn. All of them have the same height.
struct RowsMadeWhenDrawn {
    int count;
    double rowHeight;
    std::function<Band(int)> row;      // makes the row with this number, from 0
    std::shared_ptr<const Band> heads; // the column headings, which each new page repeats
};

// A piece of a report. Pages can end between two parts.
using Part = std::variant<Group, RowsMadeWhenDrawn, PageBreak>;

// Divides a report into parts, from top to bottom. `pageHeight` is the height inside the margins of a page.
std::vector<Part> partsOf(const Report &report, const Typesetter &typesetter, double pageHeight);

}
