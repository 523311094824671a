#include "GridFile.h"

#include "core/base/Clock.h"
#include "core/base/LineFile.h"
#include "core/base/Numbers.h"

#include <QLocale>

static constexpr double feetPerMetre = 1 / metresPerFoot;

std::vector<std::array<double, 2>> Grid::coordinates() const
{
    // Feet become metres by the g-function's own factor; a file's metres come back as they were.
    const double metres = units == Units::Metric ? metresPerFoot : roughMetresPerFoot;
    std::vector<std::array<double, 2>> coordinates;
    for (const GridPoint &point : points)
        coordinates.push_back({point.x * metres, point.y * metres});
    return coordinates;
}

static GridPoint parseGridLine(const QString &line, Units units, bool versioned)
{
    const QStringList fields = line.split(',');
    if (fields.size() < (versioned ? 4 : 2) || fields[0].isEmpty())
        throw RuntimeError(RuntimeError::TypeMismatch);
    GridPoint point;
    const double feet = units == Units::Metric ? feetPerMetre : 1;
    point.x = leadingNumber(fields[0]) * feet;
    point.y = leadingNumber(fields[1]) * feet;
    if (versioned) {
        point.group = toInt16(leadingNumber(fields[2]));
        point.ID = toInt16(leadingNumber(fields[3]));
    }
    return point;
}

// A file begins with the program's name and version, the date and an empty line; older ones lack these. The unit word
// and a line for each point follow.
GridFileResult ReadGridFile(const QString &path)
{
    try {
        LineReader file(readLines(path));
        const bool headed = file.version() != Version{}, versioned = file.version() >= Version{7, 0};
        QString unitWord = file.next();
        if (versioned) {
            for (int i = 0; i < 3; ++i)
                unitWord = file.next();
        }
        const std::optional<Units> units = headed && !versioned ? std::nullopt : unitsNamed(unitWord);
        if (!units)
            return {{}, {{Text::UnknownUnitsInFile, {}}, {Text::GridFileUnusable, {}}}};
        Grid grid{*units, {}};
        do {
            grid.points.push_back(parseGridLine(file.next(), *units, versioned));
        } while (!file.atEnd() && grid.points.size() <= mostPoints);
        if (grid.points.size() <= mostPoints)
            return {grid, {}};
    } catch (const RuntimeError &) {
    }
    return {{}, {{Text::GridFileUnusable, {}}}};
}

static QString coordinate(double feet, Units units)
{
    const QString text = QString::number(units == Units::Metric ? feet / feetPerMetre : feet, 'f', 2);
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
