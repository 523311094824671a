#include "Cells.h"

#include "core/base/Numbers.h"

#include <algorithm>

Cells cellsOf(QStringView line, QChar separator)
{
    Cells cells;
    qsizetype next = 0;
    do {
        while (next < line.size() && line[next].isSpace() && line[next] != separator)
            ++next;
        const bool quoted = next < line.size() && line[next] == '"';
        const qsizetype begin = next + quoted;
        const qsizetype end = line.indexOf(quoted ? QChar('"') : separator, begin);
        cells.append(line.mid(begin, end < 0 ? -1 : end - begin).trimmed());
        next = end < 0 ? -1 : line.indexOf(separator, end);
    } while (next++ >= 0);
    return cells;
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
