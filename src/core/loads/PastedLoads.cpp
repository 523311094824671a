#include "PastedLoads.h"

#include "Cells.h"
#include "Heading.h"

#include <QLocale>
#include <algorithm>

using modResource::GetResString;

PastedTable splitIfTable(const QString &text)
{
    QString lines = text;
    lines.replace("\r\n", "\n").replace('\r', '\n');
    if (!lines.contains('\n') && !lines.contains('\t'))
        return {};
    if (lines.endsWith('\n'))
        lines.chop(1);
    PastedTable table;
    for (const QString &line : lines.split('\n')) {
        QStringList &cells = table.emplace_back(line.split('\t'));
        for (QString &cell : cells)
            cell = cell.trimmed();
    }
    return table;
}

static bool hasFilledCell(const QStringList &cells)
{
    return !std::ranges::all_of(cells, &QString::isEmpty);
}

static bool hasOnlyOneColumn(const PastedTable &table)
{
    return std::ranges::all_of(table, [](const QStringList &line) { return line.size() == 1; });
}

// Returns whether the first cells of the lines are 1, 2, 3 and so on.
static bool areLinesNumbered(const PastedTable &table)
{
    for (qsizetype line = 0; line < table.size(); ++line) {
        if (leadingEnteredNumberOrZero(table[line].first()) != line + 1)
            return false;
    }
    return true;
}

// Returns whether the table has too many filled lines for the twelve months and some sums.
static bool isTooLong(const PastedTable &table)
{
    return std::ranges::count_if(table, hasFilledCell) > maxRowsOfMonthlyTable;
}

void requireMonthlyLoads(const PastedTable &table)
{
    constexpr qsizetype mostColumns = 4; // total and peak for cooling and for heating
    const PastedTable months = table.first(std::min<qsizetype>(table.size(), 12)); // sums may follow them
    const auto isTooWide = [](const QStringList &line) { return hasFilledCell(line.mid(mostColumns)); };
    const bool hasNumberedMonths = months.size() > 1 && areLinesNumbered(months);
    if (isTooLong(table) || std::ranges::any_of(months, isTooWide) || hasNumberedMonths)
        throwBadTable(GetResString(Text::PastedMonthsExpected));
}

// Returns whether a cell such as "12 kW" has a unit of loads that differs from the one of its box.
static bool namesOtherUnit(const QString &cell, const QString &unitOfBox)
{
    const QString wordsAfterNumber = cell.mid(leadingNumberText(cell).size());
    if (wordsAfterNumber.isEmpty())
        return false;
    const auto named = loadUnitIn(wordsAfterNumber), expected = loadUnitIn(unitOfBox);
    return named && expected && *named != *expected;
}

// Returns the decimal mark that the user means in a number such as "1,370" or "1.370". This depends on the user's
// language. In English a comma separates thousands, in German a point. In Austrian and French settings, blanks do, and
// the comma is the decimal mark. But some programs still write a point between thousands there. So nothing is returned
// for a number with a point.
static std::optional<DecimalMark> guessDecimalMark(QStringView number)
{
    const QLocale user;
    if (number.contains(','))
        return user.groupSeparator() == u"," ? DecimalMark::Point : DecimalMark::Comma;
    if (user.groupSeparator() == u".")
        return DecimalMark::Comma;
    return user.decimalPoint() == u"." ? std::optional(DecimalMark::Point) : std::nullopt;
}

std::vector<std::vector<double>> readPastedLoads(const PastedTable &table, const BoxQuantity &quantityOf, Units units)
{
    const bool oneColumn = hasOnlyOneColumn(table); // then messages name only the line
    std::vector<LoadCell> cells;
    for (qsizetype line = 0; line < table.size(); ++line) {
        for (qsizetype column = 0; column < table[line].size(); ++column) {
            const QString &cell = table[line][column];
            const bool isZero = cell.isEmpty() || (cell.size() == 1 && isMinus(cell[0])); // a single dash means 0
            cells.push_back({isZero ? u"0" : leadingNumberText(cell), line + 1, oneColumn ? 0 : column + 1});
        }
    }
    const DecimalMark mark = decimalMarkOrThrow(cells, guessDecimalMark); // throws if a cell isn't a number

    std::vector<std::vector<double>> loads(table.size());
    auto cell = cells.begin();
    for (qsizetype line = 0; line < table.size(); ++line) {
        for (qsizetype column = 0; column < table[line].size(); ++column, ++cell) {
            const Quantity &quantity = quantityOf(line, column);
            const double load = *cellNumber(cell->number, mark);
            if (load < 0)
                throwBadTable(GetResString(Text::LoadsPositiveExpected), cell->line, cell->column);
            if (namesOtherUnit(table[line][column], quantity.unit(units)))
                throwBadTable(GetResString(Text::UnitOfBoxExpected).arg(quantity.unit(units)), cell->line,
                              cell->column);
            loads[line].push_back(quantity.stored(load, units));
        }
    }
    return loads;
}

// Returns the loads of the table's lines column by column. If a column has no filled cell, an empty vector stands for
// it.
static std::vector<std::vector<double>> loadsByColumn(const std::vector<std::vector<double>> &loadsByLine,
                                                      const PastedTable &table, qsizetype columnCount)
{
    std::vector<std::vector<double>> columns(static_cast<size_t>(columnCount));
    for (size_t column = 0; column < columns.size(); ++column) {
        const auto isEmptyIn = [column](const QStringList &line) { return line[qsizetype(column)].isEmpty(); };
        if (std::ranges::all_of(table, isEmptyIn))
            continue;
        for (const std::vector<double> &line : loadsByLine)
            columns[column].push_back(line[column]);
    }
    return columns;
}

std::vector<std::vector<double>> readPastedMonthsOrThrow(const QString &text, size_t mostLines,
                                                         const std::vector<const Quantity *> &quantities, Units units)
{
    PastedTable table = splitIfTable(text);
    if (table.isEmpty())
        return {};
    if (isTooLong(table)) // more lines than twelve months and some sums
        throwBadTable(GetResString(Text::PastedMonthsExpected));
    // This check refuses a first column with 1, 2, 3 and so on, because these are the numbers of the months. But in a
    // single column they are loads.
    const bool hasOneColumn = hasOnlyOneColumn(table);
    if (!hasOneColumn)
        requireMonthlyLoads(table);

    table.resize(std::min(table.size(), qsizetype(mostLines))); // leaves out the sums
    const qsizetype columnCount = hasOneColumn ? 1 : qsizetype(quantities.size());
    for (QStringList &line : table) {
        const bool hasTooManyColumns = hasFilledCell(line.mid(columnCount));
        if (hasTooManyColumns)
            throwBadTable(GetResString(Text::PastedMonthsExpected));
        line.resize(columnCount); // so that all lines have equally many cells
    }
    const auto quantityOf = [&](qsizetype, qsizetype column) -> auto & { return *quantities[size_t(column)]; };
    return loadsByColumn(readPastedLoads(table, quantityOf, units), table, columnCount);
}
