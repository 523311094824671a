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
#include <limits>

using modResource::GetResString;

static constexpr size_t firstDataLine = loggerHeaderLine + 1, fewestRows = 4;

namespace {

// The fields of one line; those that it lacks are empty.
class Fields
{
public:
    void split(QStringView line)
    {
        m_fields.clear();
        for (const QStringView field : line.tokenize(u','))
            m_fields.push_back(field);
    }
    QStringView text(int column) const { return size_t(column) < m_fields.size() ? m_fields[column] : QStringView(); }
    double number(int column) const { return leadingNumber(text(column)); }
    bool isEmpty(int column) const { return text(column).trimmed().isEmpty(); }
    bool hasNumber(int column) const // at its start: "ERR5" has none
    {
        const QStringView field = text(column), lead = u" \t+-.";
        const auto first = std::ranges::find_if_not(field, [lead](QChar c) { return lead.contains(c); });
        return first != field.end() && first->isDigit();
    }

private:
    std::vector<QStringView> m_fields;
};

struct Readings : SensorReadings {
    size_t lineOutOfTime = 0; // where reading ended, for its time is no date or out of order; 0: none
};

}

static Notice formattingError()
{
    return {Text::CsvFormattingError,
            furtherLines({Text::OpenCsvInSpreadsheet, Text::SaveChangesAsCsv, Text::ImportCsvAgain})};
}

static LoggerReading refused(const Notice &why)
{
    return {std::nullopt, {why}};
}

static bool isPartedByOthers(QStringView line) // than commas, which may be decimal marks there
{
    return std::max(line.count(u';'), line.count(u'\t')) > line.count(u',');
}

// Loggers write lines of their own for events such as "Stopped".
static bool hasReadings(const Fields &fields, const LoggerColumns &columns)
{
    return !fields.isEmpty(*columns.current) || !fields.isEmpty(*columns.voltage) ||
        !std::ranges::all_of(columns.temperatures, [&](auto sensor) { return fields.isEmpty(sensor.column); });
}

// A spreadsheet drops the seconds, so several rows may have one time. At the start, and where the time measures the
// flow, only the first of them counts.
static bool repeats(double seconds, double before, FlowSource flowSource)
{
    return seconds == before && (seconds == 0 || flowSource == FlowSource::Counts);
}

// A clock may be set back or forth in mid-test, unless the time between two rows measures the flow.
static bool mayFollow(double seconds, double before, FlowSource flowSource)
{
    constexpr double longestStep = 2 * 3600;
    return seconds > 0 && std::abs(seconds - before) <= longestStep
           && (seconds > before || flowSource != FlowSource::Counts);
}

// None for what no heater takes, such as the -888.88 or 9999 that loggers write for a fault.
static std::optional<double> readPower(const Fields &fields, const LoggerColumns &columns)
{
    constexpr double offsetOfMeter = 0.5, strongestHeater = 100'000; // A or V, while the heater is off; W
    const double current = fields.number(*columns.current), voltage = fields.number(*columns.voltage);
    const bool sound = fields.hasNumber(*columns.current) && fields.hasNumber(*columns.voltage) &&
        std::min(current, voltage) > -offsetOfMeter && current * voltage < strongestHeater;
    if (!sound)
        return {};
    return current > offsetOfMeter ? current * voltage : 0;
}

static LoggedRow readRow(const Fields &fields, const LoggerColumns &columns, double seconds, double power)
{
    LoggedRow row{.seconds = seconds, .power = power};
    if (columns.flowSource() == FlowSource::Counts)
        row.counts = fields.number(*columns.counts);
    else if (columns.flowSource() == FlowSource::Pressures)
        row.pressureDrop = std::abs(fields.number(columns.pressures.back()) - fields.number(columns.pressures[0]));
    return row;
}

static Sensors readSensors(const Fields &fields, const LoggerColumns &columns)
{
    const auto degrees = [&](LoggerColumns::Sensor sensor) {
        return quantity::temperature.stored(fields.number(sensor.column), sensor.units);
    };
    const auto isReading = [&](LoggerColumns::Sensor sensor, double value) { // -888.88 or 9999 stands for a loose one
        constexpr double coldestLoop = -60, hottestLoop = 260; // °F
        return fields.hasNumber(sensor.column) && value >= coldestLoop && value <= hottestLoop;
    };
    Sensors sensors;
    for (size_t pair = 0; pair < columns.temperatures.size() / 2; ++pair) {
        const LoggerColumns::Sensor first = columns.temperatures[2 * pair], second = columns.temperatures[2 * pair + 1];
        const double inlet = degrees(first), outlet = degrees(second);
        sensors[pair] = {.inlet = inlet,
                         .outlet = outlet,
                         .logged = isReading(first, inlet) && isReading(second, outlet),
                         .zero = fields.number(first.column) == 0 || fields.number(second.column) == 0};
    }
    return sensors;
}

static Readings readRows(const std::vector<QStringView> &lines, const LoggerColumns &columns, DateOrder order)
{
    Readings read;
    read.rows.reserve(lines.size());
    read.lines.reserve(lines.size());
    read.sensors.reserve(lines.size());
    Fields fields;
    std::optional<qint64> start;
    LoggedRow before;
    for (size_t line = firstDataLine; line < lines.size(); ++line) {
        fields.split(lines[line]);
        if (!hasReadings(fields, columns))
            continue;
        const std::optional<qint64> time = timeStampSeconds(fields.text(*columns.time), order);
        const bool isFirst = !start;
        start = isFirst ? time : start;
        const double seconds = time ? double(*time - *start) : 0;
        const bool isRepeated = !isFirst && repeats(seconds, before.seconds, columns.flowSource());
        if (!time || !(isFirst || isRepeated || mayFollow(seconds, before.seconds, columns.flowSource()))) {
            read.lineOutOfTime = line + 1;
            break;
        }
        const std::optional<double> power = readPower(fields, columns);
        LoggedRow row = readRow(fields, columns, seconds, power.value_or(0));
        row.counts += before.counts;
        before = row;
        if (isRepeated)
            continue;
        if (!power) {
            read.lineWithoutPower = read.lineWithoutPower ? read.lineWithoutPower : line + 1;
            continue;
        }
        read.rows.push_back(row);
        read.lines.push_back(line + 1);
        read.sensors.push_back(readSensors(fields, columns));
    }
    return read;
}

namespace {
struct Heating {
    size_t start, end; // its first row, and the first one behind it
};
}

// Finds the heater's work by its power, for the meter may include the circulation pump. A trial of a few minutes isn't
// its start, and the power may be cut for two hours. Without a heater both ends lie behind the last row.
static Heating findHeating(const std::vector<LoggedRow> &rows)
{
    constexpr double hour = 3600, longestCut = 2 * hour;
    const auto meanPower = [&rows](size_t first, double upTo) {
        double sum = 0, count = 0;
        for (size_t row = first; row < rows.size() && rows[row].seconds <= upTo; ++row, ++count)
            sum += rows[row].power;
        return quotientOrZero(sum, count);
    };
    const double leastPower = meanPower(0, std::numeric_limits<double>::infinity()) / 2;
    const auto isHeated = [&](size_t row) { return rows[row].power > leastPower; };
    size_t start = 0;
    while (start < rows.size() && !(isHeated(start) && meanPower(start, rows[start].seconds + hour) > leastPower))
        ++start;
    if (start == rows.size())
        return {start, start};
    size_t end = start;
    for (size_t row = start; row < rows.size() && rows[row].seconds - rows[end].seconds <= longestCut; ++row) {
        if (isHeated(row))
            end = row + 1;
    }
    if (start > 1 && rows[start - 1].power > 2 * rows[start - 2].power) // the heater came on within that reading's time
        --start;
    return {start, end};
}

// Leaves out the rows behind the heating and returns how many there were.
static size_t endWithHeating(Readings &read)
{
    const auto [start, end] = findHeating(read.rows);
    const size_t behind = read.rows.size() - end;
    read.heaterStart = start;
    if (behind == 0)
        return 0;
    read.rows.resize(end);
    read.sensors.resize(end);
    read.lines.resize(end);
    if (read.lineWithoutPower > read.lines.back())
        read.lineWithoutPower = 0;
    return behind;
}

static Notice timeOutOfOrder(size_t line)
{
    return {.uiString = Text::InvalidTimeData,
            .tail = furtherLines({Text::TimesFollowClosely}),
            .lead = GetResString(Text::LoadsLine).arg(line) + ' '};
}

// Those of a long pumping before the heater starts. A row or two an hour only keep the clock right, for a test whose
// first hours weren't logged.
static double pumpedHours(const SensorReadings &read)
{
    constexpr double longest = 1, fewestRowsAnHour = 3;
    const double hours = read.heaterStart < read.rows.size() ? read.rows[read.heaterStart].hours() : 0;
    return hours > longest && double(read.heaterStart) >= fewestRowsAnHour * hours ? hours : 0;
}

// The loop's temperature after the first minute, unless it went on to the ground's before the heater started.
static double groundTemperature(const SensorReadings &read)
{
    constexpr double scatter = 0.1; // °F
    const std::vector<LoggedRow> &rows = read.rows;
    const auto early = std::ranges::find_if(rows, [](const LoggedRow &row) { return row.seconds > 60; });
    if (early == rows.end())
        return 0;
    const auto start = rows.begin() + qsizetype(read.heaterStart);
    if (start == rows.begin() || start == rows.end())
        return early->temperature;
    const double last = std::prev(start)->temperature;
    return early >= start || std::abs(last - early->temperature) > scatter ? last : early->temperature;
}

LoggerReading readLoggerFile(const QString &path)
{
    const QString text = readText(path);
    const std::vector<QStringView> lines = linesOf(text);
    if (lines.size() <= firstDataLine || lines[loggerHeaderLine].isEmpty())
        return refused(formattingError());
    if (isPartedByOthers(lines[firstDataLine])) {
        return refused(
            {.uiString = Text::CommasExpected, .lead = GetResString(Text::LoadsLine).arg(firstDataLine + 1) + ' '});
    }
    const LoggerColumns columns = readLoggerHeader(lines[loggerHeaderLine].toString());
    if (const std::optional<Notice> fault = faultOf(columns))
        return refused(*fault);

    Readings read = readRows(lines, columns, DateOrder::MonthFirst);
    if (read.lineOutOfTime) {
        Readings dayFirst = readRows(lines, columns, DateOrder::DayFirst);
        if (!dayFirst.lineOutOfTime || dayFirst.lineOutOfTime > read.lineOutOfTime)
            read = std::move(dayFirst);
    }
    constexpr size_t mostOfAPowerCut = 15; // which may have upset the clock
    const size_t rowsBehindHeating = endWithHeating(read);
    if (read.lineOutOfTime && rowsBehindHeating <= mostOfAPowerCut) // else it lies behind the test
        return refused(timeOutOfOrder(read.lineOutOfTime));
    const bool wasHeated = read.heaterStart < read.rows.size();
    const std::optional<Notice> doubt = averageSensors(read, columns);
    if (wasHeated && read.heaterStart == read.rows.size()) // no temperature is left since then
        return refused(doubt.value());
    if (read.rows.size() < fewestRows)
        return refused(formattingError());

    std::vector<Notice> notices;
    const auto tellHours = [&](double hours, Text what) {
        notices.push_back({.uiString = what, .lead = formatNumber(hours, "##0.0")});
    };
    if (rowsBehindHeating > 0)
        tellHours(read.rows.back().hours(), Text::HoursOfDataImported);
    if (const double hours = pumpedHours(read); hours > 0)
        tellHours(hours, Text::HoursBeforeHeater);
    if (columns.severalCurrents)
        notices.push_back({.uiString = Text::CurrentColumnCounts, .lead = placeInHeader(*columns.current)});
    if (columns.severalVoltages)
        notices.push_back({.uiString = Text::VoltageColumnCounts, .lead = placeInHeader(*columns.voltage)});
    if (columns.unitAssumed)
        notices.push_back({Text::TemperaturesTakenAsFahrenheit});
    if (doubt)
        notices.push_back(*doubt);
    const double groundTemp = groundTemperature(read);
    return {LoggedTest{std::move(read.rows), columns.flowSource(), groundTemp}, notices};
}

QString loggerFolder()
{
    return programPath("Thermal Conductivity/Thermal Conductivity Data Files");
}

QString loggerFileName(const QString &path)
{
    return storedName(loggerFolder(), path);
}

NamedFile findLoggerFile(const QString &name, const QString &folder)
{
    const QString path = fullName(loggerFolder(), name);
    return findNamedFile(path, folder, {loggerFolder() + '/' + path.section('/', -1)});
}
