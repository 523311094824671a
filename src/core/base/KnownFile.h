#pragma once

#include <QString>

// Remembers the content that a document's file had when the document last read or wrote the file. This shows later
// whether another program has changed the file. Contents are compared instead of times, because copying a file can
// change its time.
class KnownFile
{
public:
    enum State { Same, Changed, Gone };

    // A function that returns the part of the file's content that is compared.
    using ComparedPart = QByteArray(const QByteArray &content);

    // For a document without a file: state() always returns Same.
    KnownFile() = default;

    // Create this object before reading the file, or after writing it. Otherwise a change by another program could be
    // missed.
    explicit KnownFile(const QString &path, ComparedPart *compared = nullptr);

    const QString &path() const { return m_path; }
    State state() const;

private:
    QByteArray checksum() const;

    QString m_path;
    ComparedPart *m_compared = nullptr;
    QByteArray m_checksum;
};
