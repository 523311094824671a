#pragma once

#include "LineFile.h"

#include <QCryptographicHash>
#include <concepts>
#include <type_traits>

// Calculates a checksum of a document's numbers and choices, to tell whether two states of the document are equal. It
// takes the place of LineWriter in the function that lists the lines of the document's file. Texts that the user can
// edit are ignored. Numbers are rounded to the precision of a float, because files round them, too.
class LineDigest : LineWriter
{
public:
    using LineWriter::reading;

    template <class... Value> void line(const Value &...values) { (add(values), ...); }
    void addWords(const QString &words) { m_bytes.append(words.toUtf8()).append('\n'); }
    void writeOrSkipLine(const QString &words) { addWords(words); }
    template <class Items> int count(const Items &items)
    {
        line(int(items.size()));
        return int(items.size());
    }
    using LineWriter::entries, LineWriter::since, LineWriter::hasMoreLines;

    QString sum() const { return QCryptographicHash::hash(m_bytes, QCryptographicHash::Sha1).toHex(); }

private:
    void add(const QString &) {}
    template <class Number>
    requires std::is_arithmetic_v<Number>
    void add(Number value)
    {
        const float rounded = float(value) + 0.0f; // turns -0 into 0
        m_bytes.append(reinterpret_cast<const char *>(&rounded), sizeof rounded);
    }

    QByteArray m_bytes;
};

// A function that lists a file's lines also serves to tell whether the inputs have changed since the results were
// calculated. Use this around lines that don't count then: results, and inputs that no result depends on.
template <ReaderOrWriter File, class Lines> void skipWhenComparingInputs(File &, Lines lines)
{
    if constexpr (!std::same_as<File, LineDigest>)
        lines();
}
