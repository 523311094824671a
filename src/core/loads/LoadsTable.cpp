#include "LoadsTable.h"

#include "Cells.h"
#include "Heading.h"

#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/base/Units.h"

#include <QLocale>
#include <QRegularExpression>
#include <algorithm>
#include <span>

using modResource::GetResString;

namespace {

// A line of the table. A row whose cells have line breaks is one line, as in a spreadsheet.
struct Line {
    qsizetype number; // counted from 1
    QStringView text;
    Cells cells;
    qsizetype numbers; // how many of the cells are numbers

    qsizetype filled() const { return cells.size() - cells.count(QStringView(u"")); }
    QString label() const // the first filled cell
    {
        return std::ranges::find_if_not(cells, &QStringView::isEmpty)->toString();
    }
};

[[noreturn]] void throwBadTable(const Line &line, Text why)
{
    ::throwBadTable(GetResString(why), line.number);
}

[[noreturn]] void throwBadTable(const Line &line, qsizetype place, Text why)
{
    ::throwBadTable(GetResString(why), line.number, place + 1);
}

// The loads for which a table must have a column, in the order of LoadsTable::rows.
struct NeededLoad {
    int side;
    std::optional<Heading::Figure> figure; // Total or Peak for months; empty for hours, which have only one load a side
    Text name;
};
constexpr NeededLoad loadsOfHour[]{{cooling, {}, Text::Cooling}, {heating, {}, Text::Heating}};
constexpr NeededLoad loadsOfMonth[]{{cooling, Heading::Total, Text::TotalCoolingLoads},
                                    {cooling, Heading::Peak, Text::PeakCoolingLoads},
                                    {heating, Heading::Total, Text::TotalHeatingLoads},
                                    {heating, Heading::Peak, Text::PeakHeatingLoads}};

struct Table {
    QStringList text; // the cells of `lines` are parts of these texts
    QChar separator;
    std::vector<Line> lines; // all lines except blank ones
    bool isMonthly = false;

    size_t neededRows() const { return isMonthly ? 12 : hoursPerYear; }
    std::span<const NeededLoad> neededLoads() const
    {
        return isMonthly ? std::span<const NeededLoad>(loadsOfMonth) : loadsOfHour;
    }
};

struct Headings {
    size_t begin, end; // the indexes of the first line with headings and of the first line after the headings
    QStringList texts; // the heading of each column; headings of several lines are joined

    Heading at(qsizetype place) const { return Heading(texts.value(place)); }
};

// A column with loads.
struct Column {
    qsizetype place; // the column's index in the file
    // The heading of another column that the user may have meant, so that he can be told; empty if there is none.
    QString headingOfRival = {};
};

qsizetype firstPlace(const std::vector<Column> &columns)
{
    return std::ranges::min(columns, {}, &Column::place).place;
}

using Rows = std::vector<const Line *>; // the lines with loads

// Splits the lines of a file into cells, and finds out whether the table has monthly or hourly loads.
Table splitTable(const QStringList &lines)
{
    Table table;
    table.separator = detectSeparator(lines);
    table.text = joinSplitRows(lines, table.separator); // a cell in quotes may go on in the next line of the file
    for (qsizetype i = 0; i < table.text.size(); ++i) {
        const QStringView text = table.text.at(i);
        Cells cells = cellsOf(text, table.separator);
        const qsizetype numbers = std::ranges::count_if(cells, isNumber);
        if (Line line{i + 1, text, std::move(cells), numbers}; line.filled() > 0)
            table.lines.push_back(std::move(line));
    }
    // A year has 12 months or 8760 hours. Any limit between these tells them apart, if it leaves some room for sums and
    // notes with numbers.
    constexpr qsizetype mostLinesOfMonthlyTable = 47;
    table.isMonthly = std::ranges::count_if(table.lines, &Line::numbers) <= mostLinesOfMonthlyTable;
    return table;
}

// Returns whether a line begins with a usual word for a sum, a mean or an extreme, such as "Total", "Summe" or "Peak".
// The whole word must fit, because rows of loads can begin with a label, too, such as the name of the site: "Maxwell
// School".
bool beginsWithUsualSumWord(const Line &line)
{
    // Other languages have forms such as "Totale" and "Maximal". If "Summe" weren't recognised in a table that lacks a
    // month, it would be read as the twelfth one.
    static const QRegularExpression word(
        "^(?i:total[a-z]*|sum(s|ma|men?|a)?|year(ly)?|annual[a-z]*|max(im(um|a|o|al[a-z]*))?|peaks?|averages?|means?)"
        "(?![a-z])");
    return !line.cells[0].isEmpty() && line.cells[0][0].isLetter() && word.match(line.cells[0]).hasMatch();
}

// Returns whether a line has headings that name cooling or heating. A single cell with more than two words is the title
// of the table, such as "Heating plant study".
bool namesSide(const Line &line)
{
    const QStringView wordsBeforeBracket = line.cells[0].left(line.cells[0].indexOf('(')).trimmed();
    const bool isTitle = line.filled() == 1 && wordsBeforeBracket.count(' ') > 1;
    const auto hasSide = [](QStringView cell) { return !cell.isEmpty() && Heading(cell.toString()).side.has_value(); };
    return line.numbers == 0 && !isTitle && std::ranges::any_of(line.cells, hasSide);
}

// Returns the index of the last line above the loads that names cooling or heating. The loads begin where 12 lines with
// numbers follow without such a line.
std::optional<size_t> lastHeadingWithSides(const std::vector<Line> &lines)
{
    std::optional<size_t> last;
    int linesWithNumbers = 0;
    for (size_t i = 0; i < lines.size() && linesWithNumbers < 12; ++i) {
        if (namesSide(lines[i])) {
            last = i;
            linesWithNumbers = 0;
        } else if (lines[i].numbers > 0) {
            ++linesWithNumbers;
        }
    }
    return last;
}

// Returns the text of a cell. Within quotes, files write each quote twice: "5"" pipe" is the text 5" pipe.
QString textOfCell(QStringView cell)
{
    return cell.toString().replace("\"\"", "\"");
}

// Joins the headings of several lines, column by column: "Cooling" above "Total" becomes "Cooling Total".
QStringList joinHeadings(std::span<const Line> lines)
{
    QStringList headings;
    for (const Line &line : lines) {
        headings.resize(std::max(headings.size(), line.cells.size()));
        for (qsizetype place = 0; place < line.cells.size(); ++place) {
            const QStringView cell = line.cells[place];
            QString &heading = headings[place];
            // A heading such as "Cooling" may stand above two columns, "Total" and "Peak". Its cell is merged then, and
            // the file has the word only in the first of the two columns.
            const Line &first = lines.front();
            const bool isBelowMergedCell = &line != &first && place > 0 && heading.isEmpty() && !cell.isEmpty();
            if (isBelowMergedCell)
                heading = first.cells.value(place - 1).toString();
            heading = (heading + ' ' + textOfCell(cell)).trimmed();
        }
    }
    return headings;
}

// Finds the headings: the lines between the title of the table and its loads. They begin with the last line above the
// loads that names cooling or heating. If no line names them, the lines right above the loads are the headings.
Headings findHeadings(const Table &table)
{
    const std::vector<Line> &lines = table.lines;
    size_t begin = 0, end = 0;
    if (const std::optional<size_t> withSides = lastHeadingWithSides(lines)) {
        begin = end = *withSides;
        while (end < lines.size() && lines[end].numbers == 0)
            ++end;
    } else {
        // If no heading names cooling or heating, only a table with its loads in the first columns is accepted. So the
        // loads begin with the first line whose first cell is a number. In a title such as "Size (kW),100", the number
        // stands elsewhere.
        while (end < lines.size() && !isNumber(lines[end].cells[0]))
            ++end;
        const auto hasHeadings = [&](const Line &line) {
            return line.numbers == 0 && size_t(line.filled()) >= table.neededLoads().size();
        };
        begin = end; // the headings are the lines right above the loads, up to a title, which fills fewer cells
        while (begin > 0 && hasHeadings(lines[begin - 1]))
            --begin;
    }
    return {begin, end, joinHeadings(std::span(lines).subspan(begin, end - begin))};
}

// Returns the indexes of all columns whose headings name this load. The least doubtful heading comes first.
std::vector<qsizetype> placesOfLoadByDoubt(const NeededLoad &load, const std::vector<Heading> &headings)
{
    std::vector<qsizetype> places;
    for (qsizetype place = 0; place < qsizetype(headings.size()); ++place) {
        const Heading &heading = headings[size_t(place)];
        const bool hasFigure = !load.figure || heading.figure == load.figure;
        if (heading.side == load.side && hasFigure && !heading.isOtherThanLoad)
            places.push_back(place);
    }
    std::ranges::stable_sort(places, {}, [&headings](qsizetype place) { return headings[size_t(place)].doubt; });
    return places;
}

// Returns whether the user may have meant the column `other` instead of the column `used`, which is less doubtful.
bool couldBeMeantInstead(const Heading &other, const Heading &used)
{
    // If the used column names its unit, one without a unit is hardly a load: "Heating valve open".
    return other.unit ? other.unit->isReadable() : !used.unit;
}

// Returns the columns whose headings name the loads. Returns nothing if the headings don't name all loads.
//
// If several headings name the same load, such as "Cooling" and "Chiller", the least doubtful one is used. The other
// one is remembered as its rival, so that the user can be told about it. Refuses the table if both are equally good.
std::vector<Column> findColumnsByNameOrThrow(const Table &table, const Headings &headings)
{
    const std::vector<Heading> all(headings.texts.begin(), headings.texts.end());
    std::vector<Column> columns;
    for (const NeededLoad &load : table.neededLoads()) {
        const std::vector<qsizetype> places = placesOfLoadByDoubt(load, all); // the least doubtful column comes first
        if (places.empty())
            return {};
        const Heading &best = all[size_t(places[0])];
        const bool isSecondAsGood = places.size() > 1 && all[size_t(places[1])].doubt == best.doubt;
        if (isSecondAsGood) {
            ::throwBadTable(GetResString(Text::LoadsColumnsAlike).arg(places[0] + 1).arg(places[1] + 1),
                            table.lines[headings.begin].number);
        }
        const auto isRival = [&](qsizetype place) { return couldBeMeantInstead(all[size_t(place)], best); };
        const auto rival = std::find_if(places.begin() + 1, places.end(), isRival);
        columns.push_back({places[0], rival == places.end() ? QString() : headings.texts[*rival]});
    }
    return columns;
}

// Returns whether a heading names something else than this load: the other side, a peak in place of a total, or a
// temperature, for example.
bool contradictsLoad(const Heading &heading, const NeededLoad &load)
{
    const bool isOtherSide = heading.side && heading.side != load.side,
               isOtherFigure = load.figure && heading.figure && heading.figure != load.figure;
    return heading.time || heading.isOtherThanLoad || isOtherSide || isOtherFigure;
}

// Returns the first columns of the file. Call this if the headings don't name all loads: then the first columns must
// have the loads, in the usual order. Refuses the table if a heading shows that this isn't so.
//
// Earlier versions accepted a column such as "Ventilation" beside "Heating" as the cooling load. Pass true as
// `asLenientAsEarlierVersions` for the table of a saved project, so that this project still opens.
std::vector<Column> firstColumnsOrThrow(const Table &table, const Headings &headings, bool asLenientAsEarlierVersions)
{
    const bool isCoolingOrHeatingNamed = !headings.texts.isEmpty() && namesSide(table.lines[headings.begin]);
    std::vector<Column> columns;
    for (const NeededLoad &load : table.neededLoads()) {
        const qsizetype place = qsizetype(columns.size());
        const Heading heading = headings.at(place);
        const bool isOtherColumn = contradictsLoad(heading, load); // such as "Heating" where cooling is expected
        // If one load is named, the others should be named, too, and not in unusual words such as "Ventilation".
        const bool lacksName = isCoolingOrHeatingNamed && headings.texts.value(place).isEmpty();
        const bool hasUnusualName = isCoolingOrHeatingNamed && !heading.side && heading.hasUnusualWords;
        if (isOtherColumn || lacksName || (hasUnusualName && !asLenientAsEarlierVersions))
            throwBadTable(table.lines[headings.begin], Text::LoadsColumnsExpected);
        columns.push_back({place});
    }
    return columns;
}

// Refuses a table that doesn't have a row for each month or hour. `gap` is a line without a number above the last row,
// if there is one. `place` is the first column with loads.
[[noreturn]] void throwWrongNumberOfRows(const Table &table, const Rows &rows, const Line *gap, qsizetype place)
{
    if (gap)
        throwBadTable(*gap, place, Text::LoadsNumberExpected);
    if (!rows.empty()) {
        const QString found = GetResString(Text::LoadsRowsExpected)
                                  .arg(rows.front()->number).arg(rows.back()->number).arg(rows.size());
        const bool isHourly = rows.size() > size_t(maxRowsOfMonthlyTable);
        ::throwBadTable(isHourly ? GetResString(Text::HourlyFileNeedsWholeYear) + '\n' + found : found);
    }
    const auto withNumbers = std::ranges::find_if(table.lines, &Line::numbers);
    if (withNumbers != table.lines.end())
        throwBadTable(*withNumbers, Text::LoadsColumnsExpected);
    ::throwBadTable(GetResString(Text::UnrecognizedLoadsFileType) + ' ' + GetResString(Text::TableFormExpected));
}

// Returns the lines below the headings that have a number in the first column with loads. Ignores sums and extremes.
// Refuses the table if it doesn't have a row for each month or hour.
Rows findLoadRowsOrThrow(const Table &table, const Headings &headings, const std::vector<Column> &columns)
{
    const qsizetype place = firstPlace(columns);
    Rows rows;
    const Line *firstWithoutNumber = nullptr;
    for (const Line &line : std::span(table.lines).subspan(headings.end)) {
        // A row that begins with a word such as "Total" is never a load. Other words for sums and extremes can also
        // belong to a name: each row of loads may be labelled with the site "Twin Peaks". So they only mark a sum if it
        // follows a complete year whose last row has no such word.
        const bool followsCompleteYear = rows.size() >= table.neededRows();
        const bool isSumBelowLoads =
            followsCompleteYear && isSumOrExtreme(line.label()) && !isSumOrExtreme(rows.back()->label());
        if (beginsWithUsualSumWord(line) || isSumBelowLoads)
            continue;
        if (isNumber(line.cells.value(place))) {
            rows.push_back(&line);
        } else if (!firstWithoutNumber) {
            firstWithoutNumber = &line;
        }
    }
    if (rows.size() != table.neededRows()) {
        const bool isGap = firstWithoutNumber && !rows.empty() && firstWithoutNumber->number < rows.back()->number;
        throwWrongNumberOfRows(table, rows, isGap ? firstWithoutNumber : nullptr, place);
    }
    return rows;
}

// Refuses a table whose rows have numbers after the first `columnCount` columns. Then decimal commas may have been read
// as separators: "45,3,0,0" for two loads, 45.3 and 0.0.
void refuseNumbersInFurtherColumns(qsizetype columnCount, const Rows &rows)
{
    for (const Line *row : rows) {
        if (std::ranges::any_of(row->cells.mid(columnCount), isNumber))
            throwBadTable(*row, Text::LoadsColumnsExpected);
    }
}

// Refuses a table whose first column only numbers the rows. Call this for a table whose headings don't name the loads,
// because these numbers would be read as loads.
void refuseNumberedRows(const Rows &rows)
{
    const auto breaksCount = [](const Line *line, const Line *next) {
        return next->cells[0].toDouble() != line->cells[0].toDouble() + 1;
    };
    if (std::ranges::adjacent_find(rows, breaksCount) == rows.end())
        throwBadTable(*rows.front(), Text::LoadsColumnsExpected);
}

// Returns whether all rows are probably one number with a decimal comma. "45,3" looks like cooling 45 and heating 3.
bool areDecimalsInSecondColumn(const Table &table, const Rows &rows)
{
    const auto isOneNumber = [](const Line *row) { return cellNumber(row->text, DecimalMark::Comma).has_value(); };
    if (table.separator != ',' || !std::ranges::all_of(rows, isOneNumber))
        return false;
    // If all rows end with ",0", the cooling load is 45 in "45,0", whether the comma is a decimal mark or a separator.
    const auto hasZeroDecimal = [](const Line *row) { return row->cells.value(1) == u"0"; };
    if (std::ranges::all_of(rows, hasZeroDecimal))
        return false;
    const auto hasOneDecimal = [](const Line *row) { return row->cells.value(1).size() == 1; };
    const auto hasPaddedDecimals = [](const Line *row) { // as in "45,03", because no heating load is written as "03"
        return row->cells.value(1).size() > 1 && row->cells[1].startsWith('0');
    };
    return std::ranges::all_of(rows, hasOneDecimal) || std::ranges::any_of(rows, hasPaddedDecimals);
}

// Refuses a table without headings that probably has only one column of loads.
void refuseIfManyRowsLackColumns(const Table &table, const Rows &rows)
{
    const qsizetype columns = qsizetype(table.neededLoads().size());
    const auto lacksNumbers = [columns](const Line *row) { return row->numbers < columns; };
    // A few rows may lack a number by mistake. They are refused later, with their line.
    const bool manyLackNumbers = std::ranges::count_if(rows, lacksNumbers) > 1 + qsizetype(rows.size()) / 20;
    if (manyLackNumbers || areDecimalsInSecondColumn(table, rows))
        throwBadTable(*rows.front(), Text::LoadsColumnsExpected);
}

// Returns whether a cell begins with the name of a month after January, such as "Feb" or "march 2025".
bool namesMonthAfterJanuary(QStringView cell)
{
    const QStringView word(cell.begin(), std::ranges::find_if_not(cell, [](QChar c) { return c.isLetter(); }));
    for (int month = 2; month <= 12; ++month) {
        if (word.size() >= 3 && QLocale::c().monthName(month).startsWith(word, Qt::CaseInsensitive))
            return true;
    }
    return false;
}

// Returns whether a cell of the first row has a date that isn't at the beginning of the year.
bool hasDateAfterYearStart(QStringView cell, bool isMonthly)
{
    // Finds month and day, in any order: "2025-01-31" and "2025/1", "1/31/2025", "31.1.2025". Two digits in front are a
    // year only in "25-01-01". Otherwise they may be the day.
    static const QRegularExpression date(
        R"(^(?|(?:\d{4}|\d\d(?=-01-01))[-/](\d\d?)(?:[-/](\d\d?))?|(\d\d?)[-/](\d\d?)|(\d\d?)\.(\d\d?)\.\d))");
    const auto found = date.match(cell);
    const bool hasDate = found.captured(1).toInt() > 0 && !isNumber(cell);
    if (!hasDate)
        return false;
    const int first = found.captured(1).toInt(), second = std::max(found.captured(2).toInt(), 1);
    const int smaller = std::min(first, second), larger = std::max(first, second);
    const bool isNewYear = smaller == 1 && larger == 1;
    // The first row of a monthly table may have the last day of January: 1/31. But 1/5 may mean the first of May.
    const bool isInJanuary = smaller == 1 && larger > 12;
    return !isNewYear && !(isMonthly && isInJanuary);
}

// Refuses a table if a cell before its loads shows that the first row isn't for the beginning of the year.
void requireStartInJanuary(const Table &table, const Headings &headings, const std::vector<Column> &columns,
                           const Line &firstRow)
{
    for (qsizetype place = 0; place < firstPlace(columns); ++place) {
        const QStringView cell = firstRow.cells[place];
        const bool hasMonthNumbers = headings.texts.value(place).compare("month", Qt::CaseInsensitive) == 0,
                   isLaterMonth = hasMonthNumbers && cell.toInt() > 1 && cell.toInt() <= 12;
        if (isLaterMonth || namesMonthAfterJanuary(cell) || hasDateAfterYearStart(cell, table.isMonthly))
            throwBadTable(firstRow, place, Text::LoadsBeginInJanuary);
    }
}

struct ColumnUnits {
    std::vector<double> perKBtu; // for each column with loads: how many of its unit make one kBtu, or one kBtu/h
    bool isAnyNamed;             // false if the table names no unit at all, so that its loads are in English units
};

// Returns the units that titles and notes name for the whole table: all lines above the headings, and lines with a
// single text. Each unit is given as a factor: how many of them make one kBtu.
QList<double> unitFactorsInAllTitles(const Table &table, const Headings &headings)
{
    QList<double> factors;
    for (size_t i = 0; i < table.lines.size(); ++i) {
        const Line &line = table.lines[i];
        if (line.numbers > 0 || (i >= headings.begin && line.filled() > 1))
            continue;
        for (const QStringView cell : line.cells)
            factors.append(unitFactorsInTitle(cell.toString()));
    }
    return factors;
}

// Returns the units that the headings of these columns name. Each unit is given as a factor: how many of them make one
// kBtu.
QList<double> unitFactorsInHeadings(const Headings &headings, const std::vector<Column> &columns)
{
    QList<double> factors;
    for (const Column &column : columns) {
        if (const auto unit = headings.at(column.place).unit)
            factors.append(unit->perKBtu);
    }
    return factors;
}

// Returns the unit of columns whose headings name none: the unit that the table names elsewhere, or kBtu if it names
// none. Returns nothing if it names several units, or one that can't be used. Each unit is given as a factor: how many
// of them make one kBtu.
std::optional<double> commonFactorOrKBtu(const QList<double> &namedFactors)
{
    constexpr double kBtu = 1, unusable = 0;
    if (namedFactors.isEmpty())
        return kBtu;
    const double first = namedFactors.front();
    const bool areAllEqual = namedFactors.count(first) == namedFactors.size();
    return areAllEqual && first != unusable ? std::optional(first) : std::nullopt;
}

// Returns whether a column with this figure can have its loads in this unit.
bool isUnitPossible(const Heading::Unit &unit, std::optional<Heading::Figure> figure)
{
    // A peak in kWh is the load of one hour, and the same number in kW. But a month's total can't be in kW.
    const bool isTotalInPower = figure == Heading::Total && unit.figure != Heading::Total;
    return unit.isReadable() && !isTotalInPower;
}

// Returns the unit of each column with loads, as a factor: how many of this unit make one kBtu. If the column's heading
// names no unit, the unit of the whole table is used, or else the unit of the other columns, or else kBtu. Refuses the
// table if a unit can't be that of its column, such as kW for a month's total, or if it isn't clear which unit to use.
ColumnUnits findUnitsOrThrow(const Table &table, const Headings &headings, const std::vector<Column> &columns)
{
    QList<double> namedFactors = unitFactorsInAllTitles(table, headings);
    if (namedFactors.isEmpty())
        namedFactors = unitFactorsInHeadings(headings, columns);
    const std::optional<double> factorWithoutOwnUnit = commonFactorOrKBtu(namedFactors); // empty if unclear

    ColumnUnits units{.perKBtu = {}, .isAnyNamed = !namedFactors.isEmpty()};
    for (size_t column = 0; column < columns.size(); ++column) {
        const qsizetype place = columns[column].place;
        const auto ownUnit = headings.at(place).unit;
        if (ownUnit) {
            if (!isUnitPossible(*ownUnit, table.neededLoads()[column].figure))
                throwBadTable(table.lines[headings.begin], place, Text::LoadsUnitExpected);
            units.perKBtu.push_back(ownUnit->perKBtu);
        } else {
            if (!factorWithoutOwnUnit) // no single line is wrong, so the message names the first one
                throwBadTable(table.lines[0], place, Text::LoadsUnitExpected);
            units.perKBtu.push_back(*factorWithoutOwnUnit);
        }
    }
    return units;
}

// Returns a text for each column that may not have the right load, so that the user can check it, such as "Cooling:
// Solar heat gain (kW)".
QStringList findColumnDoubts(const Table &table, const Headings &headings, const std::vector<Column> &columns,
                             const Line &firstRow)
{
    QStringList doubts;
    for (size_t column = 0; column < columns.size(); ++column) {
        const auto &[place, headingOfRival] = columns[column]; // a rival is another column that may have this load
        const NeededLoad &load = table.neededLoads()[column];
        const QString words = headings.texts.value(place);
        if (words.isEmpty()) { // without a heading, the column is named by the place of its first load
            doubts.append(GetResString(Text::LoadsLineAndColumn).arg(firstRow.number).arg(place + 1) + ' ' +
                          GetResString(load.name));
            continue;
        }
        const Heading heading(words);
        const bool hasSide = heading.side.has_value(); // the right one, or the table would have been refused
        const bool isClear = hasSide && !heading.hasUnusualWords && headingOfRival.isEmpty();
        if (isClear)
            continue;
        const QString used = GetResString(textList::sides[load.side]) + ": " + words;
        doubts.append(headingOfRival.isEmpty() ? used
                                               : GetResString(Text::LoadsNotTakenFrom).arg(used, headingOfRival));
    }
    return doubts;
}

// Returns whether "18.600" probably means 18600, although commas separate the cells. Some spreadsheets show whole
// numbers so, and also save them so. In W or Btu/h, 18.6 would be a very small load. But if the table also has
// thousands without a point, the point marks decimals.
bool doPointsProbablyMarkThousands(const std::vector<LoadCell> &loads, const ColumnUnits &units)
{
    const bool isAnyInSmallUnit = std::ranges::any_of(units.perKBtu, [](double perKBtu) { return perKBtu > 1; });
    const auto isPlainThousand = [](const LoadCell &load) { return load.number.toInt() >= 1000; };
    return isAnyInSmallUnit && std::ranges::none_of(loads, isPlainThousand);
}

// Returns the decimal mark of the loads: point or comma. Refuses the table if this isn't clear.
//
// Earlier versions read every "20.888" between commas as 20.888. Pass true as `asLenientAsEarlierVersions` for the
// table of a saved project, so that its loads remain the same.
DecimalMark findDecimalMarkOrThrow(const Table &table, const std::vector<Column> &columns, const Rows &rows,
                                   const ColumnUnits &units, bool asLenientAsEarlierVersions)
{
    std::vector<LoadCell> cells;
    cells.reserve(rows.size() * columns.size());
    for (const Line *row : rows) {
        for (const Column &column : columns)
            cells.push_back({row->cells.value(column.place), row->number, column.place + 1});
    }
    const bool hasCommasBetweenCells = table.separator == ',';
    const auto fitsPoint = [](const LoadCell &cell) { return cellNumber(cell.number, DecimalMark::Point).has_value(); };
    if (asLenientAsEarlierVersions && hasCommasBetweenCells && std::ranges::all_of(cells, fitsPoint))
        return DecimalMark::Point;
    // If all loads can be read with both marks, "18,600" may be 18.6 or 18600. Between semicolons it is 18.6, because
    // spreadsheets use them as separators if the comma is the decimal mark. Between commas, "18.600" is usually 18.6.
    // Any other such number isn't clear, and decimalMarkOrThrow refuses the table.
    const bool isPointUnclear = doPointsProbablyMarkThousands(cells, units);
    const auto usualMark = [&](QStringView number) -> std::optional<DecimalMark> {
        if (hasCommasBetweenCells)
            return isPointUnclear && number.contains('.') ? std::nullopt : std::optional(DecimalMark::Point);
        const bool isDecimalComma = table.separator == ';' && number.contains(',');
        return isDecimalComma ? std::optional(DecimalMark::Comma) : std::nullopt;
    };
    return decimalMarkOrThrow(cells, usualMark, hasCommasBetweenCells);
}

// Returns the loads of all rows, converted to kBtu and kBtu/h. `unitsPerKBtu` says for each column how many of its unit
// make one kBtu. All loads must be numbers with this decimal mark. Refuses negative loads, because cooling and heating
// are both expected as positive numbers.
std::vector<std::array<double, 4>> readLoadsOrThrow(const Rows &rows, const std::vector<Column> &columns,
                                                    const std::vector<double> &unitsPerKBtu, DecimalMark mark)
{
    std::vector<std::array<double, 4>> loads(rows.size());
    for (size_t column = 0; column < columns.size(); ++column) {
        const qsizetype place = columns[column].place;
        double largest = 0;
        for (size_t row = 0; row < rows.size(); ++row) {
            const double load = *cellNumber(rows[row]->cells[place], mark) / unitsPerKBtu[column];
            loads[row][column] = load;
            largest = std::max(largest, load);
        }
        for (size_t row = 0; row < rows.size(); ++row) {
            double &load = loads[row][column];
            const double roundingError = largest / 1000; // of the program that wrote the table
            if (load < -roundingError)
                throwBadTable(*rows[row], place, Text::LoadsPositiveExpected);
            load = std::max(load, 0.0);
        }
    }
    return loads;
}

// Returns how many columns there are up to the last one that has a heading.
qsizetype columnsWithHeadings(const Headings &headings)
{
    const auto last = std::ranges::find_if_not(headings.texts.rbegin(), headings.texts.rend(), &QString::isEmpty);
    return headings.texts.rend() - last;
}

// Reads a table of monthly or hourly loads from the lines of a file. Before that, finds the columns and rows with
// loads, and refuses a table that could be misread.
//
// Pass true as `asLenientAsEarlierVersions` for the table of a saved project, because this project must still open.
// Three checks that earlier versions didn't have are then left out.
LoadsTable parseLoadsTableOrThrow(const QStringList &lines, bool asLenientAsEarlierVersions)
{
    const Table table = splitTable(lines);
    const Headings headings = findHeadings(table);
    std::vector<Column> columns = findColumnsByNameOrThrow(table, headings);
    const bool doHeadingsNameLoads = !columns.empty();
    if (!doHeadingsNameLoads)
        columns = firstColumnsOrThrow(table, headings, asLenientAsEarlierVersions);
    const Rows rows = findLoadRowsOrThrow(table, headings, columns);

    // Numbers in further columns may show that decimal commas were read as separators.
    const qsizetype expectedColumns = doHeadingsNameLoads ? columnsWithHeadings(headings) : qsizetype(columns.size());
    refuseNumbersInFurtherColumns(expectedColumns, rows);
    if (!doHeadingsNameLoads)
        refuseNumberedRows(rows);
    if (headings.texts.isEmpty() && !asLenientAsEarlierVersions)
        refuseIfManyRowsLackColumns(table, rows);
    requireStartInJanuary(table, headings, columns, *rows.front());

    const ColumnUnits units = findUnitsOrThrow(table, headings, columns);
    const DecimalMark mark = findDecimalMarkOrThrow(table, columns, rows, units, asLenientAsEarlierVersions);
    return {.rows = readLoadsOrThrow(rows, columns, units.perKBtu, mark),
            .namesUnit = units.isAnyNamed,
            .columnDoubts = findColumnDoubts(table, headings, columns, *rows.front())};
}

}

LoadsTable readLoadsTable(const QString &path, bool asLenientAsEarlierVersions)
{
    const QStringList lines = readLines(path);
    try {
        return parseLoadsTableOrThrow(lines, asLenientAsEarlierVersions);
    } catch (const RuntimeError &error) {
        throw RuntimeError::withMessage(error.number(), error.message() + "\n\n" + path);
    }
}
