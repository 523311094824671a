#pragma once

#include "RuntimeError.h"
#include "Version.h"

#include <QDateTime>
#include <QStringList>
#include <functional>
#include <optional>
#include <vector>

// Documents are saved as text files with one value in each line. One function lists the lines of a document's file.
// LineWriter and LineReader both run this function, so that writing and reading always agree:
//
//     template <class File> void body(File &file, SiteDocument &site)
//     {
//         file.line(site.name);
//         file.line(site.inletTemp[0], site.inletTemp[1]);                    // 90,40
//         file.since({7, 1}, [&] { file.line(site.percentByWeight); });       // only in files from version 7.1 on
//     }

// Returns the content of a regular file. Returns nothing if the file can't be opened or can't be read to its end.
// Refuses folders, devices and pipes: a project from somebody else may name a device that never ends.
std::optional<QByteArray> contentOf(const QString &path);

// Returns the lines of a text file with any line ends and encoding. Throws FileNotFound if the file is missing.
QStringList readLines(const QString &path);
// For a file with very many lines, readText and linesOf together do the same without copying each line.
QString readText(const QString &path);
std::vector<QStringView> linesOf(QStringView text); // the lines are valid only as long as the text
QStringList copyLines(QStringView text);
QString decodeText(const QByteArray &bytes); // recognises UTF-8 and Windows-1252
QByteArray encodeText(const QString &text);  // to Windows-1252, or to UTF-8 if characters are missing there
QByteArray encodeFromUtf8(const QByteArray &text); // does the same with a text that is given as UTF-8

struct FileContent {
    QString path;
    QByteArray bytes;
    // For a long file: returns the content after `bytes` in pieces, and an empty piece at the end.
    std::function<QByteArray()> rest = {};
};
// Replaces the contents of all these files, or changes none of them and throws. When this returns, the new contents are
// on the disk. Missing folders are created only if ensureFolder does so.
//
// Calls `proceed` before each further piece of a long file. If `proceed` returns false, no file is changed and the
// result is false. One error can appear after the files were replaced: a folder that can't be written to the disk.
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
    void fixed(const QString &words) { m_lines.append(words); } // a line that readers skip
    void comments(const QString &text);                         // writes the number of lines, then the lines
    template <class Items> int count(const Items &items)        // writes the number of items; they follow later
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
    static constexpr bool atEnd() { return false; } // only a reader can reach the end of a file

    const QStringList &lines() const { return m_lines; }
    QByteArray bytes() const { return encodeLines(m_lines); }
    void save(const QString &path) const { writeFile(path, bytes()); }

private:
    static QString text(const QString &value); // replaces line breaks by blanks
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

    // How strictly lines with numbers are read.
    enum class Numbers {
        Leading,  // anything may follow the number; a line without a number is read as 0
        Required, // anything may follow the number; a line without a number throws EndOfFile
        Worded,   // only words may follow the number, else throws TypeMismatch; an empty line is read as 0
        Strict    // nothing may follow the number, else throws TypeMismatch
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
    // Reads entries and adds each one after its last line. If the file ends early, the complete entries are kept.
    template <class Items, class Lines> void entries(int count, Items &items, Lines lines)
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

    Version version() const { return m_version; } // from the first line of the file
    bool atEnd() const { return m_next >= m_lines.size(); }
    qsizetype position() const { return m_next; }
    const QString &next(); // throws EndOfFile after the last line

private:
    int count(); // reads the number of entries that follow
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
