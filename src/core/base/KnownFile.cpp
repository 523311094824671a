#include "KnownFile.h"

#include "LineFile.h"

#include <QCryptographicHash>
#include <QFileInfo>

static QByteArray sumOf(const QString &path)
{
    return QCryptographicHash::hash(contentOf(path).value_or(QByteArray()), QCryptographicHash::Sha1);
}

KnownFile::KnownFile(const QString &path) : m_path(path), m_sum(sumOf(path)) {}

KnownFile::State KnownFile::state() const
{
    if (m_path.isEmpty())
        return Same;
    if (!QFileInfo::exists(m_path))
        return Gone;
    return sumOf(m_path) == m_sum ? Same : Changed;
}
