#pragma once

#include "core/base/Units.h"

#include <QStringList>
#include <functional>
#include <vector>

// A table that was copied in another program: cells by lines and tabs. A text without a line end is none.
using PastedTable = QList<QStringList>;
PastedTable pastedTable(const QString &text);

// Refuses a table that isn't one line for each month, with its loads alone: hours, or months with their numbers.
void requireMonths(const PastedTable &);

// Its loads as they are stored; an empty cell or a dash is 0. A cell that holds no positive number, or names another
// unit than its box, refuses the table.
using BoxQuantity = std::function<const Quantity &(qsizetype line, qsizetype column)>;
std::vector<std::vector<double>> pastedLoads(const PastedTable &, const BoxQuantity &, Units);

// The loads for boxes below and beside each other: for so many lines, by column. One without any cell has none, and one
// without boxes refuses the table.
std::vector<std::vector<double>> pastedColumns(const QString &text, size_t lines,
                                               const std::vector<const Quantity *> &ofBoxes, Units);
