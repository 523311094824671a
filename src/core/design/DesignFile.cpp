#include "DesignLines.h"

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

bool findZoneFile(DesignDocument &document)
{
    if (document.workingZoneFile.isEmpty())
        return false;
    const QString beside = document.directoryName;
    for (const QString &folder :
         {document.workingZoneDirectory, beside, programFolder() + "/zones", beside + "/zones"}) {
        if (folder.isEmpty() || !QFileInfo(existingPath(folder + '/' + document.workingZoneFile)).isFile())
            continue;
        document.workingZoneDirectory = folder;
        return true;
    }
    return false;
}
