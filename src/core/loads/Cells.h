#pragma once

#include "core/base/Numbers.h"

#include <QStringList>
#include <functional>
#include <vector>

// Splits tables of loads into cells. The tables come from spreadsheets, whose separators and decimal marks differ from
// country to country.

using Cells = QList<QStringView>;

// Returns the cells of a line. Double quotes around a cell are removed. Separators between these quotes belong to the
// cell, and doubled quotes stay doubled.
Cells cellsOf(QStringView line, QChar separator = ',');

// Returns the rows of the table. A row has several lines if a cell in quotes has line breaks, as headings often do.
// These lines are joined with blanks.
QStringList joinRows(const QStringList &lines, QChar separator);

// Returns the separator between the cells: a semicolon, tab or comma, whichever gives the most cells with numbers.
QChar detectSeparator(const QStringList &lines);

// Throws an error that refuses the table. The message begins with the line and column of the fault, counted from 1.
// Pass 0 to leave them out.
[[noreturn]] void refuseTable(const QString &why, qsizetype line = 0, qsizetype column = 0);

// A cell with a load, and its place in the table for messages.
struct LoadCell {
    QStringView number;
    qsizetype line, column;
};

// Returns the decimal mark with which all loads of a table are numbers.
//
// Often both marks are possible: "18,600" may be 18.6 or 18600. Then `usual` chooses the mark for this number. The
// table is refused if `usual` returns nothing. It is also refused if a number such as "20,888" would become 20.888
// beside a plain 950, because both may be thousands. But if a plain 1500 occurs, too, the table doesn't separate
// thousands, so 20.888 is right.
using UsualMark = std::function<std::optional<DecimalMark>(QStringView number)>;
DecimalMark decimalMarkOf(const std::vector<LoadCell> &loads, const UsualMark &usual);

// The largest number of rows in a table of months. Sums and extremes may follow the twelve months.
inline constexpr qsizetype maxRowsOfMonthlyTable = 20;
