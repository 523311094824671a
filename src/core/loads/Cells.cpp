#include "Cells.h"

#include <QRegularExpression>
#include <algorithm>
#include <cmath>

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

std::optional<double> cellNumber(QStringView cell, DecimalMark mark)
{
    const auto plain = [](QStringView text) {
        bool whole = false;
        const double value = text.toDouble(&whole);
        return whole && std::isfinite(value) ? std::optional(value) : std::nullopt;
    };
    QString swapped;
    if (mark == DecimalMark::Comma) {
        swapped = cell.toString();
        for (QChar &character : swapped)
            character = character == ',' ? '.' : character == '.' ? ',' : character;
        cell = swapped;
    }
    if (const auto value = plain(cell))
        return value;
    static const QString between = R"([,' \x{a0}\x{202f}\x{2019}])";
    static const QRegularExpression grouped(R"(^[-+]?[1-9]\d{0,2}()" + between + R"(\d{3})+(\.\d*)?$)"), group(between);
    if (cell.size() < 5 || !grouped.match(cell).hasMatch())
        return {};
    return plain(cell.toString().remove(group));
}

bool isNumber(QStringView cell)
{
    return cellNumber(cell, DecimalMark::Point) || cellNumber(cell, DecimalMark::Comma);
}
