#pragma once

#include "core/base/Numbers.h"

#include <QStringList>
#include <functional>
#include <vector>

// Functions that split tables of loads into cells. The tables come from spreadsheets, whose separators and decimal
// marks differ from country to country.

using Cells = QList<QStringView>;

// Returns the cells of a line. Quotes around a cell are removed, and separators between these quotes belong to the
// cell. Doubled quotes within the text stay doubled.
Cells cellsOf(QStringView line, QChar separator = ',');

// Returns the rows of a table that is given as the lines of its file. A cell in quotes may contain line breaks, as
// headings often do. Then the row takes up several lines, and these are joined with blanks.
QStringList joinSplitRows(const QStringList &lines, QChar separator);

// Returns the separator between the cells: a semicolon, tab or comma, whichever gives the most cells with numbers.
QChar detectSeparator(const QStringList &lines);

// Refuses a table by throwing an error with the message `why`. The line and column of the fault, counted from 1, come
// before this message. Pass 0 if they are unknown.
[[noreturn]] void throwBadTable(const QString &why, qsizetype line = 0, qsizetype column = 0);

// A cell with a load, and its place in the table for messages.
struct LoadCell {
    QStringView number;
    qsizetype line, column;
};

// A function that returns the usual decimal mark for a number such as "18,600", which may be 18.6 or 18600. Returns
// nothing if this isn't clear.
using UsualMark = std::function<std::optional<DecimalMark>(QStringView number)>;

// Returns the decimal mark of a table: point or comma. Throws if neither mark fits all loads.
//
// Both marks fit a load such as "18,600", which may be 18.6 or 18600. If both fit all loads, `usualMark` tells which
// mark is usual, for example in the user's language. Throws if this isn't clear for one of the loads, or if one that is
// read as 20.888 may mean 20888.
//
// Pass true as `doubtBesideZero` if the table comes from a program that writes 0.000 beside 20.888. A plain 0 then
// shows that 20888 may be meant.
DecimalMark decimalMarkOrThrow(const std::vector<LoadCell> &loads, const UsualMark &usualMark,
                               bool doubtBesideZero = false);

// The largest number of rows that a table of monthly loads can have: twelve months, followed by sums and extremes.
inline constexpr qsizetype maxRowsOfMonthlyTable = 20;
