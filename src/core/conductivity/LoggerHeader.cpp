#include "LoggerHeader.h"

#include <QRegularExpression>
#include <algorithm>

using modResource::GetResString;

QString additionalLines(std::initializer_list<Text> texts)
{
    QString lines;
    for (const Text text : texts)
        lines += '\n' + GetResString(text);
    return lines;
}

static QString adviceOnColumns()
{
    return additionalLines({Text::ChangeInvalidColumnNames, Text::ValidColumnNamesFollow}) +
        "\n'#'\n'Time, GMT'\n'Current, A'\n'Voltage, VAC'\n'Temp, F'\n'Pressure, PSIG'\n'Counts, #'\n'Batt, V'" +
        additionalLines({Text::SaveChangesAsCsv, Text::ImportCsvAgain});
}

struct ColumnHead {
    QString name, unit;
};

// Returns the names and units of all columns except the first one, which has the number of the reading. A heading has
// name and unit with a comma between them, such as "Current, A". So if the line is split at all commas, names and units
// alternate.
static std::vector<ColumnHead> readColumnHeads(const QString &header)
{
    constexpr size_t mostColumns = 10; // further columns are ignored
    QStringList pieces = header.split(',');
    // Spreadsheets may add empty columns at the end.
    while (!pieces.isEmpty() && QStringList{"", "\"\""}.contains(pieces.last().trimmed()))
        pieces.removeLast();
    std::vector<ColumnHead> heads;
    for (qsizetype piece = 1; piece + 1 < pieces.size() && heads.size() < mostColumns; piece += 2) {
        const QString name = pieces[piece].mid(1); // without the quotation mark or blank before it
        const QString unit = QString(pieces[piece + 1]).remove('"').trimmed();
        heads.push_back({name, unit});
    }
    return heads;
}

static bool containsPattern(const QString &text, const QString &pattern)
{
    return text.contains(QRegularExpression(pattern, QRegularExpression::CaseInsensitiveOption));
}

// How clearly a text names a temperature scale: not at all, by a letter that may mean something else, or plainly.
enum class Clarity { None, LetterAlone, Plain };

// `names` is a pattern for the names of the scale, `letter` for its letter, and `beforeLoneLetter` for the text before
// a letter that stands alone.
static Clarity clarityOfScale(const QString &text, const QString &names, const QString &letter,
                              const QString &beforeLoneLetter)
{
    // "deg", "degrees", "grad", "gr", "o" or "0". If the file has another encoding, the degree sign may have become any
    // other character.
    const QString degrees = R"((deg[a-z]*|gr(ad[a-z]*)?|(?<![a-z\d])[o0]|[^\x00-\x7F])[ ._-]*)",
                  noLetter = "(?![a-z])", noLetterOrDigit = R"((?![a-z\d]))";
    if (containsPattern(text, names)                                     // "Celsius"
        || containsPattern(text, degrees + letter + noLetter)            // "°C" and "Loop deg C", but not "deg cold"
        || containsPattern(text, "^\\W*" + letter + noLetterOrDigit))    // "C" and "(C) inlet", but not "C1"
        return Clarity::Plain;
    const bool isLetterAlone = containsPattern(text, beforeLoneLetter + letter + noLetterOrDigit);
    return isLetterAlone ? Clarity::LetterAlone : Clarity::None;
}

// Returns Metric for Celsius and English for Fahrenheit. Returns nothing if the text names neither of them.
static std::optional<Units> temperatureUnits(const QString &text)
{
    const QString latinOrCyrillicC = "[c\u0441]";
    const Clarity
        celsius = clarityOfScale(text, "cel[sc]|centigrad|℃", latinOrCyrillicC,
                                 R"((?<![a-z\d])(?<![a-z][ _]))"),                 // "Loop 1 (C)", but not "Loop C"
        fahrenheit = clarityOfScale(text, "fahr|℉", "f", R"((?<![a-z\d]))");       // "Loop F", but not "1F"
    if (celsius == fahrenheit)
        return {};
    return celsius > fahrenheit ? Units::Metric : Units::English;
}

// Returns whether the text could be a unit. Other words, such as "Inlet" or "Ch 1", are names of sensors.
static bool mayBeUnit(const QString &text)
{
    return containsPattern(text,
                           R"([^\x00-\x7F]|(?<![a-z\d])(c|deg|grad|k|kelvin|r|rankine|[mk]?v|m?a|k?ohms?)(?![a-z\d]))");
}

// Returns whether a temperature column names this unit.
static bool anyTemperatureIn(Units units, const std::vector<ColumnHead> &heads)
{
    return std::ranges::any_of(heads, [units](const ColumnHead &head) {
        return head.name == "Temp" && temperatureUnits(head.unit) == units;
    });
}

// Finds the columns of a logger's file by their headings, such as "Date Time, GMT-05:00","Current, A","Temp, °F".
LoggerColumns readLoggerHeader(const QString &header)
{
    const std::vector<ColumnHead> heads = readColumnHeads(header);
    // "°C" is also regarded as the unit of the temperatures if it stands elsewhere in the line.
    const bool anyCelsius = header.contains("°C") || anyTemperatureIn(Units::Metric, heads),
               anyUnit = anyCelsius || anyTemperatureIn(Units::English, heads);
    const Units usualUnits = anyCelsius ? Units::Metric : Units::English; // for columns that name no unit
    const QStringList unneededColumns{"Step", "Batt", "Pile"}; // such as the voltage of the logger's battery
    LoggerColumns columns;
    int column = 0;
    for (const auto &[name, unit] : heads) {
        ++column;
        if (name == "Time" || name == "Date Time" || name == "Date Heure")
            columns.time = column;
        else if (name == "Current") {
            columns.severalCurrents = columns.current.has_value();
            columns.current = column;
        } else if (name == "Voltage") {
            columns.severalVoltages = columns.voltage.has_value();
            columns.voltage = column;
        } else if (name == "Counts")
            columns.counts = column;
        else if (name == "Temp") {
            const std::optional<Units> units = temperatureUnits(unit);
            // In a heading such as "Temp, Inlet", a name takes the place of the unit. This is no fault.
            const bool hasUnknownUnit = !units && mayBeUnit(unit);
            if (hasUnknownUnit && !columns.unknownUnit)
                columns.unknownUnit = column;
            columns.temperatures.push_back({column, units.value_or(usualUnits)});
        } else if (name == "Pressure")
            columns.pressures.push_back(column);
        else if (!unneededColumns.contains(name) && !columns.unknownName)
            columns.unknownName = name;
    }
    columns.unitAssumed = !anyUnit && !columns.temperatures.empty();
    if (columns.temperatures.size() > mostTemperatureSensors)
        columns.temperatures.resize(mostTemperatureSensors); // further sensors are ignored
    return columns;
}

QString placeInHeader(int column)
{
    return GetResString(Text::LoadsLineAndColumn).arg(loggerHeaderLine + 1).arg(column + 1) + ' ';
}

std::optional<Notice> faultOf(const LoggerColumns &columns)
{
    if (columns.unknownName)
        return Notice{.uiString = Text::InvalidColumnName, .tail = adviceOnColumns(), .lead = *columns.unknownName};
    if (!columns.time || !columns.current || !columns.voltage)
        return Notice{Text::CsvFormattingError, adviceOnColumns()};
    if (columns.temperatures.size() != 2 && columns.temperatures.size() != mostTemperatureSensors)
        return Notice{Text::WrongNumberOfTemperatureSets};
    if (columns.unknownUnit)
        return Notice{.uiString = Text::TemperatureUnitExpected, .lead = placeInHeader(*columns.unknownUnit)};
    return {};
}
