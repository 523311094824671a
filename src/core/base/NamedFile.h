#pragma once

#include <QStringList>
#include <functional>

// A file that another one names, such as the zones of a design, as it was found.
struct NamedFile {
    QString path;  // empty: there is none
    QString other; // where the name leads to, if another file with other contents lies there

    explicit operator bool() const { return !path.isEmpty(); }
    QString notice() const; // says which of the two was taken; empty when there is no other
};

// A project belongs together: a copy has its own files. So a file is sought beside the one that names it; then, if that
// one lies in a copy of the program's folder, at the usual places there; then where the name leads to, and elsewhere.
// A name without a folder leads nowhere by itself. Only files that fit are taken.
NamedFile findNamedFile(const QString &name, const QString &folder, const QStringList &elsewhere = {},
                        const std::function<bool(const QString &path)> &fits = {});

// What a file keeps of another one's place: its name below the folder for all such files, else its full path.
QString storedName(const QString &folder, const QString &path);
QString fullName(const QString &folder, const QString &stored);
