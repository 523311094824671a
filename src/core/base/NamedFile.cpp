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
static QStringList pathsToTryInCopy(const QString &copy, const QString &path)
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

NamedFile findNamedFile(const QString &name, const QString &folder, const QStringList &elsewhere,
                        const std::function<bool(const QString &path)> &fits)
{
    const QString named = QDir::cleanPath(withSlashes(name));
    const QStringList farPlaces = (hasRoot(named) ? QStringList(named) : QStringList()) + elsewhere;
    QStringList places{folder + '/' + named.section('/', -1)};
    if (const QString program = programFolderContaining(folder); !program.isEmpty()) {
        for (const QString &place : farPlaces)
            places.append(pathsToTryInCopy(program, place));
    }
    // A Windows path such as C:/... isn't absolute here, so it leads to no file.
    const auto pathIfAbsolute = [](const QString &path) {
        return QDir::isAbsolutePath(path) ? pathAsOnDisk(path) : QString();
    };
    for (const QString &place : places + farPlaces) {
        const QString found = pathIfAbsolute(place);
        if (!QFileInfo(found).isFile() || (fits && !fits(found)))
            continue;
        // The user is told if the given path has another file with other contents.
        const QString atNamedPath = pathIfAbsolute(named);
        const bool isAnother = QFileInfo(atNamedPath).isFile() && !isSameFile(atNamedPath, found)
            && contentOf(atNamedPath) != contentOf(found);
        return {.path = found, .other = isAnother ? atNamedPath : QString()};
    }
    return {};
}

QString storedPath(const QString &folder, const QString &path)
{
    const QString inside = pathInFolder(folder, path);
    return inside.isEmpty() ? path : inside;
}

QString fullPath(const QString &folder, const QString &stored)
{
    const QString path = withSlashes(stored);
    return hasRoot(path) ? path : pathAsOnDisk(folder + '/' + path);
}
