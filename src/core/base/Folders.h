#pragma once

#include <QString>
#include <functional>

// The program's data folders lie in the program folder. All paths are absolute and use "/"; the current folder is never
// used.

QString programFolder(); // without "/" at the end
void setProgramFolder(const QString &folder);

QString documentsFolder(); // the folder for the user's documents
void setDocumentsFolder(const QString &folder);

// Returns the absolute path of a file in the program folder, such as "work files/Site A.kvn". Backslashes are accepted,
// too. If there is no file with exactly this name, a file is found whose name differs only in upper and lower case or
// in how accents are stored.
QString programPath(const QString &relative);
QString existingPath(const QString &path); // finds a file even if upper and lower case differ

// Makes sure that a folder exists, and returns whether it does. Only the program's own data folders and "KVN" in the
// documents folder are created. Any other missing folder may have been renamed, or its network drive isn't connected.
bool ensureFolder(const QString &path);

bool isSameFile(const QString &path, const QString &other); // files that don't exist are compared by path

// Removes the ending of a file's name: "St. Mary School.kvn" becomes "St. Mary School".
QString withoutEnding(const QString &fileName);

// Returns a path for a new file in the folder: "Site A.kvn", or "Site A 2.kvn" if the first path is taken. A path is
// taken if the file exists. A caller can pass another condition in isTaken.
QString unusedPath(const QString &folder, const QString &name, const QString &ending,
                   const std::function<bool(const QString &path)> &isTaken = {});

// Returns the relative path from the file `from` to another file. This path still leads there after both files were
// moved or copied together. Returns an empty text if `path` is empty.
QString relativePathTo(const QString &path, const QString &from);
// Returns the full path of the file to which a relative path leads from the file `from`.
QString fileAtRelativePath(const QString &relPath, const QString &from);

// Returns the part of the path after the folder, with "\" between folders as in saved files. Returns an empty text if
// the path doesn't lie in the folder.
QString pathInFolder(const QString &folder, const QString &path);
