#include "LoadsImport.h"

#include "Cells.h"
#include "LoadsTable.h"
#include "MonthlyLoads.h"

#include "core/base/Arithmetic.h"
#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"

#include <algorithm>
#include <cmath>

using modResource::GetResString;

static constexpr double BtuPerKBtu = 1000; // MonthlyLoads has totals in kBtu, but peaks in Btu/h

LoadsFileType loadsFileType(const QString &path)
{
    const QString ending = path.right(3).toLower();
    if (ending == "gth")
        return LoadsFileType::SystemAnalyzer;
    if (QStringList{"gt1", "gt2", "gt3", "gt4"}.contains(ending))
        return LoadsFileType::Trace700;
    return ending == "csv" ? LoadsFileType::Csv : ending == "aps" ? LoadsFileType::Aps : LoadsFileType::Unknown;
}

static RuntimeError errorWithPath(const QString &why, const QString &path)
{
    return RuntimeError::withMessage(RuntimeError::TypeMismatch, why + "\n\n" + path);
}

// Reads the items of a Trane file one after the other. Both commas and line ends separate items.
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

    QString nextText()
    {
        if (m_next >= m_items.size())
            throw RuntimeError(RuntimeError::EndOfFile);
        return m_items[m_next++];
    }

    double nextNumber()
    {
        const QString item = nextText();
        if (item.isEmpty())
            return 0;
        // Trane programs write a decimal point. Any other item is read like a number that a user has typed.
        const std::optional<double> byPoint = cellNumber(item, DecimalMark::Point);
        return byPoint ? *byPoint : localNumberOrThrow(item);
    }

private:
    QStringList m_items;
    qsizetype m_next = 0;
};

// Reads two tables: the monthly totals and the monthly peaks. Each has twelve months and the year's value for cooling,
// then the same for heating.
static void readTraneItems(ItemReader file, ImportedLoads &loads)
{
    const auto readTable = [&](auto &months, Sides<double> &year) {
        for (int side : {cooling, heating}) {
            for (auto &month : months)
                month[side] = file.nextNumber();
            year[side] = file.nextNumber();
        }
    };
    file.nextText(); // skips the label
    readTable(loads.totalLoads, loads.yearTotal);
    while (file.nextText().isEmpty()) // skips blank lines and the label of the second table
        ;
    readTable(loads.peakLoads, loads.peakMax);
}

static void readTraneFile(const QString &path, ImportedLoads &loads)
{
    try {
        readTraneItems(ItemReader(readLines(path)), loads);
    } catch (const RuntimeError &error) {
        throw RuntimeError(error.number(), path); // so that the message names the file
    }
}

static std::vector<Sides<double>> hourlyLoadsOf(const LoadsTable &table)
{
    std::vector<Sides<double>> hours;
    hours.reserve(table.rows.size());
    for (const auto &row : table.rows)
        hours.push_back({row[cooling], row[heating]});
    return hours;
}

// Only a library of another program, which this program doesn't have, can read .aps files.
static RuntimeError missingApsLibrary()
{
    return RuntimeError(RuntimeError::FileNotFound, "APS results library");
}

std::vector<Sides<double>> readHourlyLoads(const QString &path)
{
    if (loadsFileType(path) == LoadsFileType::Aps)
        throw missingApsLibrary();
    constexpr bool asLenientAsEarlierVersions = true;
    const LoadsTable table = readLoadsTable(path, asLenientAsEarlierVersions);
    if (table.isMonthly())
        throw errorWithPath(GetResString(Text::HourlyFileNeedsWholeYear), path);
    return hourlyLoadsOf(table);
}

// Returns the monthly totals and peaks of the hourly loads of a year, which are in kBtu/h.
static MonthlyLoads sumUpMonths(const std::vector<Sides<double>> &hours)
{
    MonthlyLoads months;
    size_t hour = 0;
    for (int month = 0; month < 12; ++month) {
        for (const size_t end = hour + 24 * daysInMonth[month]; hour < end; ++hour) {
            for (int side : {cooling, heating}) {
                const double load = hours[hour][side];
                months.totalLoads[month][side] += load;
                months.peakLoads[month][side] = std::max(months.peakLoads[month][side], load * BtuPerKBtu);
            }
        }
    }
    return months;
}

bool differFromMonths(const std::vector<Sides<double>> &hours, const MonthlyLoads &months)
{
    constexpr double tolerance = 0.01; // 1 % of the largest month
    if (!months.hasMonths(cooling) && !months.hasMonths(heating))
        return false;
    const MonthlyLoads now = sumUpMonths(hours);
    for (const auto loads : {&MonthlyLoads::totalLoads, &MonthlyLoads::peakLoads}) {
        for (int side : {cooling, heating}) {
            double largest = 0, difference = 0;
            for (int month = 0; month < 12; ++month) {
                const double before = (months.*loads)[month][side], after = (now.*loads)[month][side];
                largest = std::max({largest, before, after});
                difference = std::max(difference, std::abs(after - before));
            }
            if (difference > tolerance * largest)
                return true;
        }
    }
    return false;
}

// Reads a table of monthly or hourly loads. For hourly loads, the monthly ones are calculated from them.
static void readCsvFile(const QString &path, ImportedLoads &loads)
{
    const LoadsTable table = readLoadsTable(path);
    loads.unitAssumed = !table.namesUnit;
    loads.columnDoubts = table.columnDoubts;
    if (!table.isMonthly()) {
        loads.hourlyLoads = hourlyLoadsOf(table);
        loads.setMonthlyLoads(sumUpMonths(loads.hourlyLoads));
        return;
    }
    for (int month = 0; month < 12; ++month) {
        for (int side : {cooling, heating}) {
            const size_t total = side == cooling ? 0 : 2, peak = total + 1; // the columns of LoadsTable::rows
            loads.totalLoads[month][side] = table.rows[month][total];       // in kBtu
            loads.peakLoads[month][side] = table.rows[month][peak] * BtuPerKBtu; // from kBtu/h to Btu/h
        }
    }
}

// Calculates the equivalent full-load hours: the sum of the months divided by the year's peak. For a table, the annual
// load and the peak are calculated from the months, too.
static void calculateAnnualLoadsAndHours(ImportedLoads &loads)
{
    const bool isTable = loads.type == LoadsFileType::Csv;
    for (int side : {cooling, heating}) {
        const YearSummary year = summariseYear(loads, side);
        if (isTable) {
            loads.yearTotal[side] = year.total();
            loads.peakMax[side] = year.peakMax;
        }
        const double sumOfMonths = finiteValue(year.total()), peak = finiteValue(loads.peakMax[side]);
        loads.eqvHours[side] = peak > 0 ? quotientOrThrow(1000 * sumOfMonths, peak) : 0;
    }
}

ImportedLoads readLoadsFile(const QString &path)
{
    ImportedLoads loads;
    loads.path = path;
    loads.givenSides = {true, true};
    loads.type = loadsFileType(path);
    switch (loads.type) {
    case LoadsFileType::Unknown:
        throw errorWithPath(GetResString(Text::UnrecognizedLoadsFileType) + ' ' + GetResString(Text::TableFormExpected),
                            path);
    case LoadsFileType::SystemAnalyzer:
    case LoadsFileType::Trace700: readTraneFile(path, loads); break;
    case LoadsFileType::Csv: readCsvFile(path, loads); break;
    case LoadsFileType::Aps: // only a library of another program can read these files
        throw missingApsLibrary();
    }
    calculateAnnualLoadsAndHours(loads);
    return loads;
}

QStringList setZoneLoads(Zone &zone, const ImportedLoads &loads)
{
    Sides<KnownYear> years = yearsFromMonths(loads, loads.givenSides); // what the import tells about each side
    for (int side : {cooling, heating}) {
        years[side].givenFullLoadHours = loads.eqvHours[side];
        // A side for which the import has no months keeps its former ones. But if the side is known to have no load all
        // year, its months become 0.
        const bool keepsFormerMonths = !loads.hasMonths(side) && !years[side].isZeroAllYear;
        if (keepsFormerMonths)
            continue;
        for (int month = 0; month < 12; ++month) {
            zone.totalLoads[month][side] = loads.totalLoads[month][side];
            zone.peakLoads[month][side] = loads.peakLoads[month][side];
        }
    }
    zone.hourlyLoads = loads.hourlyLoads;
    zone.hourlyLoadsFile = loads.hourlyLoads.empty() ? QString() : loads.path;
    return setDesignLoads(zone, years);
}
