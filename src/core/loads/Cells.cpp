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

struct SplitLine {
    Cells cells;
    bool endsInQuotes = false; // whether the last cell is a quoted text that continues in the next line
};

// Splits a line into cells. Pass true as `beginsInQuotes` if a quoted text from the line before continues in this one.
static SplitLine splitLine(QStringView line, QChar separator, bool beginsInQuotes)
{
    SplitLine result;
    bool isQuoted = beginsInQuotes;
    qsizetype begin = 0; // of the next cell
    for (;;) {
        if (!isQuoted) {
            while (begin < line.size() && line[begin].isSpace() && line[begin] != separator)
                ++begin;
            isQuoted = begin < line.size() && line[begin] == '"';
            if (isQuoted)
                ++begin;
        }
        const qsizetype end = isQuoted ? closingQuote(line, begin) : line.indexOf(separator, begin);
        result.cells.append(line.mid(begin, end < 0 ? -1 : end - begin).trimmed());
        result.endsInQuotes = isQuoted && end < 0;

        const qsizetype nextSeparator = end < 0 ? -1 : line.indexOf(separator, end);
        if (nextSeparator < 0)
            return result;
        begin = nextSeparator + 1;
        isQuoted = false;
    }
}

Cells cellsOf(QStringView line, QChar separator)
{
    return splitLine(line, separator, false).cells;
}

QStringList joinSplitRows(const QStringList &lines, QChar separator)
{
    // A quoted text from a line above ends at the next quote that isn't doubled.
    const auto canEndQuotedText = [](const QString &line) { return closingQuote(line, 0) >= 0; };
    qsizetype lastThatCanEndText = lines.size() - 1;
    while (lastThatCanEndText >= 0 && !canEndQuotedText(lines[lastThatCanEndText]))
        --lastThatCanEndText;

    QStringList rows;
    bool isInQuotes = false; // whether the quoted text of the line before continues in this one
    for (qsizetype i = 0; i < lines.size(); ++i) {
        if (isInQuotes)
            rows.last() += ' ' + lines[i];
        else
            rows.append(lines[i]);
        // If no later line can end the text, its closing quote was forgotten. Such a text ends with its line, so that
        // it doesn't take up the rest of the table.
        const bool canEndLater = i < lastThatCanEndText;
        const bool hasQuotedText = isInQuotes || lines[i].contains('"'); // most lines have none, which saves time
        isInQuotes = canEndLater && hasQuotedText && splitLine(lines[i], separator, isInQuotes).endsInQuotes;
    }
    return rows;
}

QChar detectSeparator(const QStringList &lines)
{
    const qsizetype step = 1 + lines.size() / 100; // about 100 lines from the whole table are enough
    const auto countNumbers = [&](QChar separator) {
        qsizetype count = 0;
        for (qsizetype line = 0; line < lines.size(); line += step) {
            const Cells cells = cellsOf(lines[line], separator);
            count += cells.size() > 1 ? std::ranges::count_if(cells, isNumber) : 0;
        }
        return count;
    };
    // If several separators give equally many numbers, max returns the first: a semicolon for "1,5;2,5".
    return std::ranges::max({QChar(';'), QChar('\t'), QChar(',')}, {}, countNumbers);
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

// Returns the decimal mark with which all loads are numbers. Returns nothing if this is so with both marks. Throws if
// neither fits all loads.
static std::optional<DecimalMark> onlyFittingMarkOrThrow(const std::vector<LoadCell> &loads)
{
    bool pointFits = true, commaFits = true;
    for (const LoadCell &load : loads) {
        pointFits = pointFits && cellNumber(load.number, DecimalMark::Point);
        commaFits = commaFits && cellNumber(load.number, DecimalMark::Comma);
        if (!pointFits && !commaFits)
            throwBadTable(load, Text::LoadsNumberExpected);
    }
    if (pointFits && commaFits)
        return {};
    return pointFits ? DecimalMark::Point : DecimalMark::Comma;
}

// Refuses a table in which "20,888" is read as 20.888, although 20888 may be meant. The loads without a comma decide:
// - "20,888" and "950": refused, because perhaps only thousands have a comma.
// - "20,888", "950" and "1500": accepted. Thousands have no comma here, so the comma is a decimal mark.
// - "20,888" and "0": accepted, because a 0 can stand in any table. But if `doubtBesideZero`, 0 is like 950.
static void refuseIfDecimalsMayBeThousands(const std::vector<LoadCell> &loads, DecimalMark mark, bool doubtBesideZero)
{
    const double smallestDoubtful = doubtBesideZero ? 0 : 1; // plain loads from here to 999 cause doubt
    const DecimalMark otherMark = mark == DecimalMark::Point ? DecimalMark::Comma : DecimalMark::Point;
    const LoadCell *firstDecimal = nullptr;                   // the first load such as "20,888"
    bool hasPlainHundreds = false, hasPlainThousands = false; // loads such as "950" and "1500"
    for (const LoadCell &load : loads) {
        // The caller has checked that every load is a number with either mark. With a load such as "950,5", the mark
        // would be clear, and this check wouldn't be needed.
        const double value = *cellNumber(load.number, mark), otherValue = *cellNumber(load.number, otherMark);
        const bool isPlain = value == otherValue; // has neither a point nor a comma, or is 0
        if (isPlain) {
            hasPlainHundreds = hasPlainHundreds || (value >= smallestDoubtful && value < 1000);
            hasPlainThousands = hasPlainThousands || value >= 1000;
        } else if (value < otherValue && !firstDecimal) {
            firstDecimal = &load;
        }
    }
    if (firstDecimal && hasPlainHundreds && !hasPlainThousands)
        throwBadTable(*firstDecimal, Text::LoadsNumberAmbiguous);
}

DecimalMark decimalMarkOrThrow(const std::vector<LoadCell> &loads, const UsualMark &usualMark, bool doubtBesideZero)
{
    if (const auto mark = onlyFittingMarkOrThrow(loads))
        return *mark;

    // Now each load is a number with either mark. A table has only one decimal mark, so the first load that shows it
    // decides. If a later load has the other mark, this one separates thousands.
    std::optional<DecimalMark> firstMark;
    for (const LoadCell &load : loads) {
        const bool dependsOnMark =
            cellNumber(load.number, DecimalMark::Point) != cellNumber(load.number, DecimalMark::Comma);
        if (!dependsOnMark)
            continue;
        const std::optional<DecimalMark> mark = usualMark(load.number);
        if (!mark) // a single unclear load is enough to refuse the table, so all loads are checked
            throwBadTable(load, Text::LoadsNumberAmbiguous);
        if (!firstMark)
            firstMark = mark;
    }
    if (!firstMark)
        return DecimalMark::Point; // all loads are whole numbers without separators, so the mark doesn't matter
    refuseIfDecimalsMayBeThousands(loads, *firstMark, doubtBesideZero);
    return *firstMark;
}
