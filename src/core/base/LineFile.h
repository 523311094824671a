#pragma once

#include "RuntimeError.h"
#include "Version.h"

#include <QDateTime>
#include <QStringList>
#include <concepts>
#include <functional>
#include <optional>
#include <vector>

// Documents are saved as text files with one value in each line. One function lists the lines of a document's file. It
// is called with a LineWriter to write the file and with a LineReader to read it, so that both always agree:
//
//     template <ReaderOrWriter File> void readOrWriteSite(File &file, SiteDocument &site)
//     {
//         file.line(site.name);
//         file.line(site.inletTemp[0], site.inletTemp[1]);                    // 90,40
//         file.since({7, 1}, [&] { file.line(site.percentByWeight); });       // only in files from version 7.1 on
//     }

template <class File> concept ReaderOrWriter = requires { { File::reading } -> std::convertible_to<bool>; };

// Returns the content of a file, or nothing if the file can't be read to its end; then `errno` may say why. Refuses
// folders, devices and pipes: a project from somebody else may name a device that never ends.
std::optional<QByteArray> contentOf(const QString &path);

// Returns the lines of a text file with any line ends and encoding. Throws an error with the path if the file is
// missing or can't be read.
QStringList readLines(const QString &path);

// Use readText and linesOf for a file with very many lines. Together they do the same as readLines, but don't copy each
// line.
QString readText(const QString &path);
std::vector<QStringView> linesOf(QStringView text); // valid as long as `text` exists
QStringList splitTextIntoLines(QStringView text);

QString decodeText(const QByteArray &bytes); // detects UTF-8, Windows-1252, and UTF-16 with a byte order mark

// Encodes a text as Windows-1252, as older files are, or as UTF-8 if Windows-1252 lacks some of its characters.
QByteArray encodeText(const QString &text);

// Converts a text from UTF-8 to Windows-1252. Returns it unchanged if Windows-1252 lacks some of its characters.
QByteArray windows1252IfPossible(const QByteArray &text);

struct FileContent {
    QString path;
    QByteArray bytes;
    // For a long file: returns the next piece of the content that follows `bytes`, or an empty piece at the end.
    std::function<QByteArray()> rest = {};
};
// Replaces the contents of all these files. If one of them can't be written, throws and leaves all files as they were.
// When this function returns, the new contents are safely on the disk. Of the missing folders, only the program's own
// are created; see existsOrCreated.
//
// Long files are written in pieces. `proceed` is called before each piece but the first. If it returns false, no file
// is changed, and the function returns false.
//
// One error can be thrown although the files were replaced: if the disk fails to store the new entries of their folder.
bool writeAllFilesOrNone(const std::vector<FileContent> &files, const std::function<bool()> &proceed = {});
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
    void writeOrSkipLine(const QString &words) { m_lines.append(words); }

    // Writes a text of several lines: first the number of lines, then the lines.
    void comments(const QString &text);

    // Writes and returns the number of items. Call entries() next, to write the items themselves.
    template <class Items> int count(const Items &items)
    {
        line(int(items.size()));
        return int(items.size());
    }

    template <class Items, class Lines> void entries(int, const Items &items, Lines lines)
    {
        for (const auto &item : items)
            lines(item);
    }
    template <class Lines> void since(FirstVersion, Lines lines) { lines(); }
    template <class Lines, class Else> void since(FirstVersion, Lines lines, Else) { lines(); }
    static constexpr bool hasMoreLines() { return true; } // so a writer writes the lines that older files lack

    const QStringList &lines() const { return m_lines; }
    QByteArray bytes() const { return encodeLines(m_lines); }
    void save(const QString &path) const { writeFile(path, bytes()); }

private:
    static QString text(const QString &value); // line breaks become blanks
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

    // What a reader accepts in a line that should have a number. Each of these accepts less text after the number than
    // the one before, or as much.
    enum class Numbers {
        // Any text may follow the number. A line without a number is read as 0.
        Leading,
        // Any text may follow the number. A line without a number throws MissingNumber.
        Required,
        // Only words may follow the number, as in "12 kW" but not in "12 34". Otherwise throws TypeMismatch. An empty
        // line is read as 0.
        Worded,
        // Nothing may follow the number. Otherwise throws TypeMismatch.
        Strict
    };

    explicit LineReader(QStringList lines, Numbers = Numbers::Leading);

    template <class... Value> void line(Value &...values)
    {
        if constexpr (sizeof...(Value) == 1) {
            (read(next(), values), ...);
        } else {
            const QStringList items = splitAtCommas(next(), sizeof...(Value));
            qsizetype item = 0;
            (read(items.value(item++), values), ...);
        }
    }
    void writeOrSkipLine(const QString &) { next(); }
    void comments(QString &text);
    template <class Items> int count(const Items &) { return readCount(); }
    // Reads `count` entries. An entry is added to `items` only when its last line has been read. If the file ends in
    // the middle of an entry, this entry is left out.
    template <class Items, class Lines> void entries(int count, Items &items, Lines lines)
    {
        for (int i = 0; i < count; ++i) {
            typename Items::value_type item{};
            lines(item);
            items.push_back(std::move(item));
        }
    }
    template <class Lines> void since(FirstVersion version, Lines lines) { since(version, lines, [] {}); }
    template <class Lines, class Else> void since(FirstVersion version, Lines lines, Else older)
    {
        if (m_version >= version)
            lines();
        else
            older();
    }

    Version version() const { return m_version; } // the version in the first line of the file
    bool hasMoreLines() const; // returns whether any later line has text
    qsizetype position() const { return m_next; } // the number of lines that have been read
    const QString &next(); // throws EndOfFile after the last line

private:
    int readCount(); // reads the number of entries that follow
    double number(const QString &text, Numbers accepted) const;
    QStringList splitAtCommas(const QString &line, qsizetype expectedItems) const;
    double number(const QString &text) const { return number(text, m_numbers); }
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
