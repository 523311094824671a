#include "PastedMonths.h"

#include "LoadsRules.h"

#include "core/loads/PastedLoads.h"

#include <QApplication>
#include <QClipboard>

bool pasteMonths(MonthlyLoads &loads, Units units)
{
    PastedTable table = pastedTable(QApplication::clipboard()->text());
    if (table.isEmpty())
        return false;
    requireMonths(table);
    table.resize(std::min<qsizetype>(table.size(), 12));
    const auto quantityOf = [](qsizetype, qsizetype column) -> const Quantity & {
        return column % 2 ? quantity::monthPeak : quantity::monthTotal;
    };
    std::vector<std::vector<double>> months = pastedLoads(table, quantityOf, units);
    for (size_t month = 0; month < months.size(); ++month) {
        months[month].resize(4);
        for (int side : {cooling, heating}) {
            loads.totalLoads[month][side] = months[month][2 * side];
            loads.peakLoads[month][side] = months[month][2 * side + 1];
        }
    }
    return true;
}
