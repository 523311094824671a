#include "LoggerFile.h"

#include "SensorDoubts.h"
#include "TimeStamp.h"

#include "core/base/Arithmetic.h"
#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"

#include <QFileInfo>
#include <algorithm>

using modResource::GetResString;

static constexpr size_t firstDataLine = loggerHeaderLine + 1, fewestRows = 4;

namespace {

// The fields of one line. If the line has too few fields, the missing ones are empty.
class Fields
{
public:
    void splitIntoFields(QStringView line)
    {
        m_fields.clear();
        for (const QStringView field : line.tokenize(u','))
            m_fields.push_back(field);
    }
    QStringView text(int column) const { return size_t(column) < m_fields.size() ? m_fields[column] : QStringView(); }
    double number(int column) const { return leadingNumberOrZero(text(column)); }
    bool isEmpty(int column) const { return text(column).trimmed().isEmpty(); }
    // Returns whether the field begins with a number, unlike "ERR5".
    bool hasNumber(int column) const
    {
        const QStringView field = text(column), lead = u" \t+-.";
        const auto first = std::ranges::find_if_not(field, [lead](QChar c) { return lead.contains(c); });
        return first != field.end() && first->isDigit();
    }

private:
    std::vector<QStringView> m_fields;
};

struct Readings : SensorReadings {
    // The number of the line at which reading stopped, because its time isn't valid or can't follow the time before. 0
    // if all lines were read.
    size_t lineWithInvalidTime = 0;
    bool hadHeaterTrial = false; // whether the heater was switched on for a short trial before the test
    std::array<QDate, 2> days;   // see LoggedTest
};

}

static Notice formattingError()
{
    return {Text::CsvFormattingError,
            additionalLines({Text::OpenCsvInSpreadsheet, Text::SaveChangesAsCsv, Text::ImportCsvAgain})};
}

static LoggerReading refused(const Notice &why)
{
    return {std::nullopt, {why}};
}

// Returns whether semicolons or tabs separate the fields. Commas may then be decimal marks.
static bool hasOtherSeparators(QStringView line)
{
    return std::max(line.count(u';'), line.count(u'\t')) > line.count(u',');
}

// Returns whether a line has any readings. Loggers also write lines for events such as "Stopped".
static bool hasReadings(const Fields &fields, const LoggerColumns &columns)
{
    return !fields.isEmpty(*columns.current) || !fields.isEmpty(*columns.voltage) ||
        !std::ranges::all_of(columns.temperatures, [&](auto sensor) { return fields.isEmpty(sensor.column); });
}

// Returns whether a row must be skipped because it has the same time as the row before. Several rows may have the same
// time, because spreadsheets drop the seconds. Usually all of them are used. But at the start of the test, or if the
// flow is calculated from the time between rows, only the first of them is used.
static bool isRepeatedTime(double seconds, double before, FlowSource flowSource)
{
    return seconds == before && (seconds == 0 || flowSource == FlowSource::Counts);
}

// Returns whether a row's time can follow that of the row before. The difference may be up to two hours, forward or
// back, because the logger's clock may have been set during the test. But if the flow is calculated from the time
// between rows, the time can't go back.
static bool isPossibleNextTime(double seconds, double before, FlowSource flowSource)
{
    constexpr double longestStep = 2 * 3600;
    return seconds > 0 && std::abs(seconds - before) <= longestStep
           && (seconds > before || flowSource != FlowSource::Counts);
}

// Returns the heater's power in W. Returns nothing if no heater can have this power. Then the logger has reported a
// fault, with a value such as -888.88 or 9999.
static std::optional<double> readPlausiblePower(const Fields &fields, const LoggerColumns &columns)
{
    constexpr double lowestIdling = -200, strongestHeater = 70'000; // W
    const double power = fields.number(*columns.current) * fields.number(*columns.voltage);
    const bool sound = fields.hasNumber(*columns.current) && fields.hasNumber(*columns.voltage) &&
        power >= lowestIdling && power <= strongestHeater;
    return sound ? std::optional(power) : std::nullopt;
}

static LoggedRow rowWithFlowReading(const Fields &fields, const LoggerColumns &columns, double seconds, double power)
{
    LoggedRow row{.seconds = seconds, .power = power};
    if (columns.flowSource() == FlowSource::Counts)
        row.counts = fields.number(*columns.counts);
    else if (columns.flowSource() == FlowSource::Pressures)
        row.pressureDrop = std::abs(fields.number(columns.pressures.back()) - fields.number(columns.pressures[0]));
    return row;
}

static Sensors readPlausibleTemperatures(const Fields &fields, const LoggerColumns &columns)
{
    const auto degrees = [&](LoggerColumns::Sensor sensor) {
        return quantity::temperature.stored(fields.number(sensor.column), sensor.units);
    };
    // Returns whether a value is a real temperature. Loggers write values such as 0 or 9999 to report a fault.
    const auto isReading = [&](LoggerColumns::Sensor sensor, double value) {
        constexpr double coldestLoop = -60, hottestLoop = 260; // °F
        return fields.hasNumber(sensor.column) && fields.number(sensor.column) != 0 && value >= coldestLoop &&
            value <= hottestLoop;
    };
    Sensors sensors;
    for (size_t i = 0; i < columns.temperatures.size(); ++i) {
        const double value = degrees(columns.temperatures[i]);
        if (isReading(columns.temperatures[i], value))
            sensors[i] = value;
    }
    return sensors;
}

static Readings readRows(const std::vector<QStringView> &lines, const LoggerColumns &columns, DateOrder order)
{
    Readings read;
    read.rows.reserve(lines.size());
    Fields fields;
    std::optional<qint64> start;
    LoggedRow before;
    for (size_t line = firstDataLine; line < lines.size(); ++line) {
        fields.splitIntoFields(lines[line]);
        if (!hasReadings(fields, columns))
            continue;
        const std::optional<qint64> time = timeStampSeconds(fields.text(*columns.time), order);
        const bool isFirst = !start;
        start = isFirst ? time : start;
        const double seconds = time ? double(*time - *start) : 0;
        const bool isRepeated = !isFirst && isRepeatedTime(seconds, before.seconds, columns.flowSource());
        if (!time || !(isFirst || isRepeated || isPossibleNextTime(seconds, before.seconds, columns.flowSource()))) {
            read.lineWithInvalidTime = line + 1;
            break;
        }
        const std::optional<double> power = readPlausiblePower(fields, columns);
        LoggedRow row = rowWithFlowReading(fields, columns, seconds, power.value_or(before.power));
        row.counts += before.counts;
        before = row;
        // If the power can't be used, the row gets no temperatures either. averageSensors later removes rows without
        // temperatures.
        if (!isRepeated)
            read.rows.push_back({row, power ? readPlausibleTemperatures(fields, columns) : Sensors(), line + 1});
    }
    if (start)
        read.days = {dayOf(*start), dayOf(*start + qint64(before.seconds))};
    return read;
}

// Returns the power in W above which the heater is regarded as on: a quarter of its usual power. The meter may also
// measure the circulation pump, so the last row may show the power of the pump alone. Then the result is at least 20 %
// above this power.
static double leastHeatingPower(const std::vector<SensorRow> &rows)
{
    double sum = 0, squares = 0;
    for (const SensorRow &row : rows) {
        sum += row.power;
        squares += row.power * row.power;
    }
    const double heater = quotientOrZero(squares, sum), last = rows.empty() ? 0 : rows.back().power;
    return std::max(heater / 4, last < heater / 2 ? 1.2 * last : 0);
}

// Finds the row in which the heater was switched on, removes the rows after the end of the heating, and returns the
// number of removed rows.
//
// If the heater was on for less than an hour, and then off for much longer, this was only a trial. The test begins
// after it. Later pauses of up to two hours are power cuts and belong to the test.
static size_t findHeatingAndRemoveLaterRows(Readings &read)
{
    constexpr double hour = 3600;
    std::vector<SensorRow> &rows = read.rows;
    const double leastPower = leastHeatingPower(rows);
    size_t start = 0, end = 0; // the indexes of the first heated row and of the row after the last heated one
    for (size_t row = 0; row < rows.size(); ++row) {
        if (rows[row].power <= leastPower)
            continue;
        const double heated = rows[end].seconds - rows[start].seconds, pause = rows[row].seconds - rows[end].seconds;
        if (end == 0 || (heated < hour && pause > std::max(hour / 2, 2 * heated))) {
            read.hadHeaterTrial = end > 0;
            start = row;
        } else if (pause > 2 * hour) {
            break;
        }
        end = row + 1;
    }
    if (end == 0)
        return 0;
    read.heaterLine = rows[start].line;
    const size_t behind = rows.size() - end;
    rows.resize(end);
    return behind;
}

static Notice invalidTimeNotice(size_t line)
{
    return {.uiString = Text::InvalidTimeData,
            .tail = additionalLines({Text::TimesFollowClosely}),
            .lead = GetResString(Text::LoadsLine).arg(line) + ' '};
}

// Returns for how many hours the fluid was pumped before the heater was switched on. Returns 0 if it was less than an
// hour. Also returns 0 if there are fewer than three rows an hour, because then the logger wasn't running all the time.
static double hoursPumpedBeforeHeater(const SensorReadings &read)
{
    constexpr double longest = 1, fewestRowsAnHour = 3;
    const auto start = read.heaterStart();
    const double hours = start == read.rows.end() ? 0 : start->hours();
    return hours > longest && double(start - read.rows.begin()) >= fewestRowsAnHour * hours ? hours : 0;
}

// Returns whether the heater was switched on during the time of `row`, the last row before `heated`. An energy meter
// then shows only a little power for this row, but the loop is already warmer.
//
// The power is also low if only the circulation pump was switched on. But then the temperature changes more in this row
// than with the heater in the next one.
static bool heaterStartedInRow(const LoggedRow &before, const LoggedRow &row, const LoggedRow &heated)
{
    constexpr double leastShare = 0.02; // a smaller share of the heater's power may be an error of the idle meter
    return row.power > 2 * before.power && row.power > leastShare * heated.power &&
        std::abs(row.temperature - before.temperature) < heated.temperature - row.temperature;
}

// Returns an estimate of the ground temperature in °F: the loop's temperature before it was heated. Usually this is the
// temperature after the first minute. But if the fluid was pumped before the heating and its temperature changed, the
// last temperature before the heating is returned.
static double estimateGroundTemperature(const SensorReadings &read)
{
    constexpr double scatter = 0.1; // °F
    const auto early = std::ranges::find_if(read.rows, [](const LoggedRow &row) { return row.seconds > 60; });
    if (early == read.rows.end())
        return 0;
    auto start = read.heaterStart();
    if (start - read.rows.begin() > 1 && start != read.rows.end() && heaterStartedInRow(start[-2], start[-1], *start))
        --start;
    if (start == read.rows.begin() || start == read.rows.end())
        return early->temperature;
    const double last = std::prev(start)->temperature;
    return early >= start || std::abs(last - early->temperature) > scatter ? last : early->temperature;
}

// Removes the rows of a trial of the heater, except for the last row before the test. Otherwise the hours between the
// trial and the test would be counted as hours of heating, and the conductivity would be too low.
static void removeTrialAndRestartTime(std::vector<SensorRow> &rows, std::vector<SensorRow>::const_iterator start)
{
    if (start != rows.begin())
        rows.erase(rows.begin(), std::prev(start));
    const double begin = rows.front().seconds;
    for (SensorRow &row : rows)
        row.seconds -= begin;
}

LoggerReading readLoggerFile(const QString &path)
{
    const QString text = readText(path);
    const std::vector<QStringView> lines = linesOf(text);
    if (lines.size() <= firstDataLine || lines[loggerHeaderLine].isEmpty())
        return refused(formattingError());
    if (hasOtherSeparators(lines[firstDataLine])) {
        return refused(
            {.uiString = Text::CommasExpected, .lead = GetResString(Text::LoadsLine).arg(firstDataLine + 1) + ' '});
    }
    const LoggerColumns columns = readLoggerHeader(lines[loggerHeaderLine].toString());
    if (const std::optional<Notice> fault = faultOf(columns))
        return refused(*fault);

    Readings read = readRows(lines, columns, DateOrder::MonthFirst);
    if (read.lineWithInvalidTime) {
        Readings dayFirst = readRows(lines, columns, DateOrder::DayFirst);
        if (!dayFirst.lineWithInvalidTime || dayFirst.lineWithInvalidTime > read.lineWithInvalidTime)
            read = std::move(dayFirst);
    }
    // An invalid time after the end of the heating does no harm. But if only a few rows lie between the heating and the
    // invalid time, there may have been a power cut, which also upset the logger's clock. Then the rest of the test
    // comes after the invalid time and is missing.
    constexpr size_t mostOfAPowerCut = 15;
    const size_t rowsBehindHeating = findHeatingAndRemoveLaterRows(read);
    if (read.lineWithInvalidTime && rowsBehindHeating <= mostOfAPowerCut)
        return refused(invalidTimeNotice(read.lineWithInvalidTime));
    const bool wasHeated = read.heaterStart() != read.rows.end();
    const std::optional<Notice> doubt = averageSensors(read, columns);
    // averageSensors has removed the rows without a usable temperature. If all heated rows are gone, there is no test.
    if (wasHeated && read.heaterStart() == read.rows.end())
        return refused(doubt.value());
    const double groundTemp = estimateGroundTemperature(read);
    if (read.hadHeaterTrial)
        removeTrialAndRestartTime(read.rows, read.heaterStart());
    if (read.rows.size() < fewestRows)
        return refused(formattingError());

    std::vector<Notice> notices;
    const auto tellHours = [&](double hours, Text what) {
        notices.push_back({.uiString = what, .lead = formatNumber(hours, "##0.0")});
    };
    if (rowsBehindHeating > 0 || read.hadHeaterTrial)
        tellHours(read.rows.back().hours(), Text::HoursOfDataImported);
    if (const double hours = hoursPumpedBeforeHeater(read); hours > 0)
        tellHours(hours, Text::HoursBeforeHeater);
    if (columns.severalCurrents)
        notices.push_back({.uiString = Text::CurrentColumnCounts, .lead = placeInHeader(*columns.current)});
    if (columns.severalVoltages)
        notices.push_back({.uiString = Text::VoltageColumnCounts, .lead = placeInHeader(*columns.voltage)});
    if (columns.unitAssumed)
        notices.push_back({Text::TemperaturesTakenAsFahrenheit});
    if (doubt)
        notices.push_back(*doubt);
    return {LoggedTest{{read.rows.begin(), read.rows.end()}, columns.flowSource(), groundTemp, read.days},
            notices};
}

QString loggerFolder()
{
    return programPath("Thermal Conductivity/Thermal Conductivity Data Files");
}

QString loggerFileName(const QString &path)
{
    return storedPath(loggerFolder(), path);
}

NamedFile findLoggerFile(const QString &name, const QString &folder)
{
    const QString path = fullPath(loggerFolder(), name);
    return findNamedFile(path, folder, {loggerFolder() + '/' + path.section('/', -1)});
}
