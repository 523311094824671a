#pragma once

#include <QString>

// A document's file as the document read or wrote it last, to notice what other programs did with it since. Contents
// count and not times, which copies and shared folders change.
class KnownFile
{
public:
    enum State { Same, Changed, Gone };
    using Counting = QByteArray(const QByteArray &content); // the part of it that counts

    KnownFile() = default; // the document has none, which stays the same
    // Taken before the file is read, and after it was written.
    explicit KnownFile(const QString &path, Counting *counting = nullptr);

    const QString &path() const { return m_path; }
    State state() const;

private:
    QByteArray sum() const;

    QString m_path;
    Counting *m_counting = nullptr;
    QByteArray m_sum;
};
