#pragma once

#include <QStringList>
#include <functional>

// The result of findNamedFile: a file that another file refers to, as a design refers to its zone file.
struct NamedFile {
    QString path; // the file to use, or empty if no file was found

    // If another file with other contents lies at the given path: that path. Otherwise empty.
    QString other;

    explicit operator bool() const { return !path.isEmpty(); }

    // Returns a message that says which of the two files is used, or an empty text if there is only one.
    QString notice() const;
};

// Finds a file to which a project refers by its name or path. A copied project must find its own files and not those of
// the original, so the project's folder, `folderToTryFirst`, and places near it come first:
// 1. The project's folder itself.
// 2. If the project lies in a copy of the program folder: the places in this copy that correspond to 3 and 4. In a copy
//    at /backup, the file C:/Program/zones/Office.zon is sought as /backup/zones/Office.zon.
// 3. The given path, if it is absolute.
// 4. The paths in `elsewhere`.
// If `fits` is given, files for which it returns false are skipped. If another file with other contents lies at the
// given path, the result names both.
NamedFile findNamedFile(const QString &nameOrPath, const QString &folderToTryFirst, const QStringList &elsewhere = {},
                        const std::function<bool(const QString &path)> &fits = {});

// Returns the text by which a file refers to another one: the path within `folder` if the other file lies there,
// otherwise the full path. fullPath converts this text back to the full path.
QString storedPath(const QString &folder, const QString &path);
QString fullPath(const QString &folder, const QString &stored);
