#pragma once

#include <QString>
#include <functional>

// The program's data folders lie in the program folder. Unless a comment says otherwise, paths are absolute and use
// "/".

QString programFolder(); // without "/" at the end
void setProgramFolder(const QString &folder);

QString documentsFolder();
void setDocumentsFolder(const QString &folder);

// Returns the full path of a file in the program folder, for a relative path such as "work files/Site A.kvn". Like
// pathAsOnDisk, ignores differences in upper and lower case.
QString programPath(const QString &relative);

// Returns the path with which a file or folder can be opened. The given path may differ from it in upper and lower case
// and in the way accents are stored, and it may have "\" in place of "/". If there is no such file, returns the path
// where it would be.
QString pathAsOnDisk(const QString &path);

// Returns whether the folder exists, and creates it if it is one of the program's own data folders or lies in "KVN" in
// the documents folder. No other folder is created: it may have been renamed, or its network drive isn't connected.
bool existsOrCreated(const QString &path);

// Returns whether both paths lead to the same file, for example through a link. If a file is missing, compares the
// paths.
bool isSameFile(const QString &path, const QString &other);

// Removes the ending of a file's name: "St. Mary School.kvn" becomes "St. Mary School".
QString withoutEnding(const QString &fileName);

// Returns the path of a new file: "Site A.kvn" in the folder, or "Site A 2.kvn" if that path is taken. Without
// `isTaken`, a path is taken if its file exists.
QString unusedPath(const QString &folder, const QString &name, const QString &ending,
                   const std::function<bool(const QString &path)> &isTaken = {});

// Returns the relative path that leads from the file `from` to the file `path`. It stays valid when both files are
// moved or copied together. Returns an empty text if `path` is empty.
QString relativePathTo(const QString &path, const QString &from);

// Returns the full path of the file to which `relPath` leads from the file `from`. Reverses relativePathTo.
QString fileAtRelativePath(const QString &relPath, const QString &from);

// Returns the path relative to the folder, with "\" between folders as in saved files. Returns an empty text if the
// file doesn't lie in the folder.
QString windowsPathInFolderOrEmpty(const QString &folder, const QString &path);
