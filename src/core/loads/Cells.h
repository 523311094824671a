#pragma once

#include "core/base/Numbers.h"

#include <QStringList>
#include <functional>
#include <vector>

// Tables of loads as spreadsheets write them, in whatever country.

using Cells = QList<QStringView>;

// What stands between the separators. Double quotes around it fall away; separators inside them belong to the text, as
// doubled quotes do.
Cells cellsOf(QStringView line, QChar separator = ',');

// The lines, with those joined by a blank that quotes hold together: a heading may be broken.
QStringList rowsOf(const QStringList &lines, QChar separator);

QChar separatorOf(const QStringList &lines); // of semicolon, tab and comma the one that yields the most numbers

// Refuses a table. Lines and columns count from 1; without a column the whole line is meant, without a line the table.
[[noreturn]] void refuse(const QString &why, qsizetype line = 0, qsizetype column = 0);

struct LoadCell {
    QStringView number;
    qsizetype line, column;
};

// The one decimal mark of a table: that with which all its loads are numbers. Where both fit, as of "18,600", the usual
// one counts, and without it the cell is refused. So is one that would become a decimal though it may be thousands, as
// "20,888" may beside "950", unless "1500" shows that thousands have no mark.
using UsualMark = std::function<std::optional<DecimalMark>(QStringView number)>;
DecimalMark decimalMarkOf(const std::vector<LoadCell> &loads, const UsualMark &usual);

inline constexpr qsizetype mostRowsOfMonths = 20; // with the sums and extremes below them
