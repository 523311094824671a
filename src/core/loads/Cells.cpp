#include "Cells.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <string>
#include <string_view>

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

// The cell with "." as its decimal mark and "," for whatever may part thousands.
static std::string withPlainMarks(QStringView cell, DecimalMark mark)
{
    constexpr std::u16string_view between = u".,' \u00a0\u202f\u2019";
    const char16_t decimal = mark == DecimalMark::Point ? u'.' : u',', minus = u'\u2212';
    std::string text;
    for (const QChar character : cell) {
        const char16_t code = character.unicode();
        if (code == decimal)
            text += '.';
        else if ((code < '0' || code > '9') && between.find(code) != between.npos)
            text += ',';
        else
            text += code == minus ? '-' : character.toLatin1();
    }
    return text;
}

// "-12,345,678.9"
static bool isGroupedInThousands(std::string_view text)
{
    text.remove_prefix(text.starts_with('-'));
    const size_t whole = std::min(text.find('.'), text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        const bool parts = i > 0 && i < whole && (whole - i) % 4 == 0;
        if (i != whole && (parts ? text[i] != ',' : text[i] < '0' || text[i] > '9'))
            return false;
    }
    return whole % 4 != 0 && text[0] != '0';
}

std::optional<double> cellNumber(QStringView cell, DecimalMark mark)
{
    std::string text = withPlainMarks(cell.trimmed(), mark);
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.erase(0, 1);
    if (text.find(',') != text.npos) {
        if (!isGroupedInThousands(text))
            return {};
        std::erase(text, ',');
    }
    double value = 0;
    const char *end = text.data() + text.size();
    const auto [stop, failure] = std::from_chars(text.data(), end, value); // several times as quick as Qt's
    return stop == end && failure == std::errc() && std::isfinite(value) ? std::optional(value) : std::nullopt;
}

bool isNumber(QStringView cell)
{
    return cellNumber(cell, DecimalMark::Point) || cellNumber(cell, DecimalMark::Comma);
}
