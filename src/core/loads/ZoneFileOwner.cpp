#include "ZoneFileOwner.h"

#include "ZoneFile.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/NamedFile.h"
#include "core/base/Texts.h"

#include <QFileInfo>

static const QString noDesign = "No Design";

QString zoneFileOf(const LoadsHost &loads)
{
    return loads.workingFileCheck ? loads.workingZoneDirectory + '/' + loads.workingZoneFile : QString();
}

QString ownerOf(const QString &zoneFile)
{
    const QString design = withoutEnding(QFileInfo(zoneFile).fileName()) + ".kvn";
    QStringList ways{design, "../work files/" + design, programPath("work files") + '/' + design}; // earlier versions
    if (const std::optional<QString> way = ownerIn(contentOf(zoneFile).value_or(QByteArray())))
        ways = {*way};
    for (const QString &way : ways) {
        if (const QString owner = fileAt(way, zoneFile); QFileInfo(owner).isFile())
            return owner;
    }
    return {};
}

bool followsAnotherDesign(const LoadsDocument &loads)
{
    const QString owner = loads.designLinkID != 0 && loads.workingFileCheck ? ownerOf(zoneFileOf(loads)) : QString();
    return !owner.isEmpty() && !isSameFile(owner, loads.designFile);
}

// A file without an owner may still have got the zones of another design, which has no file yet.
static bool mayReplaceFile(const LoadsDocument &loads)
{
    if (!loads.workingFileCheck || followsAnotherDesign(loads))
        return false;
    return loads.designLinkID == 0 || !ownerOf(zoneFileOf(loads)).isEmpty() ||
        loads.knownZoneFile.state() != KnownFile::Changed;
}

QString proposedZoneFile(const LoadsDocument &loads)
{
    const QString file = zoneFileOf(loads), design = loads.designFile, zones = programPath("zones");
    if (mayReplaceFile(loads))
        return file;
    const QString designs = design.isEmpty() ? programPath("work files") : QFileInfo(design).path();
    const bool besideDesign = !design.isEmpty() && !file.isEmpty() && relativeName(zones, file).isEmpty();
    QString name = withoutEnding(design.isEmpty() ? loads.FileName : QFileInfo(design).fileName());
    if (name.isEmpty())
        name = modResource::GetResString(Text::Untitled);
    // The design will look beside itself first.
    const auto isTaken = [&](const QString &path) { return bool(findNamedFile(path, designs)); };
    return unusedPath(besideDesign ? designs : zones, name, ".zon", isTaken);
}

void claimZoneFile(const LoadsHost &loads, const QString &design)
{
    const QString file = zoneFileOf(loads);
    const std::optional<QByteArray> content = contentOf(file);
    if (!content || !ownerOf(file).isEmpty() || loads.knownZoneFile.state() != KnownFile::Same)
        return;
    try {
        writeFile(file, withOwner(*content, wayTo(design, file)));
    } catch (const RuntimeError &) {
        // Where nothing can be written no other design will replace the zones either.
    }
}

std::optional<QString> ownerAfterSaving(const LoadsDocument &loads, const QString &zoneFile)
{
    if (loads.designLinkID != 0)
        return loads.designFile.isEmpty() ? noDesign : wayTo(loads.designFile, zoneFile);
    return QFileInfo::exists(zoneFile) ? ownerIn(contentOf(zoneFile).value_or(QByteArray())) : noDesign;
}
