#include "BorePattern.h"

#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "core/calc/GFunction.h"
#include "core/layout/BoreLayout.h"

#include <algorithm>

void updateNumberOfBoreholes(BoreholeDocument &document)
{
    if (!document.useExternalGridFile)
        document.numberOfBoreholes = document.patternRows[rowsAcross] * document.patternRows[rowsDown];
}

std::vector<std::array<double, 2>> patternPoints(const BoreholeDocument &document, double separation)
{
    std::vector<std::array<double, 2>> points;
    for (int across = 0; across < document.patternRows[rowsAcross]; ++across) {
        for (int down = 0; down < document.patternRows[rowsDown]; ++down)
            points.push_back({separation * across, separation * down});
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
    GridFileResult read = ReadGridFile(fullPath(gridFolder(), name));
    if (!read.grid) {
        read.notices.back().tail = "\n\n" + name;
        return read.notices;
    }
    // When a grid file replaces a pattern, the g-function is switched on, too. When it replaces another grid file, the
    // g-function stays on or off, as the user chose.
    if (!document.useExternalGridFile)
        document.useExternalGridFile = document.useGFunction = true;
    document.gridFileName = name;
    document.grid = *read.grid;
    document.numberOfBoreholes = int(document.grid.points.size());
    return {};
}

void stopUsingGridFile(BoreholeDocument &document)
{
    document.useExternalGridFile = false;
    document.gridFileName = noGridFile;
    document.grid = {};
    updateNumberOfBoreholes(document);
}

QString warningAboutGridPoints(const BoreholeDocument &document)
{
    constexpr double widestField = 3000; // metres; if a field is wider, its file is probably in millimetres
    const std::vector<std::array<double, 2>> metres = document.grid.coordinatesInMetres();
    const size_t farthest = modGFunction::numberOfPointFarthestFromCentre(metres); // counted from 1
    const auto isFarFromIt = [&, stray = metres[farthest - 1]](const std::array<double, 2> &place) {
        return std::hypot(place[0] - stray[0], place[1] - stray[1]) > widestField;
    };
    QStringList remarks;
    if (std::ranges::any_of(metres, isFarFromIt))
        remarks.append(modResource::GetResString(Text::GridPointsTooFarApart).arg(farthest));
    const double diameterInFeet = document.boreholeDiameter() / 12;
    if (const QString close = listClosePoints(document.grid.points, diameterInFeet); !close.isEmpty())
        remarks.append(modResource::GetResString(Text::PointsTooClose).arg(close));
    return remarks.join("\n\n");
}

NamedFile findGridFileAndStoreName(BoreholeDocument &document, const QString &folder)
{
    if (document.gridFileName == noGridFile)
        return {};
    // The design stores the name of a file in the program's folder "Grid Files", or the absolute path of one elsewhere.
    const QString path = fullPath(gridFolder(), document.gridFileName);
    NamedFile found = findNamedFile(path, folder);
    if (!found) {
        // In place of a missing file elsewhere, a file with the same name in "Grid Files" is used. It could belong to
        // another project, so it must have as many points as the design has bores.
        const auto fits = [&document](const QString &other) {
            const std::optional<Grid> grid = ReadGridFile(other).grid;
            return grid && int(grid->points.size()) == document.numberOfBoreholes;
        };
        const QString sameNameInGridFolder = gridFolder() + '/' + path.section('/', -1);
        const QStringList nowhereElse;
        found = findNamedFile(sameNameInGridFolder, folder, nowhereElse, fits);
    }
    if (found)
        document.gridFileName = storedPath(gridFolder(), found.path);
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
