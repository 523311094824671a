#pragma once

#include "core/base/Units.h"

#include <QStringList>
#include <functional>
#include <vector>

// The lines and cells of a table that the user copied in another program.
using PastedTable = QList<QStringList>;

// Splits a copied text, in which tabs separate the cells. Returns an empty table if the text has neither a tab nor a
// line end, because such a text is a single value.
PastedTable splitIfTable(const QString &text);

// Throws if the table has anything else than monthly loads: too many rows, too many columns in the first twelve rows,
// or a first column with the numbers of the months.
void requireMonthlyLoads(const PastedTable &);

// A function that returns the quantity of the box into which a cell is pasted.
using BoxQuantity = std::function<const Quantity &(qsizetype line, qsizetype column)>;

// Returns the loads of all cells, line by line, in the units in which they are stored. An empty cell or a dash means 0.
// Each load is for one box of a window. Throws if a cell has no number, a negative number, or another unit than its
// box.
std::vector<std::vector<double>> readPastedLoads(const PastedTable &, const BoxQuantity &, Units);

// Returns the loads of a table that was pasted into a grid of boxes, column by column. `mostLines` is the number of
// boxes in each column, and `quantities` has the quantity of each column. A few more lines may follow, such as sums,
// and are ignored. If a column of the table is empty, an empty vector stands for it. Returns nothing if the text is a
// single value and no table. Throws if the table has more than 20 filled lines, or more columns than the grid.
std::vector<std::vector<double>> readPastedMonthsOrThrow(const QString &text, size_t mostLines,
                                                         const std::vector<const Quantity *> &quantities, Units);
