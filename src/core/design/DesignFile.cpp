#include "DesignFile.h"

#include <QFileInfo>

bool findZoneFile(DesignDocument &document)
{
    const QString beside = document.directoryName;
    for (const QString &folder : {document.workingZoneDirectory, beside, programFolder() + "/zones", beside + "/zones"}) {
        if (folder.isEmpty() || !QFileInfo(existingPath(folder + '/' + document.workingZoneFile)).isFile())
            continue;
        document.workingZoneDirectory = folder;
        return true;
    }
    return false;
}

void readDesignerFile(ProjectInfo &info)
{
    const QString path = programPath("kvndes.ini");
    if (!QFileInfo::exists(path))
        return;
    const QStringList lines = readLines(path);
    if (versionOf(lines.value(0)) < 7)
        return;
    if (lines.size() < 14)
        throw RuntimeError(RuntimeError::EndOfFile, path);
    info.designerName = lines[3];
    info.designerPhone = lines[10];
    info.designerEmail = lines[12];
}
