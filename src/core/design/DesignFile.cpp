#include "DesignLines.h"

#include "core/base/Folders.h"
#include "core/loads/PumpSelection.h"
#include "core/loads/ZoneFileOwner.h"

#include <QFileInfo>

void readDesignLines(const QString &path, Version firstVersion, LineReader::Numbers numbers,
                     const std::function<void(LineReader &)> &lines)
{
    readDocumentLines(path, numbers, [&](LineReader &file) {
        if (file.version() < firstVersion || file.version() > programVersion)
            throw RuntimeError::withMessage(RuntimeError::WrongVersion,
                                            path + "\n\nThis file was written by another version of Korvane.");
        lines(file);
    });
}

QString lineOfBasisOrFailedSides(const Basis &basis, const Sides<bool> &failed)
{
    const bool isCalculated = basis != Basis(); // a design with a failed side has no checksums
    if (isCalculated)
        return basis.inputs + ',' + basis.loads + ',' + basis.curves;
    return QString("0,%1,%2").arg(int(failed[cooling])).arg(int(failed[heating]));
}

void readBasisOrFailedSides(const QString &line, Basis &basis, Sides<bool> &failed)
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
    constexpr bool simulated = false; // design files only have results of the design day, not of simulations
    return checksumOfLoads(loads, simulated, document.seasonalFactor) == document.calculatedWith.loads;
}

// Returns whether the results of a design that was just opened were calculated with the zones in this file.
//
// Several designs can share the file. Each of them adapts the heat pumps in it to its own temperatures. So if the heat
// pumps aren't those of this design's calculation, they are adapted to this design, and the zones are compared again.
static bool wasCalculatedWith(const DesignDocument &document, const QString &zoneFile)
{
    const auto isSameAsCalculated = [&document](const LoadsDocument &loads) {
        return wasCalculatedWith(document, loads);
    };
    LoadsDocument loads;
    try {
        const Catalogue noCatalogue; // it would only be needed for messages
        OpenZoneFile(loads, zoneFile, noCatalogue);
        if (isSameAsCalculated(loads))
            return true;

        loads.setEnteringFluid(document); // the temperatures and the flow of this design
        loads.givenFieldTemps = document.givenFieldTemps;
        Catalogue catalogue;
        readPumpList(catalogue);
        PumpCache pumpCache(catalogue);
        // The Average Block window has the whole building as a single zone.
        const bool isWholeBuilding = document.linkType == "frmAvgBlock";
        const RatingMethod method = isWholeBuilding ? RatingMethod::WholeBuilding : RatingMethod::EachZone;
        rateZones(loads, pumpCache, method); // the same models at the temperatures of this design
        if (isSameAsCalculated(loads))
            return true;

        // The other design may also have chosen other models, if the former ones were too small at its temperatures.
        const bool isSameWithOtherModels = tryPumpsUntilAccepted(loads, pumpCache, method, isSameAsCalculated);
        return isSameWithOtherModels;
    } catch (const RuntimeError &) { // the zone file or the catalogue can't be read
        return false;
    }
}

bool isZoneFileOfDesign(const DesignDocument &document, const QString &zoneFile)
{
    return document.calculatedWith.loads.isEmpty() || isOwnedBy(zoneFile, document.designFile) ||
        wasCalculatedWith(document, zoneFile);
}

QString zoneFileName(const DesignDocument &document)
{
    return document.hasZoneFile() ? document.workingZoneFile : withoutEnding(document.designFileName()) + ".zon";
}

// Finds the file with the zones of a design. Normally this is the file that the design names, but that one can belong
// to another design: if a project is sent a second time, its files can become "Job (1).kvn" and "Job (1).zon" beside
// the first "Job.zon", which "Job (1).kvn" still names.
static NamedFile findZoneFile(const DesignDocument &document)
{
    const QString designFolder = QFileInfo(document.designFile).path(), usualFolder = programFolder() + "/zones";
    const QString &savedFolder = document.workingZoneDirectory;
    const QString ownName = withoutEnding(document.designFileName()) + ".zon";
    const bool namesZoneFile = document.hasZoneFile(); // some designs of earlier versions don't
    const QString expectedName = zoneFileName(document);
    const QString expectedPath = (savedFolder.isEmpty() ? usualFolder : savedFolder) + '/' + expectedName;
    const auto belongsToDesign = [&](const QString &path) {
        // A file that the design doesn't name could be that of any project. It must have the zones of the results.
        return namesZoneFile ? isZoneFileOfDesign(document, path) : wasCalculatedWith(document, path);
    };

    // 1. The file that the design names, beside the design or in the saved folder.
    const NamedFile named = namesZoneFile ? findNamedFile(expectedPath, designFolder) : NamedFile();
    if (named && belongsToDesign(named.path))
        return named;
    // 2. A file beside the design that has the design's own name.
    const QStringList nowhereElse;
    if (const NamedFile own = findNamedFile(ownName, designFolder, nowhereElse, belongsToDesign))
        return own;
    // The named file after all, although it belongs to another design. The window opens it and tells the user.
    if (named)
        return named;
    // 3. The named file is missing, or the design names none. Then the folders that are meant for zone files are
    // searched, too. For a design that names no file, this is also the first search in its saved folder.
    const QStringList inZonesFolders{usualFolder + '/' + expectedName, designFolder + "/zones/" + expectedName};
    return findNamedFile(expectedPath, designFolder, inZonesFolders, belongsToDesign);
}

NamedFile findZoneFileAndStorePlace(DesignDocument &document)
{
    NamedFile found = findZoneFile(document);
    if (!found)
        return {};
    // The caller tells the user about a second file. That makes no sense if the design names no file, or if it doesn't
    // matter which of the two is used.
    if (!document.hasZoneFile() || haveSameZones(found.path, found.other))
        found.other.clear();
    document.workingZoneFile = QFileInfo(found.path).fileName();
    document.workingZoneDirectory = QFileInfo(found.path).path();
    return found;
}
