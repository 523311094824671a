#include "DesignLines.h"

#include <QFileInfo>

void readDesignLines(const QString &path, Version firstVersion, const std::function<void(LineReader &)> &lines)
{
    readDocumentLines(path, LineReader::Numbers::Strict, [&](LineReader &file) {
        if (file.version() < firstVersion || file.version() > versionOf(KORVANE_VERSION))
            throw RuntimeError::worded(RuntimeError::InvalidCall,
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

void readBasis(const QString &line, Basis &basis, Sides<bool> &failed)
{
    const QStringList items = line.split(',');
    if (items.size() < 3)
        return;
    if (items[0] == "0")
        failed = {items[1] == "1", items[2] == "1"};
    else
        basis = {items[0], items[1], items[2]};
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
