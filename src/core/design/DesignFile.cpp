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

QString basisLine(const Basis &basis, const Sides<bool> &failed)
{
    if (basis != Basis())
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

static bool wasCalculatedWith(const DesignDocument &document, const QString &zoneFile)
{
    const auto calculated = [&document](const LoadsDocument &loads) { return wasCalculatedWith(document, loads); };
    LoadsDocument loads;
    try {
        OpenZoneFile(loads, zoneFile, {});
        if (calculated(loads))
            return true;
        // The zone file may have been saved by another design, with heat pumps that were rated or chosen for the
        // temperatures of that design. So the comparison is repeated with heat pumps for the temperatures of this
        // design.
        loads.setEnteringFluid(document);
        loads.reached = document.reached;
        Catalogue catalogue;
        readPumpList(catalogue);
        PumpCache pumpCache(catalogue);
        const RatingMethod method =
            document.linkType == "frmAvgBlock" ? RatingMethod::GoverningSide : RatingMethod::EachSide;
        rateZones(loads, pumpCache, method);
        return calculated(loads) || updatePumpsIfAccepted(loads, pumpCache, method, calculated);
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

NamedFile findZoneFileAndStorePlace(DesignDocument &document)
{
    const QString name = zoneFileName(document), beside = QFileInfo(document.designFile).path();
    const QString usual = programFolder() + "/zones", last = document.workingZoneDirectory;
    const QString stored = (last.isEmpty() ? usual : last) + '/' + name;
    const bool named = document.hasZoneFile();
    const auto fits = [&](const QString &path) {
        return named ? isZoneFileOfDesign(document, path) : wasCalculatedWith(document, path);
    };
    NamedFile found = named ? findNamedFile(stored, beside) : NamedFile();
    if (!found || !fits(found.path)) {
        const QString ownName = withoutEnding(document.designFileName()) + ".zon";
        if (const NamedFile own = findNamedFile(ownName, beside, {}, fits))
            found = own;
    }
    if (!found)
        found = findNamedFile(stored, beside, {usual + '/' + name, beside + "/zones/" + name}, fits);
    if (found) {
        document.workingZoneFile = QFileInfo(found.path).fileName();
        document.workingZoneDirectory = QFileInfo(found.path).path();
    }
    if (!named || haveSameZones(found.path, found.other))
        found.other.clear();
    return found;
}
