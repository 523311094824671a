#include "DesignLines.h"

#include "core/base/Folders.h"
#include "core/loads/PumpSelection.h"
#include "core/loads/ZoneFileOwner.h"

#include <QFileInfo>

void readDesignLines(const QString &path, Version firstVersion, LineReader::Numbers numbers,
                     const std::function<void(LineReader &)> &lines)
{
    readDocumentLines(path, numbers, [&](LineReader &file) {
        if (file.version() < firstVersion || file.version() > versionOf(KORVANE_VERSION))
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
// Another design with other temperatures may have saved the file since. Then the heat pumps in the file no longer are
// those of the calculation, although the zones are. So the zones are compared three times: with the heat pumps as they
// are saved, with the same models at the temperatures of this design, and with models that are chosen for them.
static bool wasCalculatedWith(const DesignDocument &document, const QString &zoneFile)
{
    const auto isSameAsCalculated = [&document](const LoadsDocument &loads) {
        return wasCalculatedWith(document, loads);
    };
    LoadsDocument loads;
    try {
        OpenZoneFile(loads, zoneFile, {});
        if (isSameAsCalculated(loads))
            return true;

        loads.setEnteringFluid(document);
        loads.givenFieldTemps = document.givenFieldTemps;
        Catalogue catalogue;
        readPumpList(catalogue);
        PumpCache pumpCache(catalogue);
        const bool isWholeBuilding = document.linkType == "frmAvgBlock"; // linked to the Average Block window
        const RatingMethod method = isWholeBuilding ? RatingMethod::WholeBuilding : RatingMethod::EachZone;
        rateZones(loads, pumpCache, method); // keeps the models
        if (isSameAsCalculated(loads))
            return true;

        const bool isSameWithOtherModels = tryPumpsUntilAccepted(loads, pumpCache, method, isSameAsCalculated);
        return isSameWithOtherModels;
    } catch (const RuntimeError &) {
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

// Finds the file with the zones of a design. Normally this is the file that the design names. If that file belongs to
// another design, a file with the design's own name is searched for: if a project is sent a second time, its files can
// become "Job (1).kvn" and "Job (1).zon" beside the first "Job.zon", which "Job (1).kvn" still names.
static NamedFile findZoneFile(const DesignDocument &document)
{
    const QString designFolder = QFileInfo(document.designFile).path(), usualFolder = programFolder() + "/zones";
    const QString &savedFolder = document.workingZoneDirectory;
    const QString savedName = zoneFileName(document);
    const QString savedPath = (savedFolder.isEmpty() ? usualFolder : savedFolder) + '/' + savedName;
    const bool namesZoneFile = document.hasZoneFile();
    const auto belongsToDesign = [&](const QString &path) {
        // A file that the design doesn't name could be that of any project. It must have the zones of the results.
        return namesZoneFile ? isZoneFileOfDesign(document, path) : wasCalculatedWith(document, path);
    };

    const NamedFile named = namesZoneFile ? findNamedFile(savedPath, designFolder) : NamedFile();
    if (named && belongsToDesign(named.path))
        return named;
    const QString ownName = withoutEnding(document.designFileName()) + ".zon";
    if (const NamedFile own = findNamedFile(ownName, designFolder, {}, belongsToDesign))
        return own;
    if (named) // belongs to another design; the window opens it nevertheless, and tells the user
        return named;

    // It may still lie in one of the folders that are meant for zone files.
    const QStringList zonesFolders{usualFolder + '/' + savedName, designFolder + "/zones/" + savedName};
    return findNamedFile(savedPath, designFolder, zonesFolders, belongsToDesign);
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
