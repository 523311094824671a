#include "BorePattern.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/layout/GridFile.h"

void countBoreholes(BoreholeDocument &document)
{
    if (!document.useExternalGridFile)
        document.numberOfBoreholes = document.patternRows[0] * document.patternRows[1];
}

double requiredBoreLength(const BoreholeDocument &document)
{
    const auto &length = document.results.totalLength;
    return document.numberOfBoreholes == 0 ? 0
                                           : std::max(length[cooling], length[heating]) / document.numberOfBoreholes;
}

std::vector<Notice> useGridFile(BoreholeDocument &document, const QString &name)
{
    GridFileResult read = ReadGridFile(programPath("Grid Files/" + name));
    if (!read.grid)
        return read.notices;
    if (!document.useExternalGridFile) // later it is the user's choice
        document.useExternalGridFile = document.useGFunction = true;
    document.gridFileName = name;
    document.gridTable = read.grid->coordinates();
    document.numberOfBoreholes = int(document.gridTable.size());
    return {};
}

void clearGridFile(BoreholeDocument &document)
{
    document.useExternalGridFile = document.useGFunction = false;
    document.gridFileName = noGridFile;
    document.gridTable.clear();
    countBoreholes(document);
}

static QString coordinates(double x, double y)
{
    return QString::number(x, 'f', 2) + ',' + QString::number(y, 'f', 2);
}

void createGridFile(const BoreholeDocument &document, Units units)
{
    const double step = quantity::length.shown(document.boreSeparation, units);
    QStringList lines{units == Units::Metric ? "metric" : "english"};
    for (int across = 0; across < document.patternRows[0]; ++across) {
        for (int down = 0; down < document.patternRows[1]; ++down)
            lines.append(coordinates(step * across, step * down));
    }
    writeFile(programPath("Grid Files/gridfile.txt"), encodeLines(lines));
}
