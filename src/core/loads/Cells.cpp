#include "Cells.h"

#include "core/base/Numbers.h"

#include <algorithm>

// The mark that ends a quoted text; two in a row stand for one in the text.
static qsizetype closingQuote(QStringView line, qsizetype from)
{
    qsizetype quote = line.indexOf('"', from);
    while (quote >= 0 && quote + 1 < line.size() && line[quote + 1] == '"')
        quote = line.indexOf('"', quote + 2);
    return quote;
}

// Whether the last quoted text goes on in the next line.
static bool split(QStringView line, QChar separator, Cells &cells)
{
    qsizetype next = 0;
    do {
        while (next < line.size() && line[next].isSpace() && line[next] != separator)
            ++next;
        const bool quoted = next < line.size() && line[next] == '"';
        const qsizetype begin = next + quoted;
        const qsizetype end = quoted ? closingQuote(line, begin) : line.indexOf(separator, begin);
        cells.append(line.mid(begin, end < 0 ? -1 : end - begin).trimmed());
        if (quoted && end < 0)
            return true;
        next = end < 0 ? -1 : line.indexOf(separator, end);
    } while (next++ >= 0);
    return false;
}

Cells cellsOf(QStringView line, QChar separator)
{
    Cells cells;
    split(line, separator, cells);
    return cells;
}

QStringList rowsOf(const QStringList &lines, QChar separator)
{
    const auto isOpen = [separator](const QString &row) {
        Cells cells;
        return row.contains('"') && split(row, separator, cells);
    };
    const auto closes = [](const QString &line) { return closingQuote(line, 0) >= 0; };
    QStringList rows;
    for (auto line = lines.begin(); line != lines.end(); ++line) {
        QString &row = rows.emplace_back(*line);
        auto end = line;
        while (isOpen(row) && (end = std::find_if(line + 1, lines.end(), closes)) != lines.end()) {
            while (line != end)
                row += ' ' + *++line;
        }
    }
    return rows;
}

QChar separatorOf(const QStringList &lines)
{
    const auto numbers = [&lines](QChar separator) {
        qsizetype count = 0;
        for (qsizetype line = 0; line < lines.size(); line += 1 + lines.size() / 100) {
            const Cells cells = cellsOf(lines[line], separator);
            count += cells.size() > 1 ? std::ranges::count_if(cells, isNumber) : 0;
        }
        return count;
    };
    return std::ranges::max({QChar(';'), QChar('\t'), QChar(',')}, {}, numbers); // the first of equals: "1,5;2,5"
}
