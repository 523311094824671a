#include "PastedMonths.h"

#include "LoadsRules.h"

#include "core/base/Numbers.h"

#include <QApplication>
#include <QClipboard>

bool pasteMonths(MonthlyLoads &loads, Units units)
{
    const auto rows = pastedRows(QApplication::clipboard()->text());
    const auto value = [units](const std::vector<double> &row, size_t field, const Quantity &quantity) {
        return field < row.size() ? quantity.stored(row[field], units) : 0;
    };
    for (size_t month = 0; month < std::min<size_t>(rows.size(), 12); ++month) {
        for (int side : {cooling, heating}) {
            loads.totalLoads[month][side] = value(rows[month], 2 * side, quantity::monthTotal);
            loads.peakLoads[month][side] = value(rows[month], 2 * side + 1, quantity::monthPeak);
        }
    }
    return !rows.empty();
}
