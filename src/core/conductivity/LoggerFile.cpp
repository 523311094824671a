#include "LoggerFile.h"

#include "SensorDoubts.h"
#include "TimeStamp.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"

#include <QFileInfo>
#include <algorithm>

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
    bool heatingEnded = false; // before the file did
    size_t lineOutOfTime = 0;  // where reading ended, for its time is no date or out of order; 0: none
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
        sensors[pair] = {inlet, outlet, isReading(first, inlet) && isReading(second, outlet)};
    }
    return sensors;
}

namespace {

// Tells the end of the heating from a power cut, after which the test goes on, and from pumping before it.
class HeaterWatch
{
public:
    // False once the heater has been off for too long. To be called for each row.
    bool goesOn(const std::vector<LoggedRow> &rows, double record)
    {
        constexpr double lastRecordBeforeHeating = 120, longestCut = 2 * 3600;
        const bool isOff = !rows.back().isHeated() && record > lastRecordBeforeHeating;
        if (isOff && m_rowsOff++ == 0)
            m_firstOff = rows.size() - 1;
        if (end() && rows.back().seconds - rows[m_firstOff].seconds > longestCut)
            return false;
        m_heated = m_heated || rows.back().isHeated();
        if (!isOff)
            m_rowsOff = 0;
        return true;
    }

    std::optional<size_t> end() const // the first row behind the heating, as far as is known
    {
        return m_heated && m_rowsOff >= fewestRowsOff ? std::optional(m_firstOff) : std::nullopt;
    }

private:
    static constexpr size_t fewestRowsOff = 16;
    size_t m_rowsOff = 0, m_firstOff = 0;
    bool m_heated = false;
};

}

static size_t rowsToEndOfHeating(const std::vector<LoggedRow> &rows)
{
    const auto last = std::ranges::find_if(rows.rbegin(), rows.rend(), &LoggedRow::isHeated);
    return last == rows.rend() ? rows.size() : size_t(rows.rend() - last); // all without a heater
}

// The rows up to the end of the heating.
static Readings readRows(const std::vector<QStringView> &lines, const LoggerColumns &columns, DateOrder order)
{
    Readings read;
    read.rows.reserve(lines.size());
    read.sensors.reserve(lines.size());
    Fields fields;
    HeaterWatch heater;
    qint64 start = 0;
    for (size_t line = firstDataLine; line < lines.size(); ++line) {
        fields.split(lines[line]);
        if (!hasReadings(fields, columns))
            continue;
        const std::optional<qint64> time = timeStampSeconds(fields.text(*columns.time), order);
        const bool isFirst = read.rows.empty();
        const LoggedRow before = isFirst ? LoggedRow() : read.rows.back();
        start = isFirst && time ? *time : start;
        if (!time || (!isFirst && !mayFollow(double(*time - start), before.seconds, columns.flowSource()))) {
            read.lineOutOfTime = line + 1;
            break;
        }
        const std::optional<double> power = readPower(fields, columns);
        read.rows.push_back(readRow(fields, columns, double(*time - start), power.value_or(0)));
        read.rows.back().counts += before.counts;
        read.lines.push_back(line + 1);
        read.sensors.push_back(readSensors(fields, columns));
        for (SensorPair &pair : read.sensors.back())
            pair.logged = pair.logged && power;
        if (power && !heater.goesOn(read.rows, fields.number(columns.record)))
            break;
    }
    const size_t all = read.rows.size();
    const size_t end = heater.end().value_or(read.lineOutOfTime ? all : rowsToEndOfHeating(read.rows));
    read.heatingEnded = end < all;
    read.rows.resize(end);
    read.sensors.resize(end);
    return read;
}

static Notice timeOutOfOrder(size_t line)
{
    return {.uiString = Text::InvalidTimeData,
            .tail = furtherLines({Text::TimesFollowClosely}),
            .lead = GetResString(Text::LoadsLine).arg(line) + ' '};
}

// Those of a long pumping before the heater starts. A row or two an hour only keep the clock right, for a test whose
// first hours weren't logged.
static double pumpedHours(const std::vector<LoggedRow> &rows)
{
    constexpr double longest = 1, fewestRowsAnHour = 3;
    const auto start = std::ranges::find_if(rows, &LoggedRow::isHeated);
    const double hours = start == rows.end() ? 0 : start->hours();
    return hours > longest && double(start - rows.begin()) >= fewestRowsAnHour * hours ? hours : 0;
}

// The loop's temperature after the first minute, unless it went on to the ground's before the heater started.
static double groundTemperature(const std::vector<LoggedRow> &rows)
{
    constexpr double scatter = 0.1; // °F
    const auto early = std::ranges::find_if(rows, [](const LoggedRow &row) { return row.seconds > 60; });
    if (early == rows.end())
        return 0;
    const auto start = std::ranges::find_if(rows, &LoggedRow::isHeated);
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
    if (read.lineOutOfTime && !read.heatingEnded) // else it lies behind the test
        return refused(timeOutOfOrder(read.lineOutOfTime));
    const std::optional<Notice> doubt = averageSensors(read, columns.temperatures.size());
    if (read.rows.size() < fewestRows)
        return refused(formattingError());

    std::vector<Notice> notices;
    const auto tellHours = [&](double hours, Text what) {
        notices.push_back({.uiString = what, .lead = formatNumber(hours, "##0.0")});
    };
    if (read.heatingEnded)
        tellHours(read.rows.back().hours(), Text::HoursOfDataImported);
    if (const double hours = pumpedHours(read.rows); hours > 0)
        tellHours(hours, Text::HoursBeforeHeater);
    if (columns.severalCurrents)
        notices.push_back({.uiString = Text::CurrentColumnCounts, .lead = placeInHeader(*columns.current)});
    if (columns.unitAssumed)
        notices.push_back({Text::TemperaturesTakenAsFahrenheit});
    if (doubt)
        notices.push_back(*doubt);
    const double groundTemp = groundTemperature(read.rows);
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
