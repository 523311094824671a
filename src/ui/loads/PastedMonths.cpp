#include "PastedMonths.h"

#include "LoadsRules.h"

#include "core/loads/PastedLoads.h"

#include <QApplication>
#include <QClipboard>

bool pasteMonths(MonthlyLoads &loads, Sides<bool> &told, Units units)
{
    PastedTable table = pastedTable(QApplication::clipboard()->text());
    if (table.isEmpty())
        return false;
    requireMonths(table);
    table.resize(std::min<qsizetype>(table.size(), 12));
    const auto quantityOf = [](qsizetype, qsizetype column) -> const Quantity & {
        return column % 2 ? quantity::monthPeak : quantity::monthTotal;
    };
    const std::vector<std::vector<double>> months = pastedLoads(table, quantityOf, units);
    bool any = false;
    for (size_t column = 0; column < 4; ++column) {
        const auto isEmpty = [column](const QStringList &line) { return line.value(qsizetype(column)).isEmpty(); };
        if (std::ranges::all_of(table, isEmpty))
            continue;
        const size_t side = column / 2;
        auto &pasted = column % 2 ? loads.peakLoads : loads.totalLoads;
        for (size_t month = 0; month < months.size(); ++month)
            pasted[month][side] = column < months[month].size() ? months[month][column] : 0;
        told[side] = any = true;
    }
    return any;
}
