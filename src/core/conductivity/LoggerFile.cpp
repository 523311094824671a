#include "LoggerFile.h"

#include "TimeStamp.h"

#include "core/base/Arithmetic.h"
#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/base/Units.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <algorithm>

using modResource::GetResString;

static constexpr size_t headerLine = 1, firstDataLine = 2;
static constexpr size_t fewestRows = 4, mostSensors = 4;

namespace {

// Where each reading stands in a line.
struct Columns {
    int record = 0;
    std::optional<int> time, current, voltage, counts;
    std::vector<int> pressures;
    struct Sensor {
        int column;
        Units units;
    };
    std::vector<Sensor> temperatures;
    std::optional<QString> unknownName; // the first one
    std::optional<int> unknownUnit;     // the first column of temperatures with one
    bool unitAssumed = false;           // none is named, but other words stand in its place

    FlowSource flowSource() const
    {
        return counts ? FlowSource::Counts : pressures.size() > 1 ? FlowSource::Pressures : FlowSource::None;
    }
};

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

struct SensorPair {
    double inlet = 0, outlet = 0; // °F
    bool logged = false;          // both have a reading in this row, and so has the heater
};
using Sensors = std::array<SensorPair, mostSensors / 2>;
using PairFlags = std::array<bool, mostSensors / 2>;

struct Readings {
    std::vector<LoggedRow> rows; // still without their temperature
    std::vector<size_t> lines;   // where they stand in the file, from 1
    std::vector<Sensors> sensors;
    bool heatingEnded = false; // before the file did
    size_t lineOutOfTime = 0;  // where reading ended, for its time is no date or out of order; 0: none
};

}

static QString furtherLines(std::initializer_list<Text> texts)
{
    QString lines;
    for (const Text text : texts)
        lines += '\n' + GetResString(text);
    return lines;
}

static QString adviceOnColumns()
{
    return furtherLines({Text::ChangeInvalidColumnNames, Text::ValidColumnNamesFollow})
           + "\n'#'\n'Time, GMT'\n'Current, A'\n'Voltage, VAC'\n'Temp, F'\n'Pressure, PSIG'\n'Counts, #'\n'Batt, V'"
           + furtherLines({Text::SaveChangesAsCsv, Text::ImportCsvAgain});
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

struct ColumnHead {
    QString name, unit;
};

// Each header but the record number's is a name and a unit in quotes, so every second piece between commas is a name.
static std::vector<ColumnHead> headsBehindRecordNumber(const QString &header)
{
    constexpr size_t mostColumns = 10;
    QStringList pieces = header.split(',');
    while (!pieces.isEmpty() && QStringList{"", "\"\""}.contains(pieces.last().trimmed())) // left by a spreadsheet
        pieces.removeLast();
    std::vector<ColumnHead> heads;
    for (qsizetype piece = 1; piece + 1 < pieces.size() && heads.size() < mostColumns; piece += 2)
        heads.push_back({pieces[piece].mid(1), QString(pieces[piece + 1]).remove('"').trimmed()});
    return heads;
}

static bool holds(const QString &text, const QString &pattern)
{
    return text.contains(QRegularExpression(pattern, QRegularExpression::CaseInsensitiveOption));
}

// None for a unit that is neither Celsius nor Fahrenheit.
static std::optional<Units> temperatureUnits(const QString &unit)
{
    const auto clarity = [&unit](const QString &words, const QString &letter, const QString &beforeLetter) {
        // Another code page turns the degree sign into any character.
        const QString degrees = R"((deg[a-z]*|gr(ad[a-z]*)?|(?<![a-z\d])[o0]|[^\x00-\x7F])[ ._-]*)",
                      end = R"((?![a-z\d]))";
        enum { None, LetterAlone, Plain };
        if (holds(unit, words + '|' + degrees + letter + "(?![a-z])|^\\W*" + letter + end))
            return Plain;
        return holds(unit, beforeLetter + letter + end) ? LetterAlone : None;
    };
    const auto celsius = clarity("cel[sc]|centigrad|℃", "[c\u0441]", R"((?<![a-z\d])(?<![a-z][ _]))"), // not "Loop C"
        fahrenheit = clarity("fahr|℉", "f", R"((?<![a-z\d]))");
    if (celsius == fahrenheit)
        return {};
    return celsius > fahrenheit ? Units::Metric : Units::English;
}

// Another word there, such as "Inlet" or "Ch 1", is none.
static bool mayBeUnit(const QString &text)
{
    return holds(text, R"([^\x00-\x7F]|(?<![a-z\d])(c|deg|grad|k|kelvin|r|rankine|[mk]?v|m?a|k?ohms?)(?![a-z\d]))");
}

static Columns readHeader(const QString &header)
{
    const std::vector<ColumnHead> heads = headsBehindRecordNumber(header);
    const auto anyIn = [&heads](Units units) {
        return std::ranges::any_of(
            heads, [units](const auto &head) { return head.name == "Temp" && temperatureUnits(head.unit) == units; });
    };
    const bool anyCelsius = header.contains("°C") || anyIn(Units::Metric),
               anyUnit = anyCelsius || anyIn(Units::English);
    const Units usualUnits = anyCelsius ? Units::Metric : Units::English; // of a column that names none
    Columns columns;
    int column = 0;
    for (const auto &[name, unit] : heads) {
        ++column;
        if (name == "Step")
            columns.record = column;
        else if (name == "Time" || name == "Date Time" || name == "Date Heure")
            columns.time = column;
        else if (name == "Current")
            columns.current = column;
        else if (name == "Voltage")
            columns.voltage = column;
        else if (name == "Counts")
            columns.counts = column;
        else if (name == "Temp") {
            const std::optional<Units> units = temperatureUnits(unit);
            if (!units && !columns.unknownUnit && mayBeUnit(unit))
                columns.unknownUnit = column;
            columns.unitAssumed = columns.unitAssumed || (!anyUnit && !unit.isEmpty());
            columns.temperatures.push_back({column, units.value_or(usualUnits)});
        } else if (name == "Pressure")
            columns.pressures.push_back(column);
        else if (name != "Batt" && name != "Pile" && !columns.unknownName)
            columns.unknownName = name;
    }
    columns.temperatures.resize(std::min(columns.temperatures.size(), mostSensors));
    return columns;
}

static bool isPartedByOthers(QStringView line) // than commas, which may be decimal marks there
{
    return std::max(line.count(u';'), line.count(u'\t')) > line.count(u',');
}

static std::optional<Notice> faultOf(const Columns &columns)
{
    if (columns.unknownName)
        return Notice{.uiString = Text::InvalidColumnName, .tail = adviceOnColumns(), .lead = *columns.unknownName};
    if (!columns.time || !columns.current || !columns.voltage)
        return Notice{Text::CsvFormattingError, adviceOnColumns()};
    if (columns.temperatures.size() != 2 && columns.temperatures.size() != mostSensors)
        return Notice{Text::WrongNumberOfTemperatureSets};
    if (columns.unknownUnit)
        return Notice{.uiString = Text::TemperatureUnitExpected,
                      .lead = GetResString(Text::LoadsLineAndColumn).arg(headerLine + 1).arg(*columns.unknownUnit + 1) +
                          ' '};
    return {};
}

// Loggers write lines of their own for events such as "Stopped".
static bool hasReadings(const Fields &fields, const Columns &columns)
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
static std::optional<double> readPower(const Fields &fields, const Columns &columns)
{
    constexpr double offsetOfMeter = -0.5, strongestHeater = 100'000; // A or V; W
    const double current = fields.number(*columns.current), voltage = fields.number(*columns.voltage);
    const bool sound = fields.hasNumber(*columns.current) && fields.hasNumber(*columns.voltage) &&
        std::min(current, voltage) > offsetOfMeter && current * voltage < strongestHeater;
    return sound ? std::optional(current * voltage) : std::nullopt;
}

static LoggedRow readRow(const Fields &fields, const Columns &columns, double seconds, double power)
{
    LoggedRow row{.seconds = seconds, .power = power};
    if (columns.flowSource() == FlowSource::Counts)
        row.counts = fields.number(*columns.counts);
    else if (columns.flowSource() == FlowSource::Pressures)
        row.pressureDrop = std::abs(fields.number(columns.pressures.back()) - fields.number(columns.pressures[0]));
    return row;
}

static Sensors readSensors(const Fields &fields, const Columns &columns)
{
    const auto degrees = [&](Columns::Sensor sensor) {
        return quantity::temperature.stored(fields.number(sensor.column), sensor.units);
    };
    const auto isReading = [&](Columns::Sensor sensor, double value) { // -888.88 or 9999 stands for a loose one
        constexpr double coldestLoop = -60, hottestLoop = 260; // °F
        return fields.hasNumber(sensor.column) && value >= coldestLoop && value <= hottestLoop;
    };
    Sensors sensors;
    for (size_t pair = 0; pair < columns.temperatures.size() / 2; ++pair) {
        const Columns::Sensor first = columns.temperatures[2 * pair], second = columns.temperatures[2 * pair + 1];
        const double inlet = degrees(first), outlet = degrees(second);
        sensors[pair] = {inlet, outlet, isReading(first, inlet) && isReading(second, outlet)};
    }
    return sensors;
}

namespace {

// Tells the end of the heating from a power cut, after which the test goes on.
class HeaterWatch
{
public:
    // False once the heater has been off for too long. To be called for each row.
    bool goesOn(const std::vector<LoggedRow> &rows, double current, double record)
    {
        constexpr double lastRecordBeforeHeating = 120, longestCut = 2 * 3600;
        const bool isOff = current == 0 && record > lastRecordBeforeHeating;
        m_heated = m_heated || current != 0;
        if (isOff && m_rowsOff++ == 0)
            m_firstOff = rows.size() - 1;
        if (end() && (!m_heated || rows.back().seconds - rows[m_firstOff].seconds > longestCut))
            return false;
        if (!isOff)
            m_rowsOff = 0;
        return true;
    }

    std::optional<size_t> end() const // the first row behind the heating, as far as is known
    {
        constexpr size_t fewestRowsOff = 16;
        return m_rowsOff >= fewestRowsOff ? std::optional(m_firstOff) : std::nullopt;
    }

private:
    size_t m_rowsOff = 0, m_firstOff = 0;
    bool m_heated = false;
};

}

// The rows up to the end of the heating.
static Readings readRows(const std::vector<QStringView> &lines, const Columns &columns, DateOrder order)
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
        if (power && !heater.goesOn(read.rows, fields.number(*columns.current), fields.number(columns.record)))
            break;
    }
    if (const std::optional<size_t> end = heater.end()) {
        read.heatingEnded = true;
        read.rows.resize(*end);
        read.sensors.resize(*end);
    }
    return read;
}

// Inlet and outlet differ a little. If they differ by a tenth, or not at all, a sensor is dead or was copied.
static bool isSuspectPair(const std::vector<Sensors> &rows, size_t pair)
{
    double inlet = 0, outlet = 0;
    for (const Sensors &sensors : rows) {
        inlet += sensors[pair].inlet;
        outlet += sensors[pair].outlet;
    }
    const double deviation = outlet > 0 ? std::abs(1 - inlet / outlet) : 0;
    return deviation == 0 || deviation > 0.1;
}

// Both sensors of a pair follow the heated fluid. A dead one, or one in the air, stays behind.
static bool hasDeadSensor(const Readings &read, size_t pair)
{
    constexpr double hour = 3600;
    const auto isHeated = [](const LoggedRow &row) { return row.power > 0; };
    const auto first = std::ranges::find_if(read.rows, isHeated);
    if (first == read.rows.end())
        return false;
    const double start = first->seconds + hour;
    const double end = std::find_if(read.rows.rbegin(), read.rows.rend(), isHeated)->seconds;
    const auto meanOfHour = [&](double from) { // single readings scatter
        SensorPair sum;
        double count = 0;
        for (size_t row = 0; row < read.rows.size(); ++row) {
            const SensorPair &sensors = read.sensors[row][pair];
            if (sensors.logged && read.rows[row].seconds >= from && read.rows[row].seconds <= from + hour) {
                sum.inlet += sensors.inlet;
                sum.outlet += sensors.outlet;
                ++count;
            }
        }
        return SensorPair{quotientOrZero(sum.inlet, count), quotientOrZero(sum.outlet, count)};
    };
    const SensorPair before = meanOfHour(start), after = meanOfHour(end - hour);
    const auto [less, more] = std::minmax({after.inlet - before.inlet, after.outlet - before.outlet});
    return more > 0 && less < more / 2;
}

// Both pairs measure the same loop, unless one hangs in the air.
static bool pairsDisagree(const std::vector<Sensors> &rows)
{
    constexpr double mostApart = 2; // °F
    double apart = 0, count = 0;
    for (const auto &[first, second] : rows) {
        if (first.logged && second.logged) {
            apart += (first.inlet + first.outlet - second.inlet - second.outlet) / 2;
            ++count;
        }
    }
    return std::abs(apart) > mostApart * count;
}

static std::optional<double> meanTemperature(const Sensors &sensors, PairFlags leftOut)
{
    double sum = 0, count = 0;
    for (size_t pair = 0; pair < sensors.size(); ++pair) {
        if (sensors[pair].logged && !leftOut[pair]) {
            sum += sensors[pair].inlet + sensors[pair].outlet;
            count += 2;
        }
    }
    return count > 0 ? std::optional(sum / count) : std::nullopt;
}

// A row without a mean is dropped. One gap taken for 0° can move the conductivity by a third and pass all checks.
// Returns the line of the first such row, or 0.
static size_t takeMeans(Readings &read, PairFlags leftOut)
{
    size_t kept = 0, firstDropped = 0;
    for (size_t row = 0; row < read.rows.size(); ++row) {
        if (const std::optional<double> mean = meanTemperature(read.sensors[row], leftOut)) {
            read.rows[kept] = read.rows[row];
            read.rows[kept++].temperature = *mean;
            continue;
        }
        firstDropped = firstDropped ? firstDropped : read.lines[row];
    }
    read.rows.resize(kept);
    return firstDropped;
}

// Gives each row the mean of its sensors; of two pairs, a suspect one is left out while the other is sound.
static std::optional<Notice> averageSensors(Readings &read, size_t sensorCount)
{
    const bool twoPairs = sensorCount == mostSensors;
    const auto isSuspect = [&](size_t pair) {
        return hasDeadSensor(read, pair) || (twoPairs && isSuspectPair(read.sensors, pair));
    };
    const bool firstSuspect = isSuspect(0), secondSuspect = twoPairs && isSuspect(1);
    const bool both = firstSuspect && secondSuspect;
    const size_t firstDropped = takeMeans(read, {twoPairs && firstSuspect && !both, secondSuspect && !both});
    const bool disagree = twoPairs && !firstSuspect && !secondSuspect && pairsDisagree(read.sensors);
    if (!firstSuspect && !secondSuspect && !disagree && !firstDropped)
        return {};
    const QString dropped = firstDropped ? '\n' + GetResString(Text::RowsLeftOut).arg(firstDropped) : QString();
    return Notice{both ? Text::BothTemperatureSetsCorrupt : Text::TemperatureDataPossiblyCorrupt,
                  dropped + furtherLines({Text::ReviewCsvFile, Text::ModifyDataBeforeUse})};
}

static Notice timeOutOfOrder(size_t line)
{
    return {.uiString = Text::InvalidTimeData,
            .tail = furtherLines({Text::TimesFollowClosely}),
            .lead = GetResString(Text::LoadsLine).arg(line) + ' '};
}

static double temperatureAfterFirstMinute(const std::vector<LoggedRow> &rows)
{
    const auto row = std::ranges::find_if(rows, [](const LoggedRow &row) { return row.seconds > 60; });
    return row == rows.end() ? 0 : row->temperature;
}

LoggerReading readLoggerFile(const QString &path)
{
    const QString text = readText(path);
    const std::vector<QStringView> lines = linesOf(text);
    if (lines.size() <= firstDataLine || lines[headerLine].isEmpty())
        return refused(formattingError());
    if (isPartedByOthers(lines[firstDataLine])) {
        return refused(
            {.uiString = Text::CommasExpected, .lead = GetResString(Text::LoadsLine).arg(firstDataLine + 1) + ' '});
    }
    const Columns columns = readHeader(lines[headerLine].toString());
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
    if (read.heatingEnded)
        notices.push_back({.uiString = Text::HoursOfDataImported,
                           .lead = formatNumber(read.rows.back().hours(), "##0.0")});
    if (columns.unitAssumed)
        notices.push_back({Text::TemperaturesTakenAsFahrenheit});
    if (doubt)
        notices.push_back(*doubt);
    const double groundTemp = temperatureAfterFirstMinute(read.rows);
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
