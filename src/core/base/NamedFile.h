#pragma once

#include <QStringList>
#include <functional>

// The result of a search for a file whose path is saved in another file, such as the zone file of a design.
struct NamedFile {
    QString path;  // the file to use; empty if none was found
    QString other; // the file at the saved path, if it isn't the one to use and has other contents

    explicit operator bool() const { return !path.isEmpty(); }
    QString notice() const; // tells the user which of the two files is used; empty if there is only one
};

// Finds a file whose name or path is saved in a file of `folder`. Files near `folder` come first, so that a copied
// project uses its own files and not those of the original. The search goes through these places: 1. `folder` itself,
// 2. if `folder` lies in a copy of the program folder, the places in this copy that correspond to 3 and 4, 3. the saved
// path, if it is absolute, 4. the paths in `elsewhere`. With `fits`, the search skips files for which this function
// returns false.
NamedFile findNamedFile(const QString &name, const QString &folder, const QStringList &elsewhere = {},
                        const std::function<bool(const QString &path)> &fits = {});

// Returns the text by which one file refers to another: the path within `folder`, where such files usually lie, or the
// full path of a file outside of it. fullPath returns the full path for such a text.
QString storedPath(const QString &folder, const QString &path);
QString fullPath(const QString &folder, const QString &stored);
