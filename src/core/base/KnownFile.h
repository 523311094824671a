#pragma once

#include <QString>

// A document's file as the document read or wrote it last, to notice what other programs did with it since. Contents
// count and not times, which copies and shared folders change.
class KnownFile
{
public:
    enum State { Same, Changed, Gone };

    KnownFile() = default;                   // the document has none, which stays the same
    explicit KnownFile(const QString &path); // taken before the file is read, and after it was written

    const QString &path() const { return m_path; }
    State state() const;

private:
    QString m_path;
    QByteArray m_sum;
};
