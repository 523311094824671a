#include "ZoneFileOwner.h"

#include "ZoneFile.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/NamedFile.h"
#include "core/base/Texts.h"

#include <QFileInfo>
#include <QHash>

static const QString noDesign = "No Design";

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

static QString ownerOf(const QString &zoneFile, const QByteArray &content)
{
    if (const std::optional<QString> way = ownerLineOf(content))
        return *way == noDesign ? QString() : fileAtRelativePath(*way, zoneFile);
    // A file of an earlier version doesn't name its owner. The owner is a design with the same name in a usual folder.
    const QString design = withoutEnding(QFileInfo(zoneFile).fileName()) + ".kvn";
    for (const QString &way : {design, "../work files/" + design, programPath("work files") + '/' + design}) {
        if (const QString owner = fileAtRelativePath(way, zoneFile); QFileInfo(owner).isFile())
            return owner;
    }
    return {};
}

QString ownerOf(const QString &zoneFile)
{
    static QHash<QString, QString> known; // the owners of zone files that were read, in case such a file is deleted
    if (const std::optional<QByteArray> content = contentOf(zoneFile))
        return known[zoneFile] = ownerOf(zoneFile, *content);
    return known.value(zoneFile);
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

static QString designPath(const LoadsDocument &loads, const QString &newDesign)
{
    return newDesign.isEmpty() ? loads.designFile : newDesign;
}

bool usesFileOfAnotherDesign(const LoadsDocument &loads, const QString &newDesign)
{
    const bool designs = !loads.designName.isEmpty();
    const QString owner = designs && loads.hasZoneFile() ? ownerOf(zoneFileOf(loads)) : QString();
    return !owner.isEmpty() && !isOwner(owner, designPath(loads, newDesign));
}

// Returns whether the zones may be saved to their present file.
//
// A file without an owner may still be in use by another new design: zone files can't name a design as their owner
// before the design is saved. So a file without an owner isn't replaced if it was changed since this document read it.
static bool mayOverwriteZoneFile(const LoadsDocument &loads, const QString &newDesign)
{
    if (!loads.hasZoneFile() || usesFileOfAnotherDesign(loads, newDesign))
        return false;
    if (loads.designName.isEmpty())
        return !loads.fromOtherDesign;
    return !ownerOf(zoneFileOf(loads)).isEmpty() || loads.knownZoneFile.state() != KnownFile::Changed;
}

QString zoneFileFoundInstead(const LoadsDocument &loads, const QString &newDesign)
{
    const QString own = zoneFileOf(loads), design = designPath(loads, newDesign);
    if (own.isEmpty() || design.isEmpty() || loads.ZoneList.empty())
        return {};
    const QString found = findNamedFile(own, QFileInfo(design).path()).path;
    return found.isEmpty() || isSameFile(found, own) || haveSameZones(found, own) ? QString() : found;
}

QString proposedZoneFile(const LoadsDocument &loads, const QString &newDesign)
{
    // If the folder of the zone file doesn't exist any more, the zones are treated like new ones.
    const bool hasFolder = QFileInfo::exists(loads.workingZoneDirectory);
    const QString file = hasFolder ? zoneFileOf(loads) : QString();
    const QString design = designPath(loads, newDesign), zones = programPath("zones");
    if (hasFolder && mayOverwriteZoneFile(loads, newDesign) && zoneFileFoundInstead(loads, newDesign).isEmpty())
        return file;
    const QString designs = design.isEmpty() ? programPath("work files") : QFileInfo(design).path();
    const bool besideDesign = !design.isEmpty() && !file.isEmpty() && pathInFolder(zones, file).isEmpty();
    QString name = withoutEnding(design.isEmpty() ? loads.designName : QFileInfo(design).fileName());
    if (name.isEmpty())
        name = modResource::GetResString(Text::Untitled);
    // The design searches its own folder first, so the new name must be free there, too. If the present zone file is
    // missing, its name isn't used again. The file may come back, for example when a network drive is connected again.
    const QString gone = isZoneFileMissing(loads) ? loads.workingZoneFile : QString();
    const auto isTaken = [&](const QString &path) {
        return findNamedFile(path, designs) || QFileInfo(path).fileName().compare(gone, Qt::CaseInsensitive) == 0;
    };
    return unusedPath(besideDesign ? designs : zones, name, ".zon", isTaken);
}

void claimZoneFileIfUnowned(const LoadsDocument &loads, const QString &design)
{
    const QString file = zoneFileOf(loads);
    const std::optional<QByteArray> content = contentOf(file);
    const QString owner = content ? ownerOf(file, *content) : QString();
    if (!content || !(owner.isEmpty() || isOwner(owner, design)) || loads.knownZoneFile.state() != KnownFile::Same)
        return;
    try {
        if (const QByteArray claimed = withOwnerLine(*content, relativePathTo(design, file)); claimed != *content)
            writeFile(file, claimed);
        ownerOf(file); // this call also remembers the owner, in case the file is deleted
    } catch (const RuntimeError &) {
        // A file that can't be written doesn't need an owner, because no other design can replace its zones either.
    }
}

std::optional<QString> keptOrNewOwnerLine(const LoadsDocument &loads, const QString &zoneFile, const QString &newDesign)
{
    const bool designs = !loads.designName.isEmpty();
    if (const std::optional<QByteArray> content = contentOf(zoneFile); content && !designs)
        return ownerLineOf(*content);
    const QString design = designs ? designPath(loads, newDesign) : ownerOf(zoneFile);
    return design.isEmpty() ? noDesign : relativePathTo(design, zoneFile);
}
