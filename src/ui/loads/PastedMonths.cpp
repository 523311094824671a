#include "PastedMonths.h"

#include "LoadsRules.h"

#include "core/loads/PastedLoads.h"

#include <QApplication>
#include <QClipboard>

bool pasteMonthsOrThrow(MonthlyLoads &loads, Sides<bool> &givenSides, Units units)
{
    using namespace quantity;
    const std::vector<std::vector<double>> columns =
        readPastedMonthsOrThrow(QApplication::clipboard()->text(), loads.totalLoads.size(),
                                {&monthTotal, &monthPeak, &monthTotal, &monthPeak}, units);
    bool any = false;
    for (size_t column = 0; column < columns.size(); ++column) {
        const size_t side = column / 2; // two columns for cooling, then two for heating
        const bool hasPeaks = column % 2 == 1;
        auto &pasted = hasPeaks ? loads.peakLoads : loads.totalLoads;
        for (size_t month = 0; month < columns[column].size(); ++month) {
            pasted[month][side] = columns[column][month];
            givenSides[side] = any = true;
        }
    }
    return any;
}
