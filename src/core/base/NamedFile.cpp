#include "NamedFile.h"

#include "Folders.h"
#include "LineFile.h"
#include "Texts.h"

#include <QDir>

QString NamedFile::notice() const
{
    return other.isEmpty() ? QString() : modResource::GetResString(Text::OneOfTwoFilesTaken).arg(path, other);
}

static QString withSlashes(QString path)
{
    return path.replace('\\', '/');
}

// Returns whether the path is absolute on Linux or on Windows.
static bool hasRoot(const QString &path)
{
    return path.startsWith('/') || path.mid(1, 2) == ":/";
}

// Returns the program folder, or the copy of a program folder, in which this folder lies. A copy is recognised by its
// list of heat pumps. Returns an empty text if the folder lies in neither.
static QString programFolderContaining(const QString &folder)
{
    for (QString path = QDir::cleanPath(folder); hasRoot(path); path = path.section('/', 0, -2)) {
        if (path == programFolder() || QFileInfo(path + "/pumps/PumpList.kvn").isFile())
            return path;
    }
    return {};
}

// Returns where `path`, a file in the original program folder, lies in a copy of this folder. If the original folder no
// longer exists, it is unknown which part of `path` was the program folder. Then the result has one path for each
// possible part.
static QStringList pathsInCopiedProgramFolder(const QString &copy, const QString &path)
{
    const QString folder = path.section('/', 0, -2), original = programFolderContaining(folder);
    if (!original.isEmpty())
        return {copy + path.mid(original.size())};
    QStringList places;
    if (!QFileInfo::exists(folder)) {
        // With a single part, the file would lie directly in the program folder. No data files lie there.
        for (int parts = int(path.count('/')); parts > 1; --parts)
            places.append(copy + '/' + path.section('/', -parts));
    }
    return places;
}

// Returns the path of a file as the disk spells it, or an empty text if there is no such file. A Windows path such as
// C:/... leads to no file on Linux.
static QString existingFile(const QString &path)
{
    const QString onDisk = QDir::isAbsolutePath(path) ? pathAsOnDisk(path) : QString();
    return QFileInfo(onDisk).isFile() ? onDisk : QString();
}

NamedFile findNamedFile(const QString &nameOrPath, const QString &folderToTryFirst, const QStringList &elsewhere,
                        const std::function<bool(const QString &path)> &fits)
{
    const QString named = QDir::cleanPath(withSlashes(nameOrPath));
    QStringList originalPlaces = elsewhere;
    if (hasRoot(named)) // also true for Windows paths, because their folders show where to search in a copy
        originalPlaces.prepend(named);
    QStringList places{folderToTryFirst + '/' + named.section('/', -1)};
    if (const QString copy = programFolderContaining(folderToTryFirst); !copy.isEmpty()) {
        for (const QString &original : originalPlaces)
            places.append(pathsInCopiedProgramFolder(copy, original));
    }
    for (const QString &place : places + originalPlaces) {
        const QString found = existingFile(place);
        if (found.isEmpty() || (fits && !fits(found)))
            continue;
        // The user is told if the given path has another file with other contents.
        const QString atNamedPath = existingFile(named);
        const bool isAnother = !atNamedPath.isEmpty() && !isSameFile(atNamedPath, found)
            && contentOf(atNamedPath) != contentOf(found);
        return {.path = found, .other = isAnother ? atNamedPath : QString()};
    }
    return {};
}

QString storedPath(const QString &folder, const QString &path)
{
    const QString inside = windowsPathInFolderOrEmpty(folder, path);
    return inside.isEmpty() ? path : inside;
}

QString fullPath(const QString &folder, const QString &stored)
{
    const QString path = withSlashes(stored);
    return hasRoot(path) ? path : pathAsOnDisk(folder + '/' + path);
}
