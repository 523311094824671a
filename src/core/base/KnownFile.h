#pragma once

#include <QString>

// Remembers the content that a document's file had when the document last read or wrote it. So the document notices
// when another program changes the file. Contents are compared instead of times, because copying a file can change its
// time.
class KnownFile
{
public:
    enum State { Same, Changed, Gone };
    using ComparedPart = QByteArray(const QByteArray &content); // returns the part of the content to compare

    KnownFile() = default; // for a document without a file; the state is always Same
    // Create this before reading the file or after writing it, so that no later change is missed.
    explicit KnownFile(const QString &path, ComparedPart *compared = nullptr);

    const QString &path() const { return m_path; }
    State state() const;

private:
    QByteArray sum() const;

    QString m_path;
    ComparedPart *m_compared = nullptr;
    QByteArray m_sum;
};
