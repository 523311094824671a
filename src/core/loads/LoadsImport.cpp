#include "LoadsImport.h"

#include "MonthlyLoads.h"

#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"

#include <QLocale>
#include <cmath>
#include <optional>

LoadsFileType loadsFileType(const QString &path)
{
    const QString ending = path.right(3).toLower();
    if (ending == "gth")
        return LoadsFileType::SystemAnalyzer;
    if (QStringList{"gt1", "gt2", "gt3", "gt4"}.contains(ending))
        return LoadsFileType::Trace700;
    return ending == "csv" ? LoadsFileType::Csv : ending == "aps" ? LoadsFileType::Aps : LoadsFileType::Unknown;
}

static RuntimeError refusal(Text uiString, const QString &path)
{
    return RuntimeError::worded(RuntimeError::TypeMismatch, modResource::GetResString(uiString) + "\n\n" + path);
}

// What stands between the commas of a line. Double quotes around it fall away; commas inside them belong to the text.
static QList<QStringView> cellsOf(QStringView line)
{
    QList<QStringView> cells;
    qsizetype next = 0;
    do {
        while (next < line.size() && line[next].isSpace())
            ++next;
        const bool quoted = next < line.size() && line[next] == '"';
        const qsizetype begin = next + quoted;
        const qsizetype end = quoted ? line.indexOf('"', begin) : line.indexOf(',', begin);
        cells.append(line.mid(begin, end < 0 ? -1 : end - begin).trimmed());
        next = end < 0 ? -1 : line.indexOf(',', end);
    } while (next++ >= 0);
    return cells;
}

// A Trane file is a sequence of items, with commas and line ends between them alike.
class ItemReader
{
public:
    explicit ItemReader(const QStringList &lines)
    {
        for (const QString &line : lines) {
            for (const QStringView item : cellsOf(line))
                m_items.append(item.toString());
        }
    }

    QString text()
    {
        if (m_next >= m_items.size())
            throw RuntimeError(RuntimeError::EndOfFile);
        return m_items[m_next++];
    }

    double number()
    {
        const QString item = text();
        bool whole = false;
        const double value = item.toDouble(&whole);
        if (whole && std::isfinite(value))
            return value;
        return item.isEmpty() ? 0 : localNumber(item);
    }

private:
    QStringList m_items;
    qsizetype m_next = 0;
};

static void readTrane(ItemReader file, ImportedLoads &loads)
{
    const auto readTable = [&](auto &months, Sides<double> &year) {
        for (int side : {cooling, heating}) {
            for (auto &month : months)
                month[side] = file.number();
            year[side] = file.number();
        }
    };
    file.text(); // label
    readTable(loads.totalLoads, loads.yearTotal);
    while (file.text().isEmpty()) // blank lines, then another label
        ;
    readTable(loads.peakLoads, loads.peakMax);
}

struct LoadsTable {
    bool metric = false;
    std::vector<std::array<double, 4>> rows;
    size_t columns = 4; // that every row has
};

static std::optional<double> cellNumber(QStringView cell)
{
    bool whole = false;
    const double value = QLocale::c().toDouble(cell, &whole); // "18,600" from a spreadsheet is one number
    return whole && std::isfinite(value) ? std::optional(value) : std::nullopt;
}

static LoadsTable readTable(const QString &path)
{
    LoadsTable table;
    for (const QString &line : readLines(path)) {
        std::array<double, 4> row{};
        size_t column = 0;
        for (const QStringView cell : cellsOf(line)) {
            const auto value = cellNumber(cell);
            if (!value && column == 0 && cell.compare(u"Metric", Qt::CaseInsensitive) == 0)
                table.metric = true;
            if (!value || column == row.size())
                break;
            row[column++] = *value;
        }
        if (column == 0) // a heading
            continue;
        table.columns = std::min(table.columns, column);
        table.rows.push_back(row);
    }
    return table;
}

static std::vector<Sides<double>> hoursOf(const LoadsTable &table, const QString &path)
{
    if (table.columns < 2)
        throw refusal(Text::UnrecognizedLoadsFileType, path);
    std::vector<Sides<double>> hours;
    hours.reserve(table.rows.size());
    const double unit = table.metric ? 0.2931 : 1;
    for (const auto &row : table.rows)
        hours.push_back({row[0] / unit, row[1] / unit});
    return hours;
}

std::vector<Sides<double>> readHourlyLoads(const QString &path)
{
    if (loadsFileType(path) == LoadsFileType::Aps)
        throw RuntimeError(RuntimeError::FileNotFound, "APS results library"); // only that reads them
    return hoursOf(readTable(path), path);
}

static void sumUpHours(ImportedLoads &loads)
{
    size_t hour = 0;
    for (int month = 0; month < 12; ++month) {
        for (const size_t end = hour + 24 * daysInMonth[month]; hour < end; ++hour) {
            for (int side : {cooling, heating}) {
                const double load = loads.hourlyLoads[hour][side];
                loads.totalLoads[month][side] += load;
                loads.peakLoads[month][side] = std::max(loads.peakLoads[month][side], load * 1000);
            }
        }
    }
}

static void readCsv(const QString &path, ImportedLoads &loads)
{
    const LoadsTable table = readTable(path);
    if (table.rows.size() < 12 || (table.rows.size() == 12 && table.columns < 4))
        throw refusal(Text::UnrecognizedLoadsFileType, path);
    if (table.rows.size() > 12) {
        loads.hourlyLoads = hoursOf(table, path);
        return;
    }
    const double unit = table.metric ? 0.2931 : 1;
    for (int month = 0; month < 12; ++month) {
        for (int side : {cooling, heating}) {
            loads.totalLoads[month][side] = table.rows[month][2 * side] / unit;
            loads.peakLoads[month][side] = table.rows[month][2 * side + 1] * 1000 / unit;
        }
    }
}

ImportedLoads readLoadsFile(const QString &path)
{
    ImportedLoads loads;
    loads.path = path;
    loads.type = loadsFileType(path);
    switch (loads.type) {
    case LoadsFileType::Unknown:
        throw refusal(Text::UnrecognizedLoadsFileType, path);
    case LoadsFileType::SystemAnalyzer:
    case LoadsFileType::Trace700:
        try {
            readTrane(ItemReader(readLines(path)), loads);
        } catch (const RuntimeError &error) {
            throw RuntimeError(RuntimeError::Number(error.number()), path);
        }
        break;
    case LoadsFileType::Csv:
        readCsv(path, loads);
        break;
    case LoadsFileType::Aps:
        loads.hourlyLoads = readHourlyLoads(path);
        break;
    }
    if (!loads.hourlyLoads.empty()) {
        if (loads.hourlyLoads.size() != 8760)
            throw refusal(Text::HourlyFileNeedsWholeYear, path);
        sumUpHours(loads);
    }
    for (int side : {cooling, heating}) {
        const LoadFigures figures = loadFigures(loads, side);
        if (loads.type != LoadsFileType::SystemAnalyzer && loads.type != LoadsFileType::Trace700) {
            loads.yearTotal[side] = figures.yearTotal;
            loads.peakMax[side] = figures.peakMax;
        }
        loads.eqvHours[side] = loads.peakMax[side] > 0 ? 1000 * figures.yearTotal / loads.peakMax[side] : 0;
    }
    return loads;
}

void setImportedLoads(Zone &zone, const ImportedLoads &loads)
{
    setMonthlyLoads(zone, loads, loads.eqvHours);
    if (!loads.hourlyLoads.empty()) {
        zone.hourlyLoads = loads.hourlyLoads;
        zone.hourlyLoadsFile = loads.path;
    }
}
