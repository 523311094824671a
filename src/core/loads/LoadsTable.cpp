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

using modResource::GetResString;

namespace {

constexpr size_t months = 12, hours = hoursPerYear;

struct Line {
    qsizetype number; // the number of the line in the file, counted from 1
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

struct Column {
    qsizetype place; // the column's index in the file
    QString other;   // the heading of another column that may have been meant; empty if there is none
    double perKBtu = 1; // see Heading::Unit
};

// Returns whether a line is labelled as a sum, a mean or an extreme, such as "Total" or "Peak". Such lines are ignored
// everywhere in the table. Only a few words are recognised, because rows of loads can begin with a label, too, such as
// the name of the site. For the lines after a complete year, isSumOrExtreme recognises more words.
bool hasSumLabel(const Line &line)
{
    static const QRegularExpression word("^(total|sum|year|annual|max|peak|average|mean)",
                                         QRegularExpression::CaseInsensitiveOption);
    return !line.cells[0].isEmpty() && line.cells[0][0].isLetter() && word.match(line.cells[0]).hasMatch();
}

bool namesSide(const Line &line)
{
    const bool title = line.filled() == 1 && line.cells[0].left(line.cells[0].indexOf('(')).trimmed().count(' ') > 1;
    const auto hasSide = [](QStringView cell) { return !cell.isEmpty() && Heading(cell.toString()).side.has_value(); };
    return line.numbers == 0 && !title && std::ranges::any_of(line.cells, hasSide);
}

// Returns whether this cell of the first row shows that the table doesn't begin in January: the cell has the name of
// another month, or a date that isn't at the beginning of the year.
bool isAfterStartOfYear(QStringView cell, bool isMonthly)
{
    const QStringView word(cell.begin(), std::ranges::find_if_not(cell, [](QChar c) { return c.isLetter(); }));
    for (int month = 2; month <= 12; ++month) {
        if (word.size() >= 3 && QLocale::c().monthName(month).startsWith(word, Qt::CaseInsensitive))
            return true;
    }
    static const QRegularExpression date(
        R"(^(?|\d{4}[-/](\d\d?)(?:[-/](\d\d?))?|(\d\d?)[-/](\d\d?)|(\d\d?)\.(\d\d?)\.\d))");
    const auto found = date.match(cell);
    if (found.captured(1).toInt() == 0 || isNumber(cell))
        return false;
    const int first = found.captured(1).toInt(), second = std::max(found.captured(2).toInt(), 1);
    // The year begins with 1/1. The first row of a monthly table may also have a date such as 1/31. But 1/5 is refused,
    // because it may mean the first of May.
    const int larger = std::max(first, second);
    return std::min(first, second) != 1 || (larger != 1 && !(isMonthly && larger > 12));
}

class TableReader
{
public:
    TableReader(const QStringList &lines, bool forSavedProject)
        : m_forSavedProject(forSavedProject), m_separator(detectSeparator(lines)),
          m_text(joinSplitRows(lines, m_separator))
    {
        for (qsizetype i = 0; i < m_text.size(); ++i) {
            Cells cells = cellsOf(m_text[i], m_separator);
            const qsizetype numbers = std::ranges::count_if(cells, isNumber);
            if (Line line{i + 1, std::move(cells), numbers}; line.filled() > 0)
                m_lines.push_back(std::move(line));
        }
    }

    LoadsTable read()
    {
        m_monthly = std::ranges::count_if(m_lines, &Line::numbers) < 4 * qsizetype(months);
        findHeadings();
        const bool named = chooseColumnsByNameIfAllNamed();
        if (!named)
            chooseColumnsByOrder();
        findRows();
        refuseIfTooManyNumbers(named);
        if (m_headings.isEmpty() && !m_forSavedProject)
            refuseIfColumnsAreMissing();
        requireStartInJanuary();
        const bool namesUnit = findUnitsOrAssumeEnglish();
        return {loads(), namesUnit, columnDoubts()};
    }

private:
    void findHeadings();
    bool chooseColumnsByNameIfAllNamed();
    void chooseColumnsByOrder();
    void findRows();
    void refuseIfTooManyNumbers(bool named) const;
    void refuseIfColumnsAreMissing() const;
    void requireStartInJanuary() const;
    bool findUnitsOrAssumeEnglish();
    QStringList columnDoubts() const;
    DecimalMark decimalMark() const;
    std::vector<std::array<double, 4>> loads() const;

    size_t columnCount() const { return m_monthly ? 4 : 2; }
    int sideOf(size_t column) const { return int(m_monthly ? column / 2 : column); }
    bool isTotal(size_t column) const { return m_monthly && column % 2 == 0; }
    Heading::Figure figureOf(size_t column) const { return isTotal(column) ? Heading::Total : Heading::Peak; }
    Heading headingAt(qsizetype place) const { return Heading(m_headings.value(place)); }

    const bool m_forSavedProject;
    const QChar m_separator;
    const QStringList m_text;
    std::vector<Line> m_lines; // all lines except blank ones
    // The indexes of the first line with headings and of the first line after the headings.
    size_t m_headBegin = 0, m_headEnd = 0;
    QStringList m_headings; // the heading of each column; headings of several lines are joined
    bool m_monthly = false;
    std::vector<Column> m_columns;    // the columns with loads, in the order of LoadsTable::rows
    std::vector<const Line *> m_rows; // the lines with loads
};

// Finds the headings. They begin with the last line above the loads that names cooling or heating. If no line names
// them, the lines right above the loads are the headings.
void TableReader::findHeadings()
{
    std::optional<size_t> named;
    for (size_t i = 0, withNumbers = 0; i < m_lines.size() && withNumbers < months; ++i) {
        withNumbers += m_lines[i].numbers > 0;
        if (namesSide(m_lines[i])) {
            named = i;
            withNumbers = 0;
        }
    }
    const auto isLoads = [named](const Line &line) { return named ? line.numbers > 0 : isNumber(line.cells[0]); };
    m_headEnd = size_t(std::find_if(m_lines.begin() + qsizetype(named.value_or(0)), m_lines.end(), isLoads)
                       - m_lines.begin());
    m_headBegin = named.value_or(m_headEnd);
    const auto heads = [this](const Line &line) { return line.numbers == 0 && size_t(line.filled()) >= columnCount(); };
    while (!named && m_headBegin > 0 && heads(m_lines[m_headBegin - 1]))
        --m_headBegin;

    for (size_t i = m_headBegin; i < m_headEnd; ++i) {
        const Cells &cells = m_lines[i].cells;
        m_headings.resize(std::max(m_headings.size(), cells.size()));
        for (qsizetype place = 0; place < cells.size(); ++place) {
            // A heading such as "Cooling" may stand above two columns, "Total" and "Peak". Its cell is merged then, and
            // the file has the word only in the first of the two columns.
            const bool merged = i > m_headBegin && place > 0 && m_headings[place].isEmpty() && !cells[place].isEmpty();
            if (merged)
                m_headings[place] = m_lines[m_headBegin].cells.value(place - 1).toString();
            m_headings[place] += ' ' + cells[place].toString().replace(R"("")", "\"");
            m_headings[place] = m_headings[place].trimmed();
        }
    }
}

// Chooses the columns whose headings name the loads. Returns false if the headings don't name all loads. Refuses the
// table if two columns fit equally well.
bool TableReader::chooseColumnsByNameIfAllNamed()
{
    std::vector<Heading> headings(m_headings.begin(), m_headings.end());
    for (size_t column = 0; column < columnCount(); ++column) {
        std::vector<size_t> places;
        for (size_t place = 0; place < headings.size(); ++place) {
            const Heading &heading = headings[place];
            if (heading.side == sideOf(column) && !heading.isOtherThanLoad
                && (!m_monthly || heading.figure == figureOf(column)))
                places.push_back(place);
        }
        const auto doubt = [&](size_t place) { return headings[place].doubt; };
        std::ranges::stable_sort(places, {}, doubt);
        if (places.size() > 1 && doubt(places[0]) == doubt(places[1])) {
            ::throwBadTable(GetResString(Text::LoadsColumnsAlike).arg(places[0] + 1).arg(places[1] + 1),
                            m_lines[m_headBegin].number);
        }
        if (places.empty())
            return false;
        const auto couldBeMeant = [&](size_t place) {
            const auto &unit = headings[place].unit;
            return place != places[0] && (unit ? unit->perKBtu > 0 : !headings[places[0]].unit);
        };
        const auto other = std::ranges::find_if(places, couldBeMeant);
        m_columns.push_back({qsizetype(places[0]), other == places.end() ? QString() : m_headings[qsizetype(*other)]});
    }
    return true;
}

// Uses the first columns of the file for the loads, in the usual order. This serves tables whose headings don't name
// all loads. Refuses the table if a heading contradicts this order.
void TableReader::chooseColumnsByOrder()
{
    m_columns.clear();
    const bool othersNameSides = !m_headings.isEmpty() && namesSide(m_lines[m_headBegin]);
    for (size_t column = 0; column < columnCount(); ++column) {
        const qsizetype place = qsizetype(column);
        const Heading heading = headingAt(place);
        const bool isOther = m_headings.value(place).isEmpty()
            || (!heading.side && heading.hasUnusualWords && !m_forSavedProject); // such as "Ventilation"
        if (heading.time || heading.isOtherThanLoad || (othersNameSides && isOther) ||
            heading.side.value_or(sideOf(column)) != sideOf(column) ||
            (m_monthly && heading.figure.value_or(figureOf(column)) != figureOf(column)))
            throwBadTable(m_lines[m_headBegin], Text::LoadsColumnsExpected);
        m_columns.push_back({place});
    }
}

void TableReader::findRows()
{
    const qsizetype first = std::ranges::min(m_columns, {}, &Column::place).place;
    const Line *passed = nullptr, *gap = nullptr;
    for (size_t i = m_headEnd; i < m_lines.size(); ++i) {
        const Line &line = m_lines[i];
        const bool complete = m_rows.size() >= (m_monthly ? months : hours);
        if (hasSumLabel(line) || (complete && isSumOrExtreme(line.label()) && !isSumOrExtreme(m_rows.back()->label())))
            continue;
        if (isNumber(line.cells.value(first))) {
            m_rows.push_back(&line);
            gap = passed;
        } else if (!passed) {
            passed = &line;
        }
    }
    if (m_rows.size() == (m_monthly ? months : hours))
        return;
    if (gap)
        throwBadTable(*gap, first, Text::LoadsNumberExpected);
    if (!m_rows.empty()) {
        const QString found = GetResString(Text::LoadsRowsExpected)
                                  .arg(m_rows.front()->number).arg(m_rows.back()->number).arg(m_rows.size());
        const bool isHourly = m_rows.size() > size_t(maxRowsOfMonthlyTable);
        ::throwBadTable(isHourly ? GetResString(Text::HourlyFileNeedsWholeYear) + '\n' + found : found);
    }
    const auto some = std::ranges::find_if(m_lines, &Line::numbers);
    if (some == m_lines.end())
        ::throwBadTable(GetResString(Text::UnrecognizedLoadsFileType) + ' ' + GetResString(Text::TableFormExpected));
    throwBadTable(*some, Text::LoadsColumnsExpected);
}

// Refuses a table whose rows have more numbers than expected, because decimal commas may have been read as separators.
//
// Pass true as `named` if the columns were chosen by their headings. Otherwise a table is also refused if its first
// column only numbers the rows, because these numbers would be read as loads.
void TableReader::refuseIfTooManyNumbers(bool named) const
{
    qsizetype known = named ? m_headings.size() : qsizetype(columnCount());
    while (named && m_headings[known - 1].isEmpty())
        --known;
    for (const Line *row : m_rows) {
        if (std::ranges::any_of(row->cells.mid(known), isNumber))
            throwBadTable(*row, Text::LoadsColumnsExpected);
    }
    const auto breaksCount = [](const Line *line, const Line *next) {
        return next->cells[0].toDouble() != line->cells[0].toDouble() + 1;
    };
    if (!named && std::ranges::adjacent_find(m_rows, breaksCount) == m_rows.end())
        throwBadTable(*m_rows.front(), Text::LoadsColumnsExpected);
}

// Refuses a table that probably has only one column of loads. There are two signs of this. Either many lines have too
// few numbers, or the column has decimal commas, so that it looks like two columns: "45,3" looks like cooling 45 and
// heating 3.
void TableReader::refuseIfColumnsAreMissing() const
{
    const auto lacksNumbers = [this](const Line *row) { return row->numbers < qsizetype(columnCount()); };
    const bool manyLackNumbers = std::ranges::count_if(m_rows, lacksNumbers) > 1 + qsizetype(m_rows.size()) / 20;

    const auto isOneNumber = [this](const Line *row) {
        return cellNumber(m_text[row->number - 1], DecimalMark::Comma).has_value();
    };
    const auto hasOneDecimal = [](const Line *row) { return row->cells.value(1).size() == 1; };
    const auto hasPaddedDecimals = [](const Line *row) { // as in "45,03"
        return row->cells.value(1).size() > 1 && row->cells[1].startsWith('0');
    };
    const auto hasZeroDecimal = [](const Line *row) { return row->cells.value(1) == u"0"; };
    // If all rows end with ",0", as in "45,0", the commas are no reason to refuse the table. The cooling load is 45
    // then, whether the comma is a decimal mark or separates cooling from heating.
    const bool hasHeating = !std::ranges::all_of(m_rows, hasZeroDecimal);
    const bool haveDecimalCommas = m_separator == ',' && hasHeating && std::ranges::all_of(m_rows, isOneNumber) &&
        (std::ranges::all_of(m_rows, hasOneDecimal) || std::ranges::any_of(m_rows, hasPaddedDecimals));
    if (manyLackNumbers || haveDecimalCommas)
        throwBadTable(*m_rows.front(), Text::LoadsColumnsExpected);
}

void TableReader::requireStartInJanuary() const
{
    const Line &first = *m_rows.front();
    for (qsizetype place = 0; place < std::ranges::min(m_columns, {}, &Column::place).place; ++place) {
        const QStringView cell = first.cells[place];
        const bool monthNumber = m_headings.value(place).compare("month", Qt::CaseInsensitive) == 0;
        if (isAfterStartOfYear(cell, m_monthly) || (monthNumber && cell.toInt() > 1 && cell.toInt() <= 12))
            throwBadTable(first, place, Text::LoadsBeginInJanuary);
    }
}

// Finds the unit of each column of loads. If the column's heading names no unit, the unit in the table's title is used,
// or else the unit of the other columns. Returns false if the table names no unit at all.
bool TableReader::findUnitsOrAssumeEnglish()
{
    QList<double> ofTitle, ofColumns;
    for (size_t i = 0; i < m_lines.size(); ++i) {
        const bool isTitle = m_lines[i].numbers == 0 && (i < m_headBegin || m_lines[i].filled() == 1);
        for (const QStringView cell : isTitle ? m_lines[i].cells : Cells()) {
            for (const Heading::Unit &unit : unitsOfTitle(cell.toString()))
                ofTitle.append(unit.perKBtu);
        }
    }
    for (const Column &column : m_columns) {
        if (const auto unit = headingAt(column.place).unit)
            ofColumns.append(unit->perKBtu);
    }
    const QList<double> &usual = ofTitle.isEmpty() ? ofColumns : ofTitle;
    const double common = usual.isEmpty() ? 1 : usual.count(usual[0]) == usual.size() ? usual[0] : 0;
    for (size_t column = 0; column < m_columns.size(); ++column) {
        auto &[place, other, perKBtu] = m_columns[column];
        const auto unit = headingAt(place).unit;
        perKBtu = unit ? unit->perKBtu : common;
        if (perKBtu == 0 || (unit && isTotal(column) && unit->figure != Heading::Total))
            throwBadTable(m_lines[unit ? m_headBegin : 0], place, Text::LoadsUnitExpected);
    }
    return !usual.isEmpty();
}

QStringList TableReader::columnDoubts() const
{
    constexpr std::array ofMonths{Text::TotalCoolingLoads, Text::PeakCoolingLoads, Text::TotalHeatingLoads,
                                  Text::PeakHeatingLoads};
    QStringList lines;
    for (size_t column = 0; column < m_columns.size(); ++column) {
        const auto &[place, other, perKBtu] = m_columns[column];
        const QString words = m_headings.value(place);
        if (words.isEmpty()) {
            lines.append(GetResString(Text::LoadsLineAndColumn).arg(m_rows.front()->number).arg(place + 1) + ' ' +
                         GetResString(m_monthly ? ofMonths[column] : textList::sides[column]));
            continue;
        }
        const Heading heading(words);
        if (heading.side && !heading.hasUnusualWords && other.isEmpty())
            continue;
        QString line = GetResString(textList::sides[sideOf(column)]) + ": " + words;
        if (!other.isEmpty())
            line = GetResString(Text::LoadsNotTakenFrom).arg(line, other);
        lines.append(line);
    }
    return lines;
}

DecimalMark TableReader::decimalMark() const
{
    std::vector<LoadCell> cells;
    cells.reserve(m_rows.size() * m_columns.size());
    for (const Line *row : m_rows) {
        for (const Column &column : m_columns)
            cells.push_back({row->cells.value(column.place), row->number, column.place + 1});
    }
    const auto byPoint = [](const LoadCell &cell) { return cellNumber(cell.number, DecimalMark::Point).has_value(); };
    if (m_separator == ',' && std::ranges::all_of(cells, byPoint))
        return DecimalMark::Point;
    return decimalMarkOf(cells, [this](QStringView number) {
        return m_separator == ';' && number.contains(',') ? std::optional(DecimalMark::Comma) : std::nullopt;
    });
}

std::vector<std::array<double, 4>> TableReader::loads() const
{
    const DecimalMark mark = decimalMark();
    std::vector<std::array<double, 4>> rows(m_rows.size());
    for (size_t column = 0; column < m_columns.size(); ++column) {
        const auto &[place, other, perKBtu] = m_columns[column];
        double largest = 0;
        for (size_t row = 0; row < rows.size(); ++row)
            largest = std::max(largest, rows[row][column] = *cellNumber(m_rows[row]->cells[place], mark) / perKBtu);
        for (size_t row = 0; row < rows.size(); ++row) {
            double &load = rows[row][column];
            // A table with negative loads is refused, although some programs write all cooling or all heating loads
            // with a minus. But tiny negative numbers are only rounding errors of other programs. They become 0.
            if (load < -largest / 1000)
                throwBadTable(*m_rows[row], place, Text::LoadsPositiveExpected);
            load = std::max(load, 0.0);
        }
    }
    return rows;
}

}

LoadsTable readLoadsTable(const QString &path, bool forSavedProject)
{
    const QStringList lines = readLines(path);
    try {
        return TableReader(lines, forSavedProject).read();
    } catch (const RuntimeError &error) {
        throw RuntimeError::withMessage(error.number(), error.message() + "\n\n" + path);
    }
}
