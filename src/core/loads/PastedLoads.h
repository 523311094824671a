#pragma once

#include "core/base/Units.h"

#include <QStringList>
#include <functional>
#include <vector>

// The lines and cells of a table that the user copied in another program, where tabs separate the cells. The table is
// empty if the text has neither a tab nor a line end, because such a text is a single value.
using PastedTable = QList<QStringList>;
PastedTable splitPastedTable(const QString &text);

// Throws if the table has anything else than monthly loads: too many rows, too many columns in the first twelve rows,
// or a first column with the numbers of the months.
void requireMonthlyLoads(const PastedTable &);

// Returns the loads of all cells, line by line, in the units in which they are stored. An empty cell or a dash means 0.
// Each load is for one box of a window. Throws if a cell has no number, a negative number, or another unit than its
// box. `BoxQuantity` is called for each cell and returns the quantity of its box.
using BoxQuantity = std::function<const Quantity &(qsizetype line, qsizetype column)>;
std::vector<std::vector<double>> readPastedLoads(const PastedTable &, const BoxQuantity &, Units);

// Returns the loads of a table that was pasted into a grid of boxes, column by column. `lines` is the number of boxes
// in each column. Further lines of the table are ignored. `quantities` has the quantity of each column of boxes. If a
// column of the table has no filled cell, an empty vector stands for it. Returns nothing if the text is a single value
// and no table. Throws if the table has more columns than the grid.
std::vector<std::vector<double>> readPastedMonthsOrThrow(const QString &text, size_t lines,
                                                         const std::vector<const Quantity *> &quantities, Units);
