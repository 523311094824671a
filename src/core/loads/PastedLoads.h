#pragma once

#include "core/base/Units.h"

#include <QStringList>
#include <functional>
#include <vector>

// The lines and cells of a table that the user copied in another program. Tabs separate the cells. The table is empty
// if the text has no line end, because then it is only a single value.
using PastedTable = QList<QStringList>;
PastedTable splitPastedTable(const QString &text);

// Throws if the table can't consist of monthly loads alone: if it has too many rows or columns, or if its first column
// numbers the months.
void requireMonthlyLoads(const PastedTable &);

// Returns the loads of all cells, line by line, in the units in which they are stored. An empty cell or a dash gives 0.
// Throws if a cell has no number, a negative number, or another unit than the box into which the load goes.
// `BoxQuantity` returns the quantity of this box.
using BoxQuantity = std::function<const Quantity &(qsizetype line, qsizetype column)>;
std::vector<std::vector<double>> readPastedLoads(const PastedTable &, const BoxQuantity &, Units);

// Returns the loads of a table that was pasted into a grid of boxes, column by column. `lines` is the number of boxes
// in each column, and further lines of the table are ignored. `ofBoxes` has the quantity of each column of boxes.
// Columns without any filled cell are returned empty. Throws if the table has more columns than the grid.
std::vector<std::vector<double>> readPastedColumns(const QString &text, size_t lines,
                                                   const std::vector<const Quantity *> &ofBoxes, Units);
