#pragma once

#include "LineFile.h"

#include <QCryptographicHash>
#include <concepts>
#include <type_traits>

// Goes through the lines of a document as LineWriter does and sums up its numbers and choices, so that two states of it
// can be compared. Texts don't count. Numbers count with the precision of a float, for files round them.
class LineDigest : LineWriter
{
public:
    using LineWriter::reading;

    template <class... Value> void line(const Value &...values) { (add(values), ...); }
    void fixed(const QString &words) { m_bytes.append(words.toUtf8()).append('\n'); }
    template <class Items> int count(const Items &items)
    {
        line(int(items.size()));
        return int(items.size());
    }
    using LineWriter::entries, LineWriter::since, LineWriter::atEnd;

    QString sum() const { return QCryptographicHash::hash(m_bytes, QCryptographicHash::Sha1).toHex(); }

private:
    void add(const QString &) {}
    template <class Number>
    requires std::is_arithmetic_v<Number>
    void add(Number value)
    {
        const float rounded = float(value) + 0.0f; // -0 is 0
        m_bytes.append(reinterpret_cast<const char *>(&rounded), sizeof rounded);
    }

    QByteArray m_bytes;
};

// Lines that a digest passes over: results, and what changes none.
template <class File, class Lines> void besideInputs(File &, Lines lines)
{
    if constexpr (!std::same_as<File, LineDigest>)
        lines();
}
