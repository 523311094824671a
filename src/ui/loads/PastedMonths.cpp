/*
 * Reads the whole clipboard table before storing its first number, so a table that can't be used
 * leaves the loads unchanged.
 */
#include "PastedMonths.h"

#include "LoadsRules.h"

#include "core/loads/PastedLoads.h"

#include <QApplication>
#include <QClipboard>
#include <algorithm>

std::optional<int> pasteMonthsOrThrow(MonthlyLoads &loads, Sides<bool> &givenSides, Units units, int sideOfTwoColumns)
{
    using namespace quantity;
    const QString text = QApplication::clipboard()->text();
    const std::vector<std::vector<double>> columns = readPastedMonthsOrThrow(
        text, loads.totalLoads.size(), {&monthTotal, &monthPeak, &monthTotal, &monthPeak}, units);
    // A single line with a third cell is enough to make the table two-sided.
    const bool hasOneSide =
        std::ranges::all_of(splitIfTable(text), [](const QStringList &cells) { return cells.size() <= 2; });
    bool any = false;
    for (size_t column = 0; column < columns.size(); ++column) {
        // Two columns are for cooling and two for heating.
        const int side = hasOneSide ? sideOfTwoColumns : int(column / 2);
        // For example, column 3 of a two-sided table holds peaks, for side 3 / 2 = 1, heating.
        const bool hasPeaks = column % 2 == 1;
        auto &pasted = hasPeaks ? loads.peakLoads : loads.totalLoads;
        for (size_t month = 0; month < columns[column].size(); ++month) {
            pasted[month][side] = columns[column][month];
            // Set only here, so that a column without numbers doesn't mark its side.
            givenSides[side] = any = true;
        }
    }
    if (!any)
        return {};
    return hasOneSide ? sideOfTwoColumns : cooling;
}
