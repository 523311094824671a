#include "Cells.h"

#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"

#include <algorithm>

using modResource::GetResString;

// Returns the position of the quote that ends a quoted text, or -1 if the text doesn't end in this line. Skips doubled
// quotes, because they stand for a quote within the text.
static qsizetype closingQuote(QStringView line, qsizetype from)
{
    qsizetype quote = line.indexOf('"', from);
    while (quote >= 0 && quote + 1 < line.size() && line[quote + 1] == '"')
        quote = line.indexOf('"', quote + 2);
    return quote;
}

// Appends the cells of a line to `cells`. Returns whether the line ends within a quoted text, which then continues in
// the next line. Pass true as `quoted` if the line begins within such a text.
static bool appendCells(QStringView line, QChar separator, Cells &cells, bool quoted = false)
{
    qsizetype next = 0;
    do {
        while (!quoted && next < line.size() && line[next].isSpace() && line[next] != separator)
            ++next;
        const bool begins = !quoted && next < line.size() && line[next] == '"';
        quoted = quoted || begins;
        const qsizetype begin = next + begins;
        const qsizetype end = quoted ? closingQuote(line, begin) : line.indexOf(separator, begin);
        cells.append(line.mid(begin, end < 0 ? -1 : end - begin).trimmed());
        if (quoted && end < 0)
            return true;
        quoted = false;
        next = end < 0 ? -1 : line.indexOf(separator, end);
    } while (next++ >= 0);
    return false;
}

Cells cellsOf(QStringView line, QChar separator)
{
    Cells cells;
    appendCells(line, separator, cells);
    return cells;
}

QStringList joinSplitRows(const QStringList &lines, QChar separator)
{
    // A text continues in the next line only if a later line has another quote. Otherwise a text without a closing
    // quote would swallow the rest of the table.
    const auto closes = [](const QString &line) { return closingQuote(line, 0) >= 0; };
    const qsizetype lastToClose = lines.rend() - std::find_if(lines.rbegin(), lines.rend(), closes); // counted from 1
    QStringList rows;
    bool open = false;
    for (qsizetype i = 0; i < lines.size(); ++i) {
        if (open)
            rows.last() += ' ' + lines[i];
        else
            rows.append(lines[i]);
        Cells cells;
        open = (open || lines[i].contains('"')) && appendCells(lines[i], separator, cells, open) && i + 1 < lastToClose;
    }
    return rows;
}

QChar detectSeparator(const QStringList &lines)
{
    const auto numbers = [&lines](QChar separator) {
        qsizetype count = 0;
        for (qsizetype line = 0; line < lines.size(); line += 1 + lines.size() / 100) {
            const Cells cells = cellsOf(lines[line], separator);
            count += cells.size() > 1 ? std::ranges::count_if(cells, isNumber) : 0;
        }
        return count;
    };
    // If several separators give equally many numbers, max returns the first: a semicolon for "1,5;2,5".
    return std::ranges::max({QChar(';'), QChar('\t'), QChar(',')}, {}, numbers);
}

void throwBadTable(const QString &why, qsizetype line, qsizetype column)
{
    QString place;
    if (column > 0)
        place = GetResString(Text::LoadsLineAndColumn).arg(line).arg(column) + ' ';
    else if (line > 0)
        place = GetResString(Text::LoadsLine).arg(line) + ' ';
    throw RuntimeError::withMessage(RuntimeError::TypeMismatch, place + why);
}

static void throwBadTable(const LoadCell &cell, Text why)
{
    throwBadTable(GetResString(why), cell.line, cell.column);
}

DecimalMark decimalMarkOf(const std::vector<LoadCell> &loads, const UsualMark &usual)
{
    bool byPoint = true, byComma = true;
    for (const LoadCell &load : loads) {
        byPoint = byPoint && cellNumber(load.number, DecimalMark::Point);
        byComma = byComma && cellNumber(load.number, DecimalMark::Comma);
        if (!byPoint && !byComma)
            throwBadTable(load, Text::LoadsNumberExpected);
    }
    if (byPoint != byComma)
        return byPoint ? DecimalMark::Point : DecimalMark::Comma;

    std::optional<DecimalMark> mark;
    const LoadCell *decimal = nullptr; // the first load that is read as a number such as 20.888, but may mean 20888
    // Whether numbers without any mark occur: `small` from 1 to 999, `large` from 1000 on.
    bool small = false, large = false;
    for (const LoadCell &load : loads) {
        const double point = *cellNumber(load.number, DecimalMark::Point),
                     comma = *cellNumber(load.number, DecimalMark::Comma);
        if (point == comma) {
            small = small || (point >= 1 && point < 1000);
            large = large || point >= 1000;
            continue;
        }
        const auto own = usual(load.number);
        if (!own)
            throwBadTable(load, Text::LoadsNumberAmbiguous);
        mark = mark ? mark : own;
        if (!decimal && (*mark == DecimalMark::Point) == (point < comma))
            decimal = &load;
    }
    if (decimal && small && !large)
        throwBadTable(*decimal, Text::LoadsNumberAmbiguous);
    return mark.value_or(DecimalMark::Point);
}
