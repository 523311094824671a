#include "ZoneFileOwner.h"

#include "ZoneFile.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/NamedFile.h"
#include "core/base/Texts.h"

#include <QFileInfo>

static const QString noDesign = "No Design";

QString zoneFileOf(const LoadsDocument &loads)
{
    return loads.workingFileCheck ? loads.workingZoneDirectory + '/' + loads.workingZoneFile : QString();
}

QString ownerOf(const QString &zoneFile)
{
    if (const std::optional<QString> way = ownerIn(contentOf(zoneFile).value_or(QByteArray())))
        return *way == noDesign ? QString() : fileAt(*way, zoneFile);
    // A file of an earlier version.
    const QString design = withoutEnding(QFileInfo(zoneFile).fileName()) + ".kvn";
    for (const QString &way : {design, "../work files/" + design, programPath("work files") + '/' + design}) {
        if (const QString owner = fileAt(way, zoneFile); QFileInfo(owner).isFile())
            return owner;
    }
    return {};
}

// One that is gone was perhaps moved: then its name tells.
static bool isOwner(const QString &owner, const QString &design)
{
    const QFileInfo known(owner);
    return known.exists() ? isSameFile(owner, design) : known.fileName() == QFileInfo(design).fileName();
}

static QString designOf(const LoadsDocument &loads, const QString &newDesign)
{
    return newDesign.isEmpty() ? loads.designFile : newDesign;
}

bool followsAnotherDesign(const LoadsDocument &loads, const QString &newDesign)
{
    const bool designs = !loads.designName.isEmpty();
    const QString owner = designs && loads.workingFileCheck ? ownerOf(zoneFileOf(loads)) : QString();
    return !owner.isEmpty() && !isOwner(owner, designOf(loads, newDesign));
}

// A file without an owner may still have got the zones of another design, which has no file yet.
static bool mayReplaceFile(const LoadsDocument &loads, const QString &newDesign)
{
    if (!loads.workingFileCheck || followsAnotherDesign(loads, newDesign))
        return false;
    return loads.designName.isEmpty() || !ownerOf(zoneFileOf(loads)).isEmpty() ||
        loads.knownZoneFile.state() != KnownFile::Changed;
}

QString proposedZoneFile(const LoadsDocument &loads, const QString &newDesign)
{
    const QString file = zoneFileOf(loads), design = designOf(loads, newDesign), zones = programPath("zones");
    if (mayReplaceFile(loads, newDesign))
        return file;
    const QString designs = design.isEmpty() ? programPath("work files") : QFileInfo(design).path();
    const bool besideDesign = !design.isEmpty() && !file.isEmpty() && relativeName(zones, file).isEmpty();
    QString name = withoutEnding(design.isEmpty() ? loads.designName : QFileInfo(design).fileName());
    if (name.isEmpty())
        name = modResource::GetResString(Text::Untitled);
    // The design will look beside itself first.
    const auto isTaken = [&](const QString &path) { return bool(findNamedFile(path, designs)); };
    return unusedPath(besideDesign ? designs : zones, name, ".zon", isTaken);
}

void claimZoneFile(const LoadsDocument &loads, const QString &design)
{
    const QString file = zoneFileOf(loads);
    const std::optional<QByteArray> content = contentOf(file);
    const QString owner = ownerOf(file);
    if (!content || !(owner.isEmpty() || isOwner(owner, design)) || loads.knownZoneFile.state() != KnownFile::Same)
        return;
    try {
        if (const QByteArray claimed = withOwner(*content, wayTo(design, file)); claimed != *content)
            writeFile(file, claimed);
    } catch (const RuntimeError &) {
        // Where nothing can be written no other design will replace the zones either.
    }
}

std::optional<QString> ownerAfterSaving(const LoadsDocument &loads, const QString &zoneFile, const QString &newDesign)
{
    if (const QString design = designOf(loads, newDesign); !loads.designName.isEmpty())
        return design.isEmpty() ? noDesign : wayTo(design, zoneFile);
    return QFileInfo::exists(zoneFile) ? ownerIn(contentOf(zoneFile).value_or(QByteArray())) : noDesign;
}
