/*
 * Appends blocks to a report in printing order, and finds table rows again by a linear search
 * through these blocks.
 */
#include "Report.h"

#include <QStringList>

namespace report {

// Gives one text per cell, not per column: after a first cell with span 2, the text at index 1 is
// from column 2.
QStringList Row::texts() const
{
    QStringList all;
    for (const Cell &cell : cells)
        all.append(cell.text);
    return all;
}

void Report::add(Block block)
{
    blocks.push_back(std::move(block));
}

// Headings are searched before rows, so a heading wins if both have the name. Rows from
// `makeFurtherRow` are not found.
static const Row *findHeadOrRow(const Table &table, const QString &name)
{
    for (const std::vector<Row> *rows : {&table.heads, &table.rows}) {
        if (const auto found = std::ranges::find(*rows, name, &Row::name); found != rows->end())
            return &*found;
    }
    return nullptr;
}

// The pointer refers to a row inside `blocks`, so it must not outlive the report.
const Row *Report::row(const QString &rowName) const
{
    for (const Block &block : blocks) {
        if (const auto *table = std::get_if<Table>(&block)) {
            if (const Row *found = findHeadOrRow(*table, rowName))
                return found;
        } else if (const auto *tables = std::get_if<Tables>(&block)) {
            for (const Table &one : *tables) {
                if (const Row *found = findHeadOrRow(one, rowName))
                    return found;
            }
        }
    }
    return nullptr;
}

}
