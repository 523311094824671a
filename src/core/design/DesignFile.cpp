#include "DesignLines.h"

#include "core/base/Folders.h"
#include "core/loads/PumpSelection.h"

#include <QFileInfo>

void readDesignLines(const QString &path, Version firstVersion, LineReader::Numbers numbers,
                     const std::function<void(LineReader &)> &lines)
{
    readDocumentLines(path, numbers, [&](LineReader &file) {
        if (file.version() < firstVersion || file.version() > versionOf(KORVANE_VERSION))
            throw RuntimeError::worded(RuntimeError::InvalidCall,
                                       path + "\n\nThis file was written by another version of Korvane.");
        lines(file);
    });
}

QString basisLine(const Basis &basis, const Sides<bool> &failed)
{
    if (basis != Basis())
        return basis.inputs + ',' + basis.loads + ',' + basis.curves;
    return QString("0,%1,%2").arg(int(failed[cooling])).arg(int(failed[heating]));
}

void readBasis(const QString &line, Basis &basis, Sides<bool> &failed)
{
    const QStringList items = line.split(',');
    if (items.size() < 3)
        return;
    if (items[0] == "0")
        failed = {items[1] == "1", items[2] == "1"};
    else
        basis = {items[0], items[1], items[2]};
}

bool wasCalculatedWith(const DesignDocument &document, const LoadsDocument &loads)
{
    constexpr bool simulated = false; // no file holds a simulation's results
    return sumOfLoads(loads, simulated, document.seasonOverYear) == document.calculatedWith.loads;
}

static bool wasCalculatedWith(const DesignDocument &document, const QString &zoneFile)
{
    LoadsDocument loads;
    try {
        OpenZoneFile(loads, zoneFile, {});
        loads.reached = document.reached;
        if (loads.reached) { // the file has the heat pumps as they are at the typed temperatures
            Catalogue catalogue;
            readPumpList(catalogue);
            SeriesShelf shelf(catalogue);
            rateZones(loads, shelf, document.linkType == "frmAvgBlock" ? Ending::GoverningSide : Ending::EachSide);
        }
    } catch (const RuntimeError &) {
        return false;
    }
    return wasCalculatedWith(document, loads);
}

QString zoneFileName(const DesignDocument &document)
{
    return document.workingFileCheck ? document.workingZoneFile : withoutEnding(document.designFileName()) + ".zon";
}

NamedFile findZoneFile(DesignDocument &document)
{
    const QString name = zoneFileName(document), beside = QFileInfo(document.designFile).path();
    const QString usual = programFolder() + "/zones", last = document.workingZoneDirectory;
    const bool named = !document.workingZoneFile.isEmpty();
    NamedFile found = findNamedFile((last.isEmpty() ? usual : last) + '/' + name, beside,
                                    {usual + '/' + name, beside + "/zones/" + name},
                                    [&](const QString &path) { return named || wasCalculatedWith(document, path); });
    if (found) {
        document.workingZoneFile = QFileInfo(found.path).fileName();
        document.workingZoneDirectory = QFileInfo(found.path).path();
    }
    if (!named || holdSameZones(found.path, found.other))
        found.other.clear();
    return found;
}
