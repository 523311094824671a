#pragma once

#include "RuntimeError.h"
#include "Version.h"

#include <QDateTime>
#include <QStringList>
#include <functional>
#include <optional>
#include <vector>

// Documents are text files with one value a line and CR LF at each end. One function lists the lines of a document;
// a writer and a reader both run it, so that they can't drift apart:
//
//     template <class File> void body(File &file, SiteDocument &site)
//     {
//         file.line(site.name);
//         file.line(site.inletTemp[0], site.inletTemp[1]);                    // 90,40
//         file.since({7, 1}, [&] { file.line(site.percentByWeight); });       // only in files from version 7.1 on
//     }

// The content of a regular file, of the size that it tells. None if it can't be opened or gives less, and none for a
// folder, a device or a pipe: other people's files can name one without an end.
std::optional<QByteArray> contentOf(const QString &path);

// The lines of a whole file, whatever its line ends and encoding. Error 53 when it is missing.
QStringList readLines(const QString &path);
QString readText(const QString &path);              // the same in two steps, for a file of very many lines
std::vector<QStringView> linesOf(QStringView text); // they point into the text
QStringList copiedLines(QStringView text);
QString decodeText(const QByteArray &bytes); // UTF-8 or Windows-1252
QByteArray encodeText(const QString &text);  // Windows-1252, or UTF-8 when it takes more
QByteArray encodeUtf8(const QByteArray &text); // the same for text that is UTF-8 already

// Replaces each file by its new content, or changes none of them. The content is on the disk when this returns. Of
// missing folders only the program's own are made. False: asked before each piece, 'proceed' stopped it.
struct FileContent {
    QString path;
    QByteArray bytes;
    std::function<QByteArray()> rest = {}; // of a long file: makes what follows piece by piece, up to an empty one
};
bool writeFiles(const std::vector<FileContent> &files, const std::function<bool()> &proceed = {});
void writeFile(const QString &path, const QByteArray &bytes);
QByteArray encodeLines(const QStringList &lines);

class LineWriter
{
public:
    static constexpr bool reading = false;

    template <class... Value> void line(const Value &...values)
    {
        QStringList items;
        (items.append(text(values)), ...);
        m_lines.append(items.join(','));
    }
    void fixed(const QString &words) { m_lines.append(words); } // a reader passes over it
    void comments(const QString &text);                         // their count, then the lines
    template <class Items> int count(const Items &items)        // the number of entries that follow somewhere
    {
        line(int(items.size()));
        return int(items.size());
    }
    template <class Items, class Lines> void entries(int, const Items &items, Lines lines)
    {
        for (const auto &item : items)
            lines(item);
    }
    template <class Lines> void since(Version, Lines lines) { lines(); }
    template <class Lines, class Else> void since(Version, Lines lines, Else) { lines(); }
    static constexpr bool atEnd() { return false; } // a reader may end where an older file does

    const QStringList &lines() const { return m_lines; }
    QByteArray bytes() const { return encodeLines(m_lines); }
    void save(const QString &path) const { writeFile(path, bytes()); }

private:
    static QString text(const QString &value); // a line break becomes a blank
    static QString text(double value);
    static QString text(int value) { return QString::number(value); }
    static QString text(bool value) { return value ? "1" : "0"; }
    static QString text(QDate value) { return value.toString("'#'yyyy-MM-dd'#'"); }

    QStringList m_lines;
};

class LineReader
{
public:
    static constexpr bool reading = true;

    enum class Numbers {
        Leading,  // a line without a number reads as 0
        Required, // a line without a number counts as the file's early end
        Worded,   // words may follow the number, and an empty line reads as 0; any other is error 13
        Strict    // a line that isn't wholly its number is error 13
    };

    explicit LineReader(QStringList lines, Numbers = Numbers::Leading);

    template <class... Value> void line(Value &...values)
    {
        if constexpr (sizeof...(Value) == 1) {
            (read(next(), values), ...);
        } else {
            const QStringList items = split(next(), sizeof...(Value));
            qsizetype item = 0;
            (read(items.value(item++), values), ...);
        }
    }
    void fixed(const QString &) { next(); }
    void comments(QString &text);
    template <class Items> int count(const Items &) { return count(); }
    template <class Items, class Lines> void entries(int count, Items &items, Lines lines) // keeps those read in full
    {
        for (int i = 0; i < count; ++i) {
            typename Items::value_type item{};
            lines(item);
            items.push_back(std::move(item));
        }
    }
    template <class Lines> void since(Version version, Lines lines) { since(version, lines, [] {}); }
    template <class Lines, class Else> void since(Version version, Lines lines, Else older)
    {
        if (m_version >= version)
            lines();
        else
            older();
    }

    Version version() const { return m_version; } // named by the first line
    bool atEnd() const { return m_next >= m_lines.size(); }
    qsizetype position() const { return m_next; }
    const QString &next(); // error 62 behind the last line

private:
    int count(); // a line without a number counts as the file's early end
    QStringList split(const QString &line, qsizetype values) const;
    double number(const QString &text) const;
    void read(const QString &text, QString &value) const { value = text; }
    void read(const QString &text, double &value) const { value = number(text); }
    void read(const QString &text, int &value) const;
    void read(const QString &text, bool &value) const { value = number(text) != 0; }
    void read(const QString &text, QDate &value) const;

    QStringList m_lines;
    qsizetype m_next = 0;
    Numbers m_numbers;
    Version m_version;
};
