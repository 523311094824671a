#include "PastedLoads.h"

#include "Cells.h"
#include "Heading.h"

#include <QLocale>
#include <algorithm>

using modResource::GetResString;

PastedTable splitPastedTable(const QString &text)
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

void requireMonthlyLoads(const PastedTable &table)
{
    constexpr qsizetype mostColumns = 4; // total and peak for cooling and for heating
    const PastedTable months = table.first(std::min<qsizetype>(table.size(), 12)); // sums may follow them
    const auto isTooWide = [](const QStringList &line) { return hasFilledCell(line.mid(mostColumns)); };
    if (std::ranges::count_if(table, hasFilledCell) > maxRowsOfMonthlyTable || std::ranges::any_of(months, isTooWide) ||
        (months.size() > 1 && areLinesNumbered(months)))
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
// language. In English a comma separates thousands, in German a point. In French neither does, so either of them is the
// decimal mark.
static DecimalMark usersDecimalMark(QStringView number)
{
    const bool hasComma = number.contains(',');
    const DecimalMark ownMark = hasComma ? DecimalMark::Comma : DecimalMark::Point,
                      otherMark = hasComma ? DecimalMark::Point : DecimalMark::Comma;
    const bool separatesThousands = QLocale().groupSeparator() == (hasComma ? u"," : u".");
    return separatesThousands ? otherMark : ownMark;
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
    const DecimalMark mark = decimalMarkOf(cells, usersDecimalMark); // throws if a cell isn't a number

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
static std::vector<std::vector<double>> columnsOf(const std::vector<std::vector<double>> &loads,
                                                  const PastedTable &table, qsizetype width)
{
    std::vector<std::vector<double>> columns(static_cast<size_t>(width));
    for (size_t column = 0; column < columns.size(); ++column) {
        const auto isEmptyIn = [column](const QStringList &line) { return line[qsizetype(column)].isEmpty(); };
        if (std::ranges::all_of(table, isEmptyIn))
            continue;
        for (const std::vector<double> &line : loads)
            columns[column].push_back(line[column]);
    }
    return columns;
}

std::vector<std::vector<double>> readPastedMonthsOrThrow(const QString &text, size_t lines,
                                                         const std::vector<const Quantity *> &quantities, Units units)
{
    PastedTable table = splitPastedTable(text);
    if (table.isEmpty())
        return {};
    // requireMonthlyLoads refuses a first column with the numbers 1, 2, 3 and so on, because these number the months.
    // But in a table with only one column they are loads. Such a table is only refused if it is too long.
    const bool oneColumn = hasOnlyOneColumn(table), isTooLong = table.size() > maxRowsOfMonthlyTable;
    if (!oneColumn || isTooLong)
        requireMonthlyLoads(table);
    table.resize(std::min(table.size(), qsizetype(lines)));
    const qsizetype width = oneColumn ? 1 : qsizetype(quantities.size());
    for (QStringList &line : table) {
        if (hasFilledCell(line.mid(width)))
            throwBadTable(GetResString(Text::PastedMonthsExpected));
        line.resize(width);
    }
    const auto quantityOf = [&](qsizetype, qsizetype column) -> auto & { return *quantities[size_t(column)]; };
    return columnsOf(readPastedLoads(table, quantityOf, units), table, width);
}
