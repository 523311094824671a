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
    // Makes views of the fields, so the line must exist as long as they are used.
    void viewFieldsBetweenCommas(QStringView line)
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
    // The number of the line at which reading stopped, because its time isn't valid or can't follow the time before.
    std::optional<size_t> lineWithInvalidTime;
    std::array<QDate, 2> days; // see LoggedTest
};

// The part of a test in which the fluid was heated.
struct Heating {
    size_t start = 0, end = 0; // the indexes of the first heated row and of the row after the last heated one
    bool followsTrial = false; // whether the heater was switched on for a short trial before
};

}

static Notice formattingError()
{
    return {Text::CsvFormattingError,
            additionalLines({Text::OpenCsvInSpreadsheet, Text::SaveChangesAsCsv, Text::ImportCsvAgain})};
}

static LoggerReading refusedReading(const Notice &why)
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

// Returns whether a row's time can follow that of the row before. The difference may be up to two hours, forward or
// back, because the logger's clock may have been set during the test. Several rows may have the same time, because
// spreadsheets drop the seconds. If `timeMustAdvance` is true, times can't go back.
static bool isPlausibleNextTime(double seconds, double before, bool timeMustAdvance)
{
    constexpr double longestStep = 2 * 3600;
    if (seconds == before)
        return true;
    return seconds > 0 && std::abs(seconds - before) <= longestStep && (seconds > before || !timeMustAdvance);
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

// Returns the temperatures in °F. Leaves out those that no loop can have: loggers write values such as 0 or 9999 to
// report a fault.
static Sensors readPlausibleTemperatures(const Fields &fields, const LoggerColumns &columns)
{
    constexpr double coldestLoop = -60, hottestLoop = 260; // °F
    Sensors sensors;
    for (size_t i = 0; i < columns.temperatures.size(); ++i) {
        const auto [column, units] = columns.temperatures[i];
        const double logged = fields.number(column), temperature = quantity::temperature.stored(logged, units);
        const bool isLogged = fields.hasNumber(column) && logged != 0;
        if (isLogged && temperature >= coldestLoop && temperature <= hottestLoop)
            sensors[i] = temperature;
    }
    return sensors;
}

// Reads one line. `seconds` is its time since the first row, and `before` is the row before.
static SensorRow readRow(const Fields &fields, const LoggerColumns &columns, double seconds, const SensorRow &before)
{
    SensorRow row;
    row.seconds = seconds;
    if (columns.flowSource() == FlowSource::Counts)
        row.counts = before.counts + fields.number(*columns.counts); // the file has the counts of each single row
    else if (columns.flowSource() == FlowSource::Pressures)
        row.pressureDrop = std::abs(fields.number(columns.pressures.back()) - fields.number(columns.pressures[0]));
    // A row without a usable power gets no temperatures, so averageSoundSensors removes it later. Until then it has the
    // power of the row before, so that it doesn't look like a pause of the heating.
    const std::optional<double> power = readPlausiblePower(fields, columns);
    row.power = power.value_or(before.power);
    if (power)
        row.sensors = readPlausibleTemperatures(fields, columns);
    return row;
}

// Removes rows that can't be used because they have the same time as the row before. If `timeMustAdvance` is true,
// these are all such rows. Otherwise they are only those at the time 0: 0 has no logarithm, so only the first row may
// have this time.
static void removeUnusableRepeatedTimes(std::vector<SensorRow> &rows, bool timeMustAdvance)
{
    const auto isUnusable = [timeMustAdvance](const SensorRow &before, const SensorRow &row) {
        return row.seconds == before.seconds && (row.seconds == 0 || timeMustAdvance);
    };
    rows.erase(std::ranges::unique(rows, isUnusable).begin(), rows.end());
}

// Reads the rows of a logger's file, up to the first line whose time isn't valid or can't follow the time before.
static Readings readRows(const std::vector<QStringView> &lines, const LoggerColumns &columns, DateOrder order)
{
    // Some files have a column with the gallons that a flow meter has counted since the row before. The flow is their
    // number divided by the time between the two rows, which mustn't be 0 or negative. Other files are usable even if
    // several rows have the same time, or if the logger's clock was set back.
    const bool timeMustAdvance = columns.flowSource() == FlowSource::Counts;
    Readings read;
    read.rows.reserve(lines.size());
    Fields fields;
    qint64 start = 0; // the time of the first row
    const SensorRow beforeFirstRow{}; // at the time 0, as the first row
    for (size_t line = firstDataLine; line < lines.size(); ++line) {
        fields.viewFieldsBetweenCommas(lines[line]);
        if (!hasReadings(fields, columns))
            continue;
        const std::optional<qint64> time = secondsSinceJulianDayZero(fields.text(*columns.time), order);
        if (time && read.rows.empty())
            start = *time;
        const SensorRow &before = read.rows.empty() ? beforeFirstRow : read.rows.back();
        // A row may have the same time as the row before. If it can't be used, it is removed below.
        if (!time || !isPlausibleNextTime(double(*time - start), before.seconds, timeMustAdvance)) {
            read.lineWithInvalidTime = line + 1;
            break;
        }
        read.rows.push_back(readRow(fields, columns, double(*time - start), before));
        read.rows.back().line = line + 1;
    }
    if (!read.rows.empty())
        read.days = {dayOf(start), dayOf(start + qint64(read.rows.back().seconds))};
    removeUnusableRepeatedTimes(read.rows, timeMustAdvance);
    return read;
}

// Reads the dates as month, day, year, or as day, month, year. Chooses the order with which more lines can be read.
static Readings readRowsInEitherDateOrder(const std::vector<QStringView> &lines, const LoggerColumns &columns)
{
    Readings monthFirst = readRows(lines, columns, DateOrder::MonthFirst);
    if (!monthFirst.lineWithInvalidTime)
        return monthFirst;
    Readings dayFirst = readRows(lines, columns, DateOrder::DayFirst);
    const bool readsMore =
        !dayFirst.lineWithInvalidTime || *dayFirst.lineWithInvalidTime > *monthFirst.lineWithInvalidTime;
    return readsMore ? std::move(dayFirst) : std::move(monthFirst);
}

// Returns the power in W above which the heater is regarded as on: a quarter of its usual power. The meter may also
// measure the circulation pump, so the last row may show the power of the pump alone. Then the result is at least 20 %
// above this power.
static double heaterOnThreshold(const std::vector<SensorRow> &rows)
{
    double sum = 0, squares = 0;
    for (const SensorRow &row : rows) {
        sum += row.power;
        squares += row.power * row.power;
    }
    // In this mean, each row has its own power as its weight. So the rows without heating hardly change it.
    const double usualPower = quotientOrZero(squares, sum);
    const double lastPower = rows.empty() ? 0 : rows.back().power;
    const bool endsWithPumpAlone = lastPower < usualPower / 2;
    return std::max(usualPower / 4, endsWithPumpAlone ? 1.2 * lastPower : 0);
}

// Finds the rows in which the fluid was heated. Returns nothing if the heater was never on.
//
// If the heater was on for less than an hour, and then off for much longer, this was only a trial. The test begins
// after it. Later pauses of up to two hours are power cuts and belong to the test.
static std::optional<Heating> findHeating(const std::vector<SensorRow> &rows)
{
    constexpr double hour = 3600;
    const double threshold = heaterOnThreshold(rows);
    std::optional<Heating> heating;
    for (size_t row = 0; row < rows.size(); ++row) {
        if (rows[row].power <= threshold)
            continue;
        if (!heating) {
            heating = Heating{.start = row};
        } else {
            const double switchedOff = rows[heating->end].seconds; // in the row after the last heated one
            const double heated = switchedOff - rows[heating->start].seconds, pause = rows[row].seconds - switchedOff;
            const bool wasTrial = heated < hour && pause > std::max(hour / 2, 2 * heated);
            const bool isTestOver = !wasTrial && pause > 2 * hour;
            if (isTestOver)
                break;
            if (wasTrial)
                heating = Heating{.start = row, .followsTrial = true};
        }
        heating->end = row + 1;
    }
    return heating;
}

static Notice invalidTimeNotice(size_t line)
{
    return {.uiString = Text::InvalidTimeData,
            .tail = additionalLines({Text::TimesFollowClosely}),
            .lead = GetResString(Text::LoadsLine).arg(line) + ' '};
}

// Returns for how many hours the fluid was pumped before the heater was switched on. Returns 0 if it was less than an
// hour. Also returns 0 if there are fewer than three rows an hour, because then the logger wasn't running all the time.
static double notableHoursBeforeHeater(const SensorReadings &read)
{
    constexpr double fewestHours = 1, fewestRowsAnHour = 3;
    const auto start = read.heaterStart();
    if (start == read.rows.end())
        return 0;
    const double hours = start->hours(), rows = double(start - read.rows.begin());
    return hours > fewestHours && rows >= fewestRowsAnHour * hours ? hours : 0;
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

// Returns the last row whose temperature the heater hasn't raised yet. Returns null if the heater was never on, or if
// it was on from the beginning.
static const SensorRow *lastRowBeforeHeating(const SensorReadings &read)
{
    const auto heated = read.heaterStart();
    if (heated == read.rows.begin() || heated == read.rows.end())
        return nullptr;
    const SensorRow *last = &*std::prev(heated);
    const bool isFirstRow = last == &read.rows.front();
    return !isFirstRow && heaterStartedInRow(last[-1], last[0], *heated) ? last - 1 : last;
}

// Returns an estimate of the ground temperature in °F: the loop's temperature before it was heated. Usually this is the
// temperature after the first minute. The last temperature before the heating is returned instead if the heating began
// within the first minute, or if the temperature had changed until then because the fluid was pumped. Returns 0 if the
// test is shorter than a minute.
static double estimateGroundTemperatureOrZero(const SensorReadings &read)
{
    constexpr double scatter = 0.1; // °F
    const auto afterMinute = std::ranges::find_if(read.rows, [](const LoggedRow &row) { return row.seconds > 60; });
    if (afterMinute == read.rows.end())
        return 0;
    const SensorRow *last = lastRowBeforeHeating(read);
    if (!last)
        return afterMinute->temperature;
    const bool wasHeatedByThen = &*afterMinute > last;
    const bool hasChanged = std::abs(last->temperature - afterMinute->temperature) > scatter;
    return wasHeatedByThen || hasChanged ? last->temperature : afterMinute->temperature;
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

// Returns a notice that says why the file can't be read as a table. Returns nothing if it can be read.
static std::optional<Notice> faultOfLoggerFile(const std::vector<QStringView> &lines)
{
    if (lines.size() <= firstDataLine || lines[loggerHeaderLine].isEmpty())
        return formattingError();
    if (hasOtherSeparators(lines[firstDataLine])) {
        return Notice{.uiString = Text::CommasExpected,
                      .lead = GetResString(Text::LoadsLine).arg(firstDataLine + 1) + ' '};
    }
    return {};
}

// Returns notices that say which hours and columns of the file are used, if this isn't obvious.
static std::vector<Notice> noticesOnInterpretation(const SensorReadings &read, const LoggerColumns &columns,
                                                   bool rowsWereRemoved)
{
    std::vector<Notice> notices;
    const auto addHours = [&notices](double hours, Text what) {
        notices.push_back({.uiString = what, .lead = formatNumber(hours, "##0.0")});
    };
    if (rowsWereRemoved)
        addHours(read.rows.back().hours(), Text::HoursOfDataImported);
    if (const double hours = notableHoursBeforeHeater(read); hours > 0)
        addHours(hours, Text::HoursBeforeHeater);
    if (columns.severalCurrents)
        notices.push_back({.uiString = Text::CurrentColumnCounts, .lead = placeInHeader(*columns.current)});
    if (columns.severalVoltages)
        notices.push_back({.uiString = Text::VoltageColumnCounts, .lead = placeInHeader(*columns.voltage)});
    if (columns.unitAssumed)
        notices.push_back({Text::TemperaturesTakenAsFahrenheit});
    return notices;
}

// Returns whether the heating was over, and not only interrupted, if this number of rows without heating follows it.
// After fewer rows there may have been a power cut, which can also upset the logger's clock.
static bool wasHeatingOver(size_t rowsAfterHeating)
{
    constexpr size_t fewRows = 15;
    return rowsAfterHeating > fewRows;
}

// Makes a test from the rows of a logger's file, or returns a notice that says why it can't be used. The test ends when
// the heater is switched off. If the heater was never on, all rows are used.
static LoggerReading makeTest(Readings read, const LoggerColumns &columns)
{
    const std::optional<Heating> heating = findHeating(read.rows);
    const size_t endOfTest = heating ? heating->end : read.rows.size();
    const size_t rowsAfterTest = read.rows.size() - endOfTest;
    // The rows from an invalid time on are missing. This only matters if the test went on there.
    if (read.lineWithInvalidTime && !wasHeatingOver(rowsAfterTest))
        return refusedReading(invalidTimeNotice(*read.lineWithInvalidTime));
    if (heating)
        read.heaterLine = read.rows[heating->start].line; // heaterStart() finds the row by this line number from now on
    read.rows.resize(endOfTest);

    // Each row gets the mean temperature of its sensors. Rows without a usable sensor are removed. If the test needed
    // any of them, there is a warning.
    const std::optional<Notice> sensorWarning = averageSoundSensors(read, columns);
    const bool lostAllHeatedRows = heating && read.heaterStart() == read.rows.end();
    if (lostAllHeatedRows)
        return refusedReading(sensorWarning.value());
    const double groundTemp = estimateGroundTemperatureOrZero(read); // also needs the rows before a trial
    // Some testers switch the heater on for a short trial first. The test then begins with the last row before the
    // second start.
    const bool followsTrial = heating && heating->followsTrial;
    if (followsTrial)
        removeTrialAndRestartTime(read.rows, read.heaterStart());
    if (read.rows.size() < fewestRows)
        return refusedReading(formattingError());

    std::vector<Notice> notices = noticesOnInterpretation(read, columns, rowsAfterTest > 0 || followsTrial);
    if (sensorWarning)
        notices.push_back(*sensorWarning);
    std::vector<LoggedRow> rows(read.rows.begin(), read.rows.end()); // without the readings of single sensors
    return {LoggedTest{std::move(rows), columns.flowSource(), groundTemp, read.days}, notices};
}

LoggerReading readLoggerFile(const QString &path)
{
    const QString text = readText(path);
    const std::vector<QStringView> lines = linesOf(text);
    if (const std::optional<Notice> fault = faultOfLoggerFile(lines))
        return refusedReading(*fault);
    const LoggerColumns columns = readLoggerHeader(lines[loggerHeaderLine].toString());
    if (const std::optional<Notice> fault = faultOf(columns))
        return refusedReading(*fault);
    return makeTest(readRowsInEitherDateOrder(lines, columns), columns);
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
