/*
 * Resolves links, then reads the version from the real file's name.
 */
#include "FileVersion.h"

#include <QFileInfo>
#include <QRegularExpression>

QVersionNumber fileVersion(const QString &path)
{
    static const QRegularExpression ending(R"(\.so\.([\d.]+)$)");
    // A missing file has an empty canonical path, giving null.
    return QVersionNumber::fromString(ending.match(QFileInfo(path).canonicalFilePath()).captured(1));
}
