#include "GridFile.h"

#include "core/base/Clock.h"
#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"

#include <QLocale>
#include <QRegularExpression>
#include <cmath>

static constexpr double feetPerMetre = 1 / metresPerFoot;

std::vector<std::array<double, 2>> Grid::coordinatesInMetres() const
{
    // Feet are converted with the rougher factor that the g-function uses everywhere. But coordinates from a file in
    // metres were converted to feet exactly, so they are converted back exactly.
    const double metres = units == Units::Metric ? metresPerFoot : roughMetresPerFoot;
    std::vector<std::array<double, 2>> coordinates;
    for (const GridPoint &point : points)
        coordinates.push_back({point.x * metres, point.y * metres});
    return coordinates;
}

static double parseNumberOrThrow(const QString &field)
{
    bool isNumber = false;
    const double value = field.trimmed().toDouble(&isNumber);
    if (!isNumber || !std::isfinite(value))
        throw RuntimeError(RuntimeError::TypeMismatch);
    return value;
}

// Reads a point from its line, which has the coordinates X and Y. In files from version 7 on, the line also has a group
// and an ID, which may be empty. Spreadsheets may have added more empty fields, which are ignored.
static GridPoint parseGridLine(const QString &line, Units units, bool hasGroupAndID)
{
    const qsizetype expected = hasGroupAndID ? 4 : 2;
    QStringList fields = line.split(',');
    while (fields.size() > expected && fields.last().trimmed().isEmpty())
        fields.removeLast();
    if (fields.size() != expected)
        throw RuntimeError(RuntimeError::TypeMismatch);
    const auto numberOrZero = [](const QString &field) {
        return field.trimmed().isEmpty() ? 0 : toInt16(parseNumberOrThrow(field));
    };
    GridPoint point;
    const double feet = units == Units::Metric ? feetPerMetre : 1;
    point.x = parseNumberOrThrow(fields[0]) * feet;
    point.y = parseNumberOrThrow(fields[1]) * feet;
    if (hasGroupAndID) {
        point.group = numberOrZero(fields[2]);
        point.ID = numberOrZero(fields[3]);
    }
    return point;
}

// Returns a line such as "6,10,-0,50" with points as decimal marks: "6.10,-0.50".
static QString withDecimalPoints(const QString &line)
{
    static const QRegularExpression twoNumbers("^\\s*(-?\\d+),(\\d\\d),(-?\\d+),(\\d\\d)\\s*$");
    return QString(line).replace(twoNumbers, "\\1.\\2,\\3.\\4");
}

// Removes the empty fields at the end of a line, which spreadsheets add: "Metric,,," becomes "Metric".
static QString withoutEmptyFieldsAtEnd(const QString &line)
{
    qsizetype endOfText = line.size();
    while (endOfText > 0 && (line[endOfText - 1] == ',' || line[endOfText - 1].isSpace()))
        --endOfText;
    const qsizetype firstComma = line.indexOf(',', endOfText);
    return firstComma < 0 ? line : line.first(firstComma);
}

// Returns a result without a grid, and with a notice that the file can't be used. The notice names the faulty line,
// unless `line` is 0.
static GridFileResult unusableFile(qsizetype line = 0)
{
    const QString place = line == 0 ? QString() : modResource::GetResString(Text::LoadsLine).arg(line) + ' ';
    return {{}, {{.uiString = Text::GridFileUnusable, .lead = place}}};
}

// A grid file has a line with the units, "English" or "Metric", and then a line for each point. Since version 7 of the
// program, there are three lines above the units: the program's name and version, the date, and an empty line. If the
// user has saved the file with a spreadsheet, commas may follow in each line and at the end.
GridFileResult ReadGridFile(const QString &path)
{
    QStringList lines;
    try {
        lines = readLines(path);
    } catch (const RuntimeError &) {
        // Without lines, the result is below that the file can't be used.
    }
    while (!lines.isEmpty() && withoutEmptyFieldsAtEnd(lines.last()).trimmed().isEmpty())
        lines.removeLast();
    const Version version = versionOf(withoutEmptyFieldsAtEnd(lines.value(0))); // 0.0 if the line names none
    const bool hasHeader = version >= Version{7, 0}, hasGroupAndID = hasHeader; // both exist since version 7
    const qsizetype unitLine = hasHeader ? 3 : 0;
    if (lines.size() <= unitLine)
        return unusableFile();
    const std::optional<Units> units = unitsFromWord(withoutEmptyFieldsAtEnd(lines[unitLine]));
    if (!units)
        return {{}, {{Text::UnknownUnitsInFile}, {Text::GridFileUnusable}}};

    // Earlier versions created grid files with the user's decimal mark. Their first point was always 0.00,0.00.
    const bool hasDecimalCommas = !hasHeader && lines.value(unitLine + 1).trimmed() == "0,00,0,00";
    Grid grid{*units, {}};
    for (qsizetype line = unitLine + 1; line < lines.size(); ++line) {
        try {
            const QString point = hasDecimalCommas ? withDecimalPoints(lines[line]) : lines[line];
            grid.points.push_back(parseGridLine(point, *units, hasGroupAndID));
        } catch (const RuntimeError &) {
            return unusableFile(line + 1);
        }
        if (grid.points.size() > maxGridPoints)
            return unusableFile(line + 1);
    }
    if (grid.points.empty())
        return unusableFile();
    return {grid, {}};
}

static QString coordinate(double feet, Units units)
{
    constexpr const Quantity &place = quantity::exactLength;
    const QString text = QString::number(place.shown(place.rounded(feet, units), units), 'f', 2);
    return text == "-0.00" ? "0.00" : text;
}

void WriteGridFile(const QString &path, const std::vector<GridPoint> &points, Units units)
{
    QStringList lines{versionLine("Korvane Grid Builder Data File Version "),
                      QLocale().toString(now().date(), QLocale::ShortFormat),
                      {},
                      units == Units::Metric ? "Metric" : "English"};
    for (const GridPoint &point : points)
        lines.append(QStringList{coordinate(point.x, units), coordinate(point.y, units), QString::number(point.group),
                                 QString::number(point.ID)}
                         .join(','));
    writeFile(path, encodeLines(lines));
}
