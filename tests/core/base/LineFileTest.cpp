/*
 * Tests the reading and writing of text files line by line, using real files in temporary folders.
 * The template lines() names the fields once for both LineWriter and LineReader, so that the two
 * cannot disagree about their order. errorOf() turns a thrown RuntimeError into its number, which
 * lets a test compare failures as plain values. The later tests check which files may be read,
 * where folders may be made, and that a failed write leaves the old content. Program and documents
 * folder are settings of the process, so the tests that change them reset them at the end.
 */
#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "support/FullDisk.h"

#include <QDir>
#include <QTemporaryDir>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

// A sample record with one field for each kind of line. Its values include accents, a small
// exponent and comments with a blank line in the middle.
struct Site {
    QString name = "Café Süd";
    double depth = 3.5e-5;
    int rows = 4;
    bool linked = true;
    QDate built{2012, 5, 14};
    double inlet[2] = {90, 40.25};
    QString comments = "one\r\n\r\nthree";
};

// The site is not const because a reader fills it through the same calls with which a writer
// stores it.
template <class File> static void lines(File &file, Site &site)
{
    file.writeOrSkipLine(versionLine("Site Version "));
    file.line(site.name);
    file.line(site.depth);
    file.line(site.rows);
    file.line(site.linked);
    file.line(site.built);
    file.line(site.inlet[0], site.inlet[1]);
    file.comments(site.comments);
}

// Returns 0 if nothing was thrown. Exceptions of other types pass through and fail the test.
static int errorOf(const std::function<void()> &action)
{
    try {
        action();
        return 0;
    } catch (const RuntimeError &error) {
        return error.number();
    }
}

TEST(LineFile, readsBackWhatItWrote)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("site.txt");
    Site site;
    LineWriter writer;
    lines(writer, site);
    writeFile(path, writer.bytes() + "\r\n"); // with a blank last line
    // Index 6, after the version line, name, depth, rows, link and date. Two numbers share this
    // line.
    EXPECT_EQ(writer.lines()[6], "90,40.25");

    // Differs from the written site in every field, so that a field which the reader skipped would
    // be noticed.
    Site read{"", 0, 0, false, {}, {0, 0}, ""};
    LineReader reader(readLines(path));
    lines(reader, read);
    EXPECT_EQ(reader.version(), programVersion);
    EXPECT_EQ(read.name, site.name);
    EXPECT_EQ(read.depth, site.depth);
    EXPECT_EQ(read.rows, 4);
    EXPECT_TRUE(read.linked);
    EXPECT_EQ(read.built, site.built);
    EXPECT_EQ(read.inlet[1], 40.25);
    EXPECT_EQ(read.comments, site.comments);
    EXPECT_FALSE(reader.hasMoreLines());
}

TEST(LineFile, knowsTheVersionOfItsWriter)
{
    EXPECT_EQ(versionOf("Site Version 1.2"), (Version{1, 2}));
    EXPECT_EQ(versionOf("Site Version 7.10"), (Version{7, 10}));
    EXPECT_EQ(versionOf("no version"), Version{});
    // The part after the point is compared as a whole number: 10 is more than 5, although 7.10 as
    // a decimal would be less than 7.5.
    EXPECT_GT((Version{7, 10}), (Version{7, 5}));
}

TEST(LineFile, keepsAOneLineTextOnOneLine)
{
    LineWriter writer;
    // Each line break becomes one space. Left as it was, it would shift all later values by a line
    // when the file is read.
    writer.line(QString("a\r\nb\nc"));
    EXPECT_EQ(writer.lines(), QStringList{"a b c"});
}

TEST(LineFile, refusesWhatADocumentCannotHold)
{
    double value = 0;
    int whole = 0;
    QDate date;
    using Numbers = LineReader::Numbers;
    // Reads the text as the only line of a document and returns the error number, with the result
    // left in the last argument.
    const auto read = [](const char *text, Numbers numbers, auto &value) {
        return errorOf([&] { LineReader({text}, numbers).line(value); });
    };
    // `Leading` lets a text without digits pass, while `Required` reports it as the end of the
    // file. Yet `Required` accepts digits followed by a letter.
    EXPECT_EQ(read("abc", Numbers::Leading, value), 0);
    EXPECT_EQ(read("abc", Numbers::Required, value), RuntimeError::EndOfFile);
    EXPECT_EQ(read("12a", Numbers::Required, value), 0);
    // `Worded` refuses a text whose rest could belong to the number, such as "12,5", and a number
    // beyond the range of a double.
    for (const char *text : {"nan", "x", "12,5", "12 34", "2012-05-14", "1e999"})
        EXPECT_EQ(read(text, Numbers::Worded, value), RuntimeError::TypeMismatch) << text;
    // A unit or word after the number is an error for `Strict` only. In " -.5e1x" the number is
    // -0.5 * 10 = -5, and an empty text reads as 0.
    for (const auto &[text, number] : {std::pair{"12 kW", 12.0}, {" -.5e1x", -5.0}, {"85%", 85.0}, {"", 0.0}}) {
        EXPECT_EQ(read(text, Numbers::Strict, value), RuntimeError::TypeMismatch) << text;
        EXPECT_EQ(read(text, Numbers::Worded, value), 0) << text;
        EXPECT_EQ(value, number) << text;
    }
    double second = 0;
    // Split at each comma, the line would yield 32 and 2 instead of 32.2 and 4.5, so the surplus
    // has to be an error.
    EXPECT_EQ(errorOf([&] { LineReader({"32,2,4,5"}, Numbers::Worded).line(value, second); }),
              RuntimeError::TypeMismatch); // two numbers with decimal commas
    // More than 2147483647, the largest int.
    EXPECT_EQ(read("3000000000", Numbers::Leading, whole), RuntimeError::Overflow);
    EXPECT_EQ(read("2012-05-14", Numbers::Leading, date), RuntimeError::TypeMismatch);
    EXPECT_EQ(errorOf([&] { LineReader({}).line(value); }), RuntimeError::EndOfFile);
    EXPECT_EQ(errorOf([] { readLines("/no/such/file"); }), RuntimeError::FileNotFound);
}

TEST(LineFile, readsEveryLineEndAndEncoding)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.txt");
    // Mixes the three kinds of line end, and the last line has none. The bytes 80 and B0 are not
    // valid UTF-8 here and are read as Windows-1252. The literal is split before the C, which
    // would otherwise count as a hex digit of the escape.
    writeFile(path, "one\r\ntwo\rthree\n\nlast \x80 \xB0""C");
    EXPECT_EQ(readLines(path), (QStringList{"one", "two", "three", "", "last € °C"}));
    // The last text consists of the two characters that the UTF-8 bytes of "é" show in
    // Windows-1252. It must come back as these two, not as "é".
    for (const QString text : {"Caf\u00E9 \u20AC", "\u65E5\u672C", "\u00C3\u00A9"}) {
        writeFile(path, encodeLines({text}));
        EXPECT_EQ(readLines(path), QStringList{text});
    }
}

TEST(LineFile, readsNothingButRegularFiles)
{
    const QTemporaryDir folder;
    const QString pipe = folder.filePath("pipe"), link = folder.filePath("link");
    ASSERT_EQ(mkfifo(qPrintable(pipe), 0600), 0);
    // Reading /dev/zero would never end, and opening a pipe without a writer can block, so the
    // kind of file has to be known before its content is read.
    for (const QString &endless : {QString("/dev/zero"), pipe, folder.path()})
        EXPECT_EQ(errorOf([&] { readLines(endless); }), RuntimeError::DeviceError) << qPrintable(endless);
    writeFile(folder.filePath("a.txt"), "one");
    // A link is judged by the file to which it leads.
    QFile::link(folder.filePath("a.txt"), link);
    EXPECT_EQ(readLines(link), QStringList{"one"});
    EXPECT_EQ(contentOf("/proc/version"), QByteArray()); // has a size of 0, whatever its content
    EXPECT_EQ(contentOf("/sys/class/net/lo/mtu"), std::nullopt); // shorter than its size, as after a read error
}

TEST(LineFile, makesNoFolderButTheProgramsOwn)
{
    const QTemporaryDir folder;
    const QString program = folder.filePath("program"), documents = folder.filePath("documents");
    const QString formerDocuments = documentsFolder();
    // Both base folders exist, so that the errors below can only come from the folders inside
    // them.
    for (const QString &path : {program, documents})
        QDir().mkpath(path);
    setProgramFolder(program);
    setDocumentsFolder(documents);
    // Missing folders are made on these paths, but not on the next ones, where a wrong job name
    // would otherwise create a new folder.
    for (const QString &path :
         {program + "/Hourly Data/a", program + "/Finance/Finance Data/a", documents + "/KVN/x/a"})
        EXPECT_EQ(errorOf([&] { writeFile(path, "new"); }), 0) << qPrintable(path);
    for (const QString &path : {program + "/work files/Job 12/a", program + "/Job 12/a", documents + "/Job 12/a"})
        EXPECT_EQ(errorOf([&] { writeFile(path, "new"); }), RuntimeError::PathNotFound) << qPrintable(path);
    // One character more than the 255 that common Linux file systems allow for a name.
    const QString longName = program + '/' + QString(256, 'a');
    EXPECT_EQ(errorOf([&] { writeFile(longName, "new"); }), RuntimeError::BadFileName);
    setProgramFolder({});
    setDocumentsFolder(formerDocuments);
}

TEST(LineFile, keepsTheGroupOfTheFileThatItReplaces)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.txt");
    writeFile(path, "old");
    constexpr gid_t colleagues = 12345;
    // The owner -1 means "leave unchanged". Without the right to choose a foreign group there is
    // nothing to test, so the test is skipped instead of failing.
    if (chown(qPrintable(path), uid_t(-1), colleagues) != 0)
        GTEST_SKIP() << "Only root may choose any group.";
    writeFile(path, "new");
    EXPECT_EQ(QFileInfo(path).groupId(), colleagues);
}

TEST(LineFile, changesAllFilesOrNone)
{
    const QTemporaryDir folder;
    const QString first = folder.filePath("first"), blocked = folder.filePath("blocked");
    writeFile(first, "old");
    // A folder with content cannot be replaced by a file, which makes the second write fail.
    QDir(folder.path()).mkpath("blocked/inside");
    EXPECT_NE(errorOf([&] { writeAllFilesOrNone({{first, "new"}, {blocked, "new"}}); }), 0);
    // The first file could have been written, but must still be unchanged.
    EXPECT_EQ(readLines(first), QStringList{"old"});
}

TEST(LineFile, writesALongFileInPiecesOrNotAtAll)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.txt");
    // Writes "0" and then the pieces "1", "2" and "3"; an empty piece ends the file. The `made`
    // inside `rest` is a counter of its own, apart from the one that numbers the calls of
    // `proceed`.
    const auto write = [&](const std::function<bool(int piece)> &proceed) {
        int made = 0;
        const auto rest = [made = 0]() mutable { return ++made > 3 ? QByteArray() : QByteArray::number(made); };
        return writeAllFilesOrNone({{path, "0", rest}}, [&] { return proceed(++made); });
    };
    writeFile(path, "old");
    // A refusal at the third call is no error: the write returns false. An exception thrown at the
    // same place reaches the caller instead, and both must leave the old file.
    EXPECT_FALSE(write([](int piece) { return piece < 3; }));
    EXPECT_EQ(errorOf([&] {
                  write([](int piece) { return piece < 3 ? true : throw RuntimeError(RuntimeError::Overflow); });
              }),
              RuntimeError::Overflow);
    EXPECT_EQ(readLines(path), QStringList{"old"});
    // Hidden files are listed too, so that a leftover temporary file would show up.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden), QStringList{"a.txt"});
    EXPECT_TRUE(write([](int) { return true; }));
    EXPECT_EQ(readLines(path), QStringList{"0123"});
}

TEST(LineFile, keepsTheOldFileOnAFullDisk)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.txt");
    writeFile(path, "old");
    const int error = errorOf([&] {
        // Lives only until the end of this lambda, so that the check of the old content runs
        // without it.
        const FullDisk full;
        writeFile(path, QByteArray(100000, 'x'));
    });
    EXPECT_EQ(error, RuntimeError::DiskFull);
    EXPECT_EQ(readLines(path), QStringList{"old"});
}

TEST(Folders, findNamesWithoutRegardToCase)
{
    const QTemporaryDir folder;
    setProgramFolder(folder.path());
    QDir(folder.path()).mkpath("Logos/Site");
    writeFile(folder.filePath("Logos/Site/Logo.bmp"), "x");
    // Backslashes count as separators, and each part takes the spelling found on the disk. In the
    // next call "new" does not exist and stays as given.
    EXPECT_EQ(programPath("logos\\SITE\\logo.BMP"), folder.filePath("Logos/Site/Logo.bmp"));
    EXPECT_EQ(programPath("logos/new/a.txt"), folder.filePath("Logos/new/a.txt"));
    writeFile(folder.filePath("Logos/Bu\u0308ro.bmp"), "x"); // a Mac stores "ü" in this way
    EXPECT_EQ(programPath("Logos/B\u00FCro.bmp"), folder.filePath("Logos/Bu\u0308ro.bmp"));
    EXPECT_EQ(windowsPathInFolderOrEmpty(programPath("Logos"), folder.filePath("Logos/Site/Logo.bmp")),
              "Site\\Logo.bmp");
    // Begins with the same letters as "Logos" but lies beside it, so comparing only the start of
    // the paths would give a wrong answer.
    QDir(folder.path()).mkpath("Logos2");
    EXPECT_EQ(windowsPathInFolderOrEmpty(programPath("Logos"), folder.filePath("Logos2/a.bmp")), "");
    setProgramFolder({});
}
