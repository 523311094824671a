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
