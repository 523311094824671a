#include "BorePattern.h"

#include "core/base/Folders.h"

void countBoreholes(BoreholeDocument &document)
{
    if (!document.useExternalGridFile)
        document.numberOfBoreholes = document.patternRows[rowsAcross] * document.patternRows[rowsDown];
}

std::vector<std::array<double, 2>> patternPoints(const BoreholeDocument &document, double step)
{
    std::vector<std::array<double, 2>> points;
    for (int across = 0; across < document.patternRows[rowsAcross]; ++across) {
        for (int down = 0; down < document.patternRows[rowsDown]; ++down)
            points.push_back({step * across, step * down});
    }
    return points;
}

double requiredBoreLength(const BoreholeDocument &document)
{
    const auto &length = document.results.totalLength;
    return document.numberOfBoreholes == 0 ? 0
                                           : std::max(length[cooling], length[heating]) / document.numberOfBoreholes;
}

double boreLength(const BoreholeDocument &document)
{
    const double sized = document.fixedLengthMode ? 0 : requiredBoreLength(document);
    return sized > 0 ? sized : document.fixedBoreLength;
}

static QString gridFolder()
{
    return programPath("Grid Files");
}

std::vector<Notice> useGridFile(BoreholeDocument &document, const QString &name)
{
    GridFileResult read = ReadGridFile(fullName(gridFolder(), name));
    if (!read.grid) {
        read.notices.back().tail = "\n\n" + name;
        return read.notices;
    }
    if (!document.useExternalGridFile) // later it is the user's choice
        document.useExternalGridFile = document.useGFunction = true;
    document.gridFileName = name;
    document.grid = *read.grid;
    document.numberOfBoreholes = int(document.grid.points.size());
    return {};
}

void clearGridFile(BoreholeDocument &document)
{
    document.useExternalGridFile = false;
    document.gridFileName = noGridFile;
    document.grid = {};
    countBoreholes(document);
}

NamedFile findGridFile(BoreholeDocument &document, const QString &folder)
{
    if (document.gridFileName == noGridFile)
        return {};
    const QString path = fullName(gridFolder(), document.gridFileName);
    NamedFile found = findNamedFile(path, folder);
    if (!found) { // its name alone may stand for another field
        const auto fits = [&document](const QString &other) {
            const std::optional<Grid> grid = ReadGridFile(other).grid;
            return grid && int(grid->points.size()) == document.numberOfBoreholes;
        };
        found = findNamedFile(gridFolder() + '/' + path.section('/', -1), folder, {}, fits);
    }
    if (found)
        document.gridFileName = storedName(gridFolder(), found.path);
    return found;
}

QString gridFileTitle(const BoreholeDocument &document)
{
    return document.gridFileName.section('/', -1);
}

FileContent encodeGridFile(const BoreholeDocument &document, Units units)
{
    QStringList lines{units == Units::Metric ? "metric" : "english"};
    for (const auto &[x, y] : patternPoints(document, quantity::length.shown(document.boreSeparation, units)))
        lines.append(QString::number(x, 'f', 2) + ',' + QString::number(y, 'f', 2));
    return {gridFolder() + "/gridfile.txt", encodeLines(lines)};
}
