/*
 * Detects changes to a file by comparing a checksum from construction with a new one at each
 * state() call.
 */
#include "KnownFile.h"

#include "LineFile.h"

#include <QCryptographicHash>
#include <QFileInfo>

// checksum() uses m_path and m_compared, so m_checksum must stay declared after them.
KnownFile::KnownFile(const QString &path, ComparedPart *compared)
    : m_path(path), m_compared(compared), m_checksum(checksum())
{
}

QByteArray KnownFile::checksum() const
{
    const QByteArray content = contentOf(m_path).value_or(QByteArray());
    return QCryptographicHash::hash(m_compared ? m_compared(content) : content, QCryptographicHash::Sha1);
}

KnownFile::State KnownFile::state() const
{
    if (m_path.isEmpty())
        return Same;
    if (!QFileInfo::exists(m_path))
        return Gone;
    return checksum() == m_checksum ? Same : Changed;
}
