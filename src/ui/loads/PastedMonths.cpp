#include "PastedMonths.h"

#include "LoadsRules.h"

#include "core/base/RuntimeError.h"

#include <QApplication>
#include <QClipboard>

using modResource::GetResString;

void requireLoads(const PastedTable &table)
{
    for (size_t line = 0; line < table.size(); ++line) {
        for (size_t column = 0; column < table[line].size(); ++column) {
            const std::optional<double> load = table[line][column];
            if (load && *load >= 0)
                continue;
            const QString place = table[line].size() == 1
                ? GetResString(Text::LoadsLine).arg(line + 1)
                : GetResString(Text::LoadsLineAndColumn).arg(line + 1).arg(column + 1);
            const Text expected = load ? Text::LoadsPositiveExpected : Text::LoadsNumberExpected;
            throw RuntimeError::worded(RuntimeError::TypeMismatch, place + ' ' + GetResString(expected));
        }
    }
}

bool pasteMonths(MonthlyLoads &loads, Units units)
{
    PastedTable rows = pastedRows(QApplication::clipboard()->text());
    if (rows.empty())
        return false;
    rows.resize(std::min<size_t>(rows.size(), 12));
    for (auto &row : rows)
        row.resize(4, 0);
    requireLoads(rows);
    const auto value = [units](const auto &row, int field, const Quantity &quantity) {
        return quantity.stored(row[field].value(), units);
    };
    for (size_t month = 0; month < rows.size(); ++month) {
        for (int side : {cooling, heating}) {
            loads.totalLoads[month][side] = value(rows[month], 2 * side, quantity::monthTotal);
            loads.peakLoads[month][side] = value(rows[month], 2 * side + 1, quantity::monthPeak);
        }
    }
    return true;
}
