#pragma once

#include <QStringList>
#include <array>
#include <vector>

// The loads of a year, read from a table that a spreadsheet exported. The table has a row for each of the 12 months or
// 8760 hours.
//
// The headings show which columns to use. They must name cooling and heating, and for months also total and peak. Other
// columns are ignored. If the headings don't name the loads, the table may have no other numbers than the loads, and
// its columns must have the order of `rows`. A table that could be misread is refused.
struct LoadsTable {
    // The row of an hour has two values in kBtu/h: cooling and heating. The row of a month has four values: total
    // (kBtu) and peak (kBtu/h) of cooling, then total and peak of heating.
    std::vector<std::array<double, 4>> rows;
    bool namesUnit = false; // whether the table names a unit; if not, its loads were read in English units
    // Texts about columns that may not be the right ones, so that the user can check them, such as "Cooling: Solar heat
    // gain (kW)". If a column has no heading, its text is "Line 1, column 1: Cooling".
    QStringList columnDoubts;

    bool isMonthly() const { return rows.size() == 12; }
};

// Reads a table of loads from a file. If the table is refused, the error's message names the line and what is expected
// there.
//
// Earlier versions accepted tables whose headings name neither cooling nor heating. Saved projects with such a table
// must still open, so pass true as `asLenientAsEarlierVersions` for a file that a saved project names.
LoadsTable readLoadsTable(const QString &path, bool asLenientAsEarlierVersions = false);
