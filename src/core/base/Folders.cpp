#include "Folders.h"

#include <QCoreApplication>
#include <QDir>
#include <QFileInfo>
#include <QStandardPaths>
#include <filesystem>

static QString &programFolderInUse()
{
    static QString folder;
    return folder;
}

QString programFolder()
{
    return programFolderInUse().isEmpty() ? QCoreApplication::applicationDirPath() : programFolderInUse();
}

void setProgramFolder(const QString &folder)
{
    programFolderInUse() = QDir::cleanPath(folder);
}

static QString &documentsFolderInUse()
{
    // The variable USERPROFILE can name another home folder than the system's.
    static QString folder = qEnvironmentVariableIsEmpty("USERPROFILE")
                                ? QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation)
                                : pathAsOnDisk(qEnvironmentVariable("USERPROFILE") + "/my documents");
    return folder;
}

QString documentsFolder()
{
    return documentsFolderInUse();
}

void setDocumentsFolder(const QString &folder)
{
    documentsFolderInUse() = folder;
}

// Returns whether two file names differ at most in upper and lower case. Some systems store "ü" as "u" and a separate
// accent, so both names are converted to the same form.
static bool isSameName(const QString &name, const QString &other)
{
    return name.normalized(QString::NormalizationForm_C)
               .compare(other.normalized(QString::NormalizationForm_C), Qt::CaseInsensitive)
           == 0;
}

QString pathAsOnDisk(const QString &stored)
{
    const QString path = QDir::cleanPath(QString(stored).replace('\\', '/'));
    if (QFileInfo::exists(path))
        return path;
    // The part of the path that exists, in the spelling of the disk. A relative path begins in the current folder.
    QString found = path.startsWith('/') ? "/" : "";
    const QStringList parts = path.split('/', Qt::SkipEmptyParts);
    for (int i = 0; i < parts.size(); ++i) {
        QString name = parts[i];
        if (!QFileInfo::exists(found + name)) {
            const QStringList entries = QDir(found.isEmpty() ? "." : found).entryList(QDir::AllEntries | QDir::Hidden);
            const auto same = std::find_if(entries.begin(), entries.end(),
                                           [&](const QString &entry) { return isSameName(entry, name); });
            if (same == entries.end())
                // There is no file or folder with this name, so the rest of the path is returned as it was given.
                return found + parts.mid(i).join('/');
            name = *same;
        }
        found += i + 1 < parts.size() ? name + '/' : name;
    }
    return found;
}

QString programPath(const QString &relative)
{
    return pathAsOnDisk(programFolder() + '/' + relative);
}

// Returns whether a missing folder may be created: one of the program's data folders, or a folder in "KVN" in the
// documents folder. The folder that contains them must exist.
static bool isCreatableDataFolder(const QString &path)
{
    static const QStringList dataFolders{"APS Files", "CAD Files", "finance", "finance/Finance Data", "Graph Images",
                                         "Grid Files", "Hourly Data", "IDF Files", "Loads Files",
                                         "Loads Files/Hourly Data Files", "Logos", "Monthly Data", "Piping", "pumps",
                                         "Thermal Conductivity", "Thermal Conductivity/Thermal Conductivity Data Files",
                                         "Thermal Conductivity/Thermal Conductivity Graph Images",
                                         "Thermal Conductivity/Thermal Conductivity Report Data Files", "work files",
                                         "zones"};
    const QString folder = QDir::cleanPath(path), program = programFolder() + '/';
    const QString forUser = QDir::cleanPath(documentsFolder()) + "/KVN";
    if (folder == forUser || folder.startsWith(forUser + '/'))
        return QFileInfo::exists(documentsFolder());
    return folder.startsWith(program) && dataFolders.contains(folder.mid(program.size()), Qt::CaseInsensitive)
        && QFileInfo::exists(programFolder());
}

bool existsOrCreated(const QString &path)
{
    return QFileInfo::exists(path) || (isCreatableDataFolder(path) && QDir().mkpath(path));
}

bool isSameFile(const QString &path, const QString &other)
{
    const QFileInfo first(path), second(other);
    if (!first.exists() || !second.exists())
        return QDir::cleanPath(path) == QDir::cleanPath(other);
    if (first == second)
        return true;
    // On USB sticks and Windows servers, "House.kvn" and "house.kvn" are the same file, but Qt takes them for two.
    const QString realPath = first.canonicalFilePath(), realOther = second.canonicalFilePath();
    std::error_code ignored;
    return realPath.compare(realOther, Qt::CaseInsensitive) == 0
        && std::filesystem::equivalent(first.filesystemFilePath(), second.filesystemFilePath(), ignored);
}

QString withoutEnding(const QString &fileName)
{
    const qsizetype dot = fileName.lastIndexOf('.');
    // Text with a blank is no ending: in "St. Mary School", the name goes on after the dot.
    const bool ends = dot >= 0 && !fileName.mid(dot).contains(' ');
    return ends ? fileName.first(dot) : fileName;
}

QString unusedPath(const QString &folder, const QString &name, const QString &ending,
                   const std::function<bool(const QString &path)> &isTaken)
{
    QString path = folder + '/' + name + ending;
    for (int number = 2; isTaken ? isTaken(path) : QFileInfo::exists(path); ++number)
        path = folder + '/' + name + ' ' + QString::number(number) + ending;
    return path;
}

// Returns the folder of a file. Symbolic links are resolved, because a relative path that begins with ".." would lead
// from a link to the wrong folder.
static QDir folderOf(const QString &path)
{
    const QFileInfo folder(QFileInfo(path).path());
    return QDir(folder.exists() ? folder.canonicalFilePath() : folder.filePath());
}

QString relativePathTo(const QString &path, const QString &from)
{
    return path.isEmpty() ? QString()
                          : folderOf(from).relativeFilePath(folderOf(path).filePath(QFileInfo(path).fileName()));
}

QString fileAtRelativePath(const QString &relPath, const QString &from)
{
    return relPath.isEmpty() ? QString() : pathAsOnDisk(QDir::cleanPath(folderOf(from).absoluteFilePath(relPath)));
}

QString windowsPathInFolderOrEmpty(const QString &folder, const QString &path)
{
    const QString outer = QFileInfo(folder).canonicalFilePath(); // empty if the folder doesn't exist
    const QFileInfo file(path);
    const QString full = QFileInfo(file.path()).canonicalFilePath() + '/' + file.fileName();
    if (outer.isEmpty() || !full.startsWith(outer + '/'))
        return {};
    return full.mid(outer.size() + 1).replace('/', '\\');
}
