#pragma once

#include <QStringList>
#include <array>
#include <vector>

// The loads of a year as a spreadsheet exports them: a row for each of 12 months or 8760 hours.
//
// Headings that name the sides, and for months total and peak, choose the columns; other columns are passed over.
// Without them a line holds the numbers of a row and no others. What could be read in two ways is refused.
struct LoadsTable {
    // An hour: cooling, heating. A month: cooling total, cooling peak, heating total, heating peak. kBtu and kBtu/h.
    std::vector<std::array<double, 4>> rows;
    bool namesUnit = false; // else its numbers were taken as English
    // The columns whose headings leave a doubt, as in "Cooling: Solar heat gain (kW)". In a file without headings all
    // columns are doubtful, as in "Line 1, column 1: Cooling".
    QStringList taken;

    bool monthly() const { return rows.size() == 12; }
};

// Throws with the line at fault and what is expected of it. Saved projects name files that were imported before: there
// a column may still stand for a side by its place alone, whatever its heading.
LoadsTable readLoadsTable(const QString &path, bool savedBefore = false);
