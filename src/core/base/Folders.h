#pragma once

#include <QString>
#include <functional>

// All data folders lie beside the program. There is no current folder: every path is absolute, with "/".

QString programFolder(); // without a separator at the end
void setProgramFolder(const QString &folder);

QString documentsFolder(); // the user's
void setDocumentsFolder(const QString &folder);

// A path below the program folder, such as "work files/Site A.kvn". Backslashes count as separators, and where the
// exact name is missing one that differs in letter case or in how accents are stored is taken.
QString programPath(const QString &relative);
QString existingPath(const QString &path); // the same for an absolute path

// Makes a missing folder if it is one of the program's own, or KVN in the documents folder. Any other may be a share that
// isn't there just now, or have a new name. False: there is none.
bool makeFolder(const QString &path);

bool isSameFile(const QString &path, const QString &other); // also of a file that doesn't exist

// A file's name without its ending: "St. Mary School" of "St. Mary School.kvn".
QString withoutEnding(const QString &fileName);

// The path of a new file: "Site A.kvn" in the folder, or "Site A 2.kvn" if that is taken. It's taken while there is such
// a file, unless the caller knows better.
QString unusedPath(const QString &folder, const QString &name, const QString &ending,
                   const std::function<bool(const QString &path)> &isTaken = {});

// The way from one file to another stays right when both are moved or copied together. No file has an empty way.
QString wayTo(const QString &path, const QString &from);
QString fileAt(const QString &way, const QString &from);

// What stands behind the folder in the path, with "\" as in stored files; empty when the path is not inside it.
QString relativeName(const QString &folder, const QString &path);
