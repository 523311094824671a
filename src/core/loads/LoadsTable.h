#pragma once

#include <QString>
#include <array>
#include <vector>

// The loads of a year as a spreadsheet exports them: a row for each of 12 months or 8760 hours.
//
// Headings that name the sides, and for months total and peak, choose the columns; other columns are passed over.
// Without them a line holds the numbers of a row and no others. What could be read in two ways is refused.
struct LoadsTable {
    // An hour: cooling, heating. A month: cooling total, cooling peak, heating total, heating peak. kBtu and kBtu/h.
    std::vector<std::array<double, 4>> rows;
    bool namesUnit = false;    // else its numbers were taken as English
    bool sidesAssumed = false; // its headings name none, so the columns were taken in the order of a row

    bool monthly() const { return rows.size() == 12; }
};

LoadsTable readLoadsTable(const QString &path); // throws with the line at fault and what is expected of it
