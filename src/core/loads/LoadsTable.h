#pragma once

#include <QStringList>
#include <array>
#include <vector>

// The loads of a year from a table that a spreadsheet exported. It has a row for each of the 12 months or 8760 hours.
//
// The headings show which columns to use. They must name cooling and heating, and for months also total and peak. Other
// columns are ignored. Without such headings, the table must have only the columns of loads, in the order of `rows`. A
// table that could be misread is refused.
struct LoadsTable {
    // For an hour: cooling and heating, in kBtu/h. For a month: total and peak of cooling, then total and peak of
    // heating, in kBtu and kBtu/h.
    std::vector<std::array<double, 4>> rows;
    bool namesUnit = false; // if not, the loads were read in English units
    // Names the columns that may not be the right ones, so that the user can check them: "Cooling: Solar heat gain
    // (kW)". Without headings, all columns are named: "Line 1, column 1: Cooling".
    QStringList doubtfulColumns;

    bool isMonthly() const { return rows.size() == 12; }
};

// Reads such a table. If the table is refused, the error's message names the line and what is expected there.
//
// Pass `forSavedProject` for a file that was already imported into a saved project. Earlier versions accepted columns
// in the usual order even if their headings named neither cooling nor heating. Such files can still be read then.
LoadsTable readLoadsTable(const QString &path, bool forSavedProject = false);
