#include "ZoneFileOwner.h"

#include "ZoneFile.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/NamedFile.h"
#include "core/base/Texts.h"

#include <QFileInfo>
#include <QHash>

static const QString noDesign = "No Design"; // stands in the last line of a zone file that belongs to no design

QString zoneFileOf(const LoadsDocument &loads)
{
    return loads.hasZoneFile() ? loads.workingZoneDirectory + '/' + loads.workingZoneFile : QString();
}

QString shownZoneFileName(const LoadsDocument &loads)
{
    const bool areUnsaved = !loads.hasZoneFile() && !loads.ZoneList.empty();
    return areUnsaved ? modResource::GetResString(Text::Untitled) + ".zon" : loads.workingZoneFile;
}

bool isZoneFileMissing(const LoadsDocument &loads)
{
    return loads.hasZoneFile() && !QFileInfo::exists(zoneFileOf(loads));
}

bool hasUnsavedZones(const LoadsDocument &loads)
{
    return !loads.ZoneList.empty() && (loads.differsFromFile() || isZoneFileMissing(loads));
}

// Returns the full path of the design that owns a zone file with this content. Returns an empty text if there is none.
static QString namedOrUsualOwner(const QByteArray &content, const QString &zoneFile)
{
    if (const std::optional<QString> relativePath = ownerLineOf(content))
        return *relativePath == noDesign ? QString() : fileAtRelativePath(*relativePath, zoneFile);
    // A file of an earlier version doesn't name its owner. The owner is a design with the same name in a usual folder.
    const QString design = withoutEnding(QFileInfo(zoneFile).fileName()) + ".kvn";
    for (const QString &usual : {design, "../work files/" + design, programPath("work files") + '/' + design}) {
        if (const QString owner = fileAtRelativePath(usual, zoneFile); QFileInfo(owner).isFile())
            return owner;
    }
    return {};
}

static QHash<QString, QString> rememberedOwners; // the owners of zone files, by the path of the zone file

void rememberOwner(const QString &zoneFile)
{
    if (const std::optional<QByteArray> content = contentOf(zoneFile))
        rememberedOwners[zoneFile] = namedOrUsualOwner(*content, zoneFile);
}

QString ownerOf(const QString &zoneFile)
{
    rememberOwner(zoneFile); // does nothing if the file was deleted
    return rememberedOwners.value(zoneFile);
}

// Returns whether `owner` and `design` are the same file. If the owner's file doesn't exist any more, it may have been
// moved. Then only the names of the files are compared, not their folders.
static bool isOwner(const QString &owner, const QString &design)
{
    const QFileInfo known(owner);
    return known.exists() ? isSameFile(owner, design) : known.fileName() == QFileInfo(design).fileName();
}

bool isOwnedBy(const QString &zoneFile, const QString &design)
{
    const QString owner = ownerOf(zoneFile);
    return !owner.isEmpty() && isOwner(owner, design);
}

// Returns the last line of the zone file, which names its owner. Returns nothing if this line is missing, or the file
// can't be read.
static std::optional<QString> readOwnerLine(const QString &zoneFile)
{
    return ownerLineOf(contentOf(zoneFile).value_or(QByteArray()));
}

bool namesAsOwner(const QString &zoneFile, const QString &design)
{
    const std::optional<QString> owner = readOwnerLine(zoneFile);
    if (!owner)
        return false;
    const QFileInfo zones(zoneFile), designInfo(design);
    const bool areInOneFolder = zones.path() == designInfo.path();
    return isSameFile(fileAtRelativePath(*owner, zoneFile), design)
           || (areInOneFolder && owner->section('/', -1) == designInfo.fileName());
}

bool wasSavedWithoutDesign(const QString &zoneFile)
{
    return readOwnerLine(zoneFile) == noDesign;
}

static QString designPath(const LoadsDocument &loads, const QString &newDesignPath)
{
    return newDesignPath.isEmpty() ? loads.designFile : newDesignPath;
}

bool usesFileOfAnotherDesign(const LoadsDocument &loads, const QString &newDesignPath)
{
    if (!loads.belongsToDesign() || !loads.hasZoneFile())
        return false;
    const QString owner = ownerOf(zoneFileOf(loads));
    return !owner.isEmpty() && !isOwner(owner, designPath(loads, newDesignPath));
}

// Returns whether the zones may be saved to their present file.
//
// A file without an owner may still be in use by another new design: zone files can't name a design as their owner
// before the design is saved. So a file without an owner isn't replaced if it was changed since this document read it.
static bool isPresentZoneFileReplaceable(const LoadsDocument &loads, const QString &newDesignPath)
{
    if (!loads.hasZoneFile() || usesFileOfAnotherDesign(loads, newDesignPath))
        return false;
    // An unlinked design leaves its zones in the loads window. Their file may belong to another design.
    if (!loads.belongsToDesign())
        return !loads.fromOtherDesign;
    return !ownerOf(zoneFileOf(loads)).isEmpty() || loads.knownZoneFile.state() != KnownFile::Changed;
}

QString otherZoneFileNearDesign(const LoadsDocument &loads, const QString &newDesignPath)
{
    const QString own = zoneFileOf(loads), design = designPath(loads, newDesignPath);
    if (own.isEmpty() || design.isEmpty() || loads.ZoneList.empty())
        return {};
    const QString found = findNamedFile(own, QFileInfo(design).path()).path;
    return found.isEmpty() || isSameFile(found, own) || haveSameZones(found, own) ? QString() : found;
}

// Returns the folder for a new zone file: usually the program's folder for zone files. But if the present zone file
// lies elsewhere, the user doesn't use this folder. The new file is then placed beside the design, where designs search
// first. Both paths may be empty.
static QString folderForNewZoneFile(const QString &design, const QString &presentZoneFile)
{
    const QString usualFolder = programPath("zones");
    const bool isPresentFileElsewhere =
        !presentZoneFile.isEmpty() && windowsPathInFolderOrEmpty(usualFolder, presentZoneFile).isEmpty();
    return isPresentFileElsewhere && !design.isEmpty() ? QFileInfo(design).path() : usualFolder;
}

// Returns the path of a new file for the zones. It has the name of the design, with a number if this name is taken.
// `presentFile` is empty if the zones have no file yet.
static QString newZoneFile(const LoadsDocument &loads, const QString &design, const QString &presentFile)
{
    QString name = withoutEnding(design.isEmpty() ? loads.designName : QFileInfo(design).fileName());
    if (name.isEmpty())
        name = modResource::GetResString(Text::Untitled);

    // The design searches its own folder first, so the new name must be free there, too. If the present zone file is
    // missing, its name isn't used again. The file may come back, for example when a network drive is connected again.
    const QString designFolder = design.isEmpty() ? programPath("work files") : QFileInfo(design).path();
    const QString missingName = isZoneFileMissing(loads) ? loads.workingZoneFile : QString();
    const auto isTaken = [&](const QString &path) {
        return findNamedFile(path, designFolder)
               || QFileInfo(path).fileName().compare(missingName, Qt::CaseInsensitive) == 0;
    };
    return unusedPath(folderForNewZoneFile(design, presentFile), name, ".zon", isTaken);
}

QString proposedZoneFile(const LoadsDocument &loads, const QString &newDesignPath)
{
    // If the folder of the zone file doesn't exist any more, the zones are treated like new ones.
    const bool folderExists = QFileInfo::exists(loads.workingZoneDirectory);
    const QString presentFile = folderExists ? zoneFileOf(loads) : QString();
    const bool mayKeepFile = !presentFile.isEmpty() && isPresentZoneFileReplaceable(loads, newDesignPath)
                             && otherZoneFileNearDesign(loads, newDesignPath).isEmpty();
    return mayKeepFile ? presentFile : newZoneFile(loads, designPath(loads, newDesignPath), presentFile);
}

void tryToClaimUnownedZoneFile(const LoadsDocument &loads, const QString &design)
{
    const QString file = zoneFileOf(loads);
    const std::optional<QByteArray> content = contentOf(file);
    if (!content)
        return;
    const bool hasSameZones = loads.knownZoneFile.state() == KnownFile::Same; // as when this document read them
    const QString owner = namedOrUsualOwner(*content, file);
    const bool belongsToOtherDesign = !owner.isEmpty() && !isOwner(owner, design);
    if (!hasSameZones || belongsToOtherDesign)
        return;
    try {
        if (const QByteArray claimed = withOwnerLine(*content, relativePathTo(design, file)); claimed != *content)
            writeFile(file, claimed);
        rememberOwner(file); // so that the program still knows the owner if the file is deleted later
    } catch (const RuntimeError &) {
        // A file that can't be written doesn't need an owner, because no other design can replace its zones either.
    }
}

std::optional<QString> ownerLineToWriteIfAny(const LoadsDocument &loads, const QString &zoneFile,
                                             const QString &newDesignPath)
{
    QString owner;
    if (loads.belongsToDesign())
        owner = designPath(loads, newDesignPath);
    else if (const std::optional<QByteArray> content = contentOf(zoneFile))
        return ownerLineOf(*content);
    else
        owner = ownerOf(zoneFile); // the file may have had an owner before it was deleted
    return owner.isEmpty() ? noDesign : relativePathTo(owner, zoneFile);
}
