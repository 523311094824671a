#include "LineFile.h"

#include "Folders.h"
#include "Numbers.h"

#include <QFile>
#include <QFileInfo>
#include <QRegularExpression>
#include <QSaveFile>
#include <QStringDecoder>
#include <QStringEncoder>
#include <algorithm>
#include <cerrno>
#include <memory>
#include <utility>

#ifdef Q_OS_UNIX
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#endif

// The encoding of older files. Qt lacks this encoding if it was built without ICU.
static constexpr const char *windows1252 = "windows-1252";

QString decodeText(const QByteArray &bytes)
{
    if (const auto encoding = QStringConverter::encodingForData(bytes))
        return QStringDecoder(*encoding)(bytes);
    if (bytes.isValidUtf8())
        return QString::fromUtf8(bytes);
    QStringDecoder decoder(windows1252);
    return decoder.isValid() ? decoder(bytes) : QString::fromLatin1(bytes);
}

QByteArray encodeText(const QString &text)
{
    return windows1252IfPossible(text.toUtf8());
}

QByteArray windows1252IfPossible(const QByteArray &text)
{
    if (std::all_of(text.begin(), text.end(), [](char c) { return (c & 0x80) == 0; }))
        // Plain ASCII needs no conversion. This saves time for files of time steps, which can have 50 MB.
        return text;
    QStringEncoder encoder(windows1252);
    if (!encoder.isValid())
        return text;
    const QByteArray bytes = encoder(QString::fromUtf8(text));
    // The text stays in UTF-8 if Windows-1252 lacks a character. It also does if its bytes in Windows-1252 happen to be
    // valid UTF-8, because decodeText would then read them wrongly.
    return encoder.hasError() || bytes.isValidUtf8() ? text : bytes;
}

// Returns the error that belongs to `errno`, the result of the last system call.
static RuntimeError errnoError(const QString &path)
{
    switch (errno) {
    case EACCES:
    case EPERM:
    case EROFS: return RuntimeError(RuntimeError::PermissionDenied, path);
    case EINVAL: // such as a "?" on a USB stick
    case ENAMETOOLONG: return RuntimeError(RuntimeError::BadFileName, path);
    case ENOENT:
    case ENOTDIR: return RuntimeError(RuntimeError::PathNotFound, path);
    case ENOSPC:
    case EDQUOT:
    case EFBIG: return RuntimeError(RuntimeError::DiskFull, path);
    default: return RuntimeError(RuntimeError::DeviceError, path);
    }
}

std::optional<QByteArray> contentOf(const QString &path)
{
    QFile file(path);
    errno = 0; // so that callers don't take the error of an earlier call for the reason
    if (!QFileInfo(file).isFile() || !file.open(QFile::ReadOnly))
        return {};
    const QByteArray content = file.read(file.size());
    return content.size() == file.size() ? std::optional(content) : std::nullopt;
}

QString readText(const QString &path)
{
    if (!QFileInfo::exists(path))
        throw RuntimeError(RuntimeError::FileNotFound, path);
    const std::optional<QByteArray> content = contentOf(path);
    if (!content)
        throw errnoError(path);
    return decodeText(*content);
}

std::vector<QStringView> linesOf(QStringView text)
{
    std::vector<QStringView> lines;
    qsizetype begin = 0;
    for (qsizetype i = 0; i < text.size(); ++i) {
        if (text[i] != '\n' && text[i] != '\r')
            continue;
        lines.push_back(text.mid(begin, i - begin));
        if (text[i] == '\r' && i + 1 < text.size() && text[i + 1] == '\n')
            ++i;
        begin = i + 1;
    }
    if (begin < text.size())
        lines.push_back(text.mid(begin));
    return lines;
}

QStringList readLines(const QString &path)
{
    return splitTextIntoLines(readText(path));
}

QStringList splitTextIntoLines(QStringView text)
{
    QStringList lines;
    for (const QStringView line : linesOf(text))
        lines.append(line.toString());
    return lines;
}

#ifdef Q_OS_UNIX
// Gives a new file the group of the old one. Colleagues may have access to the file only through this group.
static void copyGroupOfOldFile(const QSaveFile &file)
{
    struct stat former;
    if (stat(QFile::encodeName(file.fileName()), &former) == 0)
        std::ignore = fchown(file.handle(), uid_t(-1), former.st_gid);
}

// Makes the system write a file's buffered content to the disk. Returns false if that failed: some errors, such as a
// full quota on a server, appear only in this step. Returns true if the file system doesn't support the step.
static bool flushToDiskIfSupported(int handle)
{
    int result;
    do {
        result = fsync(handle);
    } while (result != 0 && errno == EINTR);
    return result == 0 || errno == EINVAL || errno == ENOSYS || errno == ENOTSUP || errno == EROFS;
}

// Makes the system write a folder's list of files to the disk. Otherwise the names of new files could be lost.
static bool flushFolderToDiskIfReadable(const QString &path)
{
    const int handle = open(QFile::encodeName(path), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // A folder that the user may change but not read can't be opened. This isn't a failure.
    if (handle < 0)
        return true;
    const bool done = flushToDiskIfSupported(handle);
    const int error = errno;
    close(handle);
    errno = error;
    return done;
}
#else
static void copyGroupOfOldFile(const QSaveFile &) {}
static bool flushToDiskIfSupported(int) { return true; }
static bool flushFolderToDiskIfReadable(const QString &) { return true; }
#endif

// Writes the new content to a temporary file. Calling commit() on the result replaces the old file by it. Returns null
// if `proceed` returned false.
static std::unique_ptr<QSaveFile> writeTemporary(const FileContent &content, const std::function<bool()> &proceed = {})
{
    auto file = std::make_unique<QSaveFile>(content.path);
    errno = 0;
    if (!existsOrCreated(QFileInfo(content.path).path()) || !file->open(QFile::WriteOnly))
        throw errnoError(content.path);
    copyGroupOfOldFile(*file);
    const auto write = [&](const QByteArray &bytes) {
        errno = 0;
        return file->write(bytes) == bytes.size();
    };
    // On a full disk, flush() and commit() report success. Only the number of written bytes reveals the error.
    bool complete = write(content.bytes);
    while (complete && content.rest) {
        const QByteArray piece = content.rest();
        if (piece.isEmpty())
            break;
        if (proceed && !proceed())
            return {};
        complete = write(piece);
    }
    if (!complete || !file->flush() || !flushToDiskIfSupported(file->handle()))
        throw errno ? errnoError(content.path) : RuntimeError(RuntimeError::DiskFull, content.path);
    return file;
}

namespace {

// A file as it is before it is replaced. Without `content`, it doesn't exist.
struct FormerFile {
    QString path;
    std::optional<QByteArray> content;

    explicit FormerFile(const QString &path) : path(path)
    {
        if (!QFileInfo::exists(path))
            return;
        content = contentOf(path);
        if (!content)
            throw errnoError(path);
    }

    void restore() const
    {
        if (content)
            writeTemporary({path, *content})->commit();
        else
            QFile::remove(path);
    }
};

}

static void flushFoldersToDisk(const std::vector<FileContent> &files)
{
    QStringList folders;
    for (const FileContent &file : files)
        folders.append(QFileInfo(file.path).path());
    folders.removeDuplicates();
    for (const QString &folder : folders) {
        if (!flushFolderToDiskIfReadable(folder))
            throw errnoError(folder);
    }
}

bool writeAllFilesOrNone(const std::vector<FileContent> &files, const std::function<bool()> &proceed)
{
    std::vector<std::unique_ptr<QSaveFile>> prepared;
    for (const FileContent &file : files) {
        prepared.push_back(writeTemporary(file, proceed));
        if (!prepared.back())
            return false;
    }
    // A file must be restored if a later one can't be replaced. So the last one isn't needed here.
    std::vector<FormerFile> former;
    for (size_t i = 0; i + 1 < files.size(); ++i)
        former.emplace_back(files[i].path);
    for (size_t i = 0; i < files.size(); ++i) {
        errno = 0;
        if (prepared[i]->commit())
            continue;
        const RuntimeError error = errnoError(files[i].path);
        for (size_t replaced = 0; replaced < i; ++replaced)
            former[replaced].restore();
        throw error;
    }
    flushFoldersToDisk(files);
    return true;
}

void writeFile(const QString &path, const QByteArray &bytes)
{
    writeAllFilesOrNone({{path, bytes}});
}

QByteArray encodeLines(const QStringList &lines)
{
    return lines.isEmpty() ? QByteArray() : encodeText(lines.join("\r\n") + "\r\n");
}

void LineWriter::comments(const QString &text)
{
    const QStringList lines = QString(text).remove('\r').split('\n');
    line(int(lines.size()));
    m_lines.append(lines);
}

QString LineWriter::text(const QString &value)
{
    QString line = value;
    return line.replace("\r\n", " ").replace('\n', ' ').replace('\r', ' ');
}

QString LineWriter::text(double value)
{
    return formatForFileOrThrow(value);
}

LineReader::LineReader(QStringList lines, Numbers numbers)
    : m_lines(std::move(lines)), m_numbers(numbers), m_version(versionOf(m_lines.value(0)))
{
}

bool LineReader::hasMoreLines() const
{
    const auto hasText = [](const QString &line) { return !line.trimmed().isEmpty(); };
    return std::any_of(m_lines.begin() + m_next, m_lines.end(), hasText);
}

const QString &LineReader::next()
{
    if (m_next == m_lines.size())
        throw RuntimeError(RuntimeError::EndOfFile);
    return m_lines[m_next++];
}

int LineReader::readCount()
{
    // If the line has no number, this must throw. With a count of 0, the lines of the entries would be read as the
    // values that come after the entries.
    const int count = toInt32(number(next(), std::max(m_numbers, Numbers::Required)));
    if (count < 0)
        throw RuntimeError(RuntimeError::MissingNumber);
    return count;
}

QStringList LineReader::splitAtCommas(const QString &line, qsizetype expectedItems) const
{
    const QStringList items = line.split(',');
    // In a file with decimal commas, "1,5" is split into two items. The line then has more items than values, and its
    // numbers would be wrong.
    if (m_numbers >= Numbers::Worded && items.size() != expectedItems)
        throw RuntimeError(RuntimeError::TypeMismatch);
    return items;
}

static bool beginsWithNumber(const QString &text)
{
    const QString trimmed = text.trimmed();
    return !trimmed.isEmpty()
        && (trimmed[0].isDigit() || (trimmed.size() > 1 && QString("+-.").contains(trimmed[0])));
}

namespace {
struct NumberAndWords {
    double number;
    QString words; // empty if nothing follows the number
};
}

// Splits a text such as "12 kW" into its number and the words behind it. Throws TypeMismatch if there is no number, or
// if anything but words follows it, as in "12 34" or "1,5".
static NumberAndWords splitNumberAndWords(const QString &text)
{
    static const QString number = R"([+-]?(?:\d+\.?\d*|\.\d+)(?:[eE][+-]?\d+)?)", words = R"([^\s\d.,+-].*)";
    static const QRegularExpression numberAndWords("^(" + number + ")(?:\\s*(" + words + "))?$");
    const QRegularExpressionMatch match = numberAndWords.match(text.trimmed());
    bool isNumber = false;
    const double value = match.captured(1).toDouble(&isNumber); // a number too large for a double isn't one, either
    if (!isNumber)
        throw RuntimeError(RuntimeError::TypeMismatch);
    return {value, match.captured(2)};
}

// Returns the number at the beginning of a line, or of one of the items in a line. `accepted` says whether it may be
// missing, and what may follow it.
double LineReader::number(const QString &text, Numbers accepted) const
{
    if (accepted == Numbers::Leading) // any text may follow, and a text without a number is read as 0
        return leadingNumberOrZero(text);
    if (accepted == Numbers::Required) { // any text may follow, but there must be a number
        if (!beginsWithNumber(text))
            throw RuntimeError(RuntimeError::MissingNumber);
        return leadingNumberOrZero(text);
    }
    if (accepted == Numbers::Worded && text.trimmed().isEmpty())
        return 0;
    const auto [value, words] = splitNumberAndWords(text);
    if (accepted == Numbers::Strict && !words.isEmpty())
        throw RuntimeError(RuntimeError::TypeMismatch);
    return value;
}

void LineReader::read(const QString &text, int &value) const
{
    value = toInt32(number(text));
}

void LineReader::read(const QString &text, QDate &value) const
{
    const QDate date = QDate::fromString(text.mid(1, 10), "yyyy-MM-dd");
    if (!text.startsWith('#') || !text.endsWith('#') || !date.isValid())
        throw RuntimeError(RuntimeError::TypeMismatch);
    value = date;
}

void LineReader::comments(QString &text)
{
    int count = 0;
    line(count);
    QStringList lines;
    for (int i = 0; i < count; ++i)
        lines.append(next());
    text = lines.join("\r\n");
}
