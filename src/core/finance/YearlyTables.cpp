#include "YearlyTables.h"

#include "core/base/Clock.h"
#include "core/base/Folders.h"
#include "core/base/LineFile.h"

using modResource::GetResString;

// Returns a cell of a CSV file. All numbers have two decimals, including the years.
static QString csvCellWithComma(double value)
{
    return ',' + QString::number(value, 'f', 2);
}

static QStringList headLines(Text system, const QDateTime &time)
{
    return {GetResString(Text::ProgramName) + " - " + GetResString(system) + ' '
                + GetResString(Text::SystemLifecycleDataByYear),
            GetResString(Text::Date) + ' ' + time.toString("MM/dd/yyyy HH:mm:ss"), " "};
}

// Returns the table of one system: a line with the years, followed by a line for each kind of cost.
static QStringList csvLinesOfYearlyCosts(const CostSummary &summary, Text system)
{
    const std::pair<QString, double AnnualCosts::*> costs[]{
        {GetResString(Text::CO2), &AnnualCosts::CO2Emissions},
        {GetResString(Text::Energy), &AnnualCosts::Energy},
        {GetResString(Text::Maintenance), &AnnualCosts::Maintenance},
        {GetResString(Text::MechanicalRoomLease), &AnnualCosts::MechanicalRoomLease},
        {GetResString(Text::Water), &AnnualCosts::Water},
        {GetResString(Text::Annual) + ' ' + GetResString(system), &AnnualCosts::Total}};
    QStringList lines{GetResString(Text::Year)};
    for (size_t year = 0; year < summary.years.size(); ++year)
        lines.last() += csvCellWithComma(year);
    for (const auto &[name, cost] : costs) {
        lines.append(name + ' ' + GetResString(Text::Costs));
        for (const AnnualCosts &year : summary.years)
            lines.last() += csvCellWithComma(year.*cost);
    }
    return lines;
}

// Returns the tables of all conventional systems. The file always has six tables of eight lines. Unused tables and
// lines have empty cells.
static QStringList csvLinesOfConventionalSystems(const FinanceResults &results)
{
    constexpr int tableCount = 6, linesPerTable = 8;
    QStringList lines;
    for (int index = 0; index < tableCount; ++index) {
        QStringList table;
        if (index < numberOfAlternateSystems)
            table = csvLinesOfYearlyCosts(results.alternates[index], Text::Conventional);
        table.resize(linesPerTable, QString(results.geo.years.size(), ','));
        lines << " " << GetResString(Text::AlternateSystemCaption) + QString::number(index) << " " << table;
    }
    return lines;
}

void tryToWriteYearlyCsvFiles(const FinanceResults &results)
{
    const QDateTime time = now();
    const std::pair<QString, QByteArray> files[]{
        {"FinGeoData_",
         encodeLines(headLines(Text::GeothermalTab, time) + csvLinesOfYearlyCosts(results.geo, Text::GeothermalTab))},
        {"FinAltData_", encodeLines(headLines(Text::Conventional, time) + csvLinesOfConventionalSystems(results))}};
    for (const QString &base : {programFolder(), documentsFolder() + "/KVN"}) {
        for (const auto &[prefix, bytes] : files) {
            try {
                writeFile(pathAsOnDisk(base + "/Finance/Finance Data") + '/' + prefix
                              + time.toString("MM-dd-yyyy_HH_mm_ss") + ".csv", bytes);
            } catch (const RuntimeError &) {
                // The user hasn't asked for these files, so a failure must not stop the calculation.
            }
        }
    }
}
