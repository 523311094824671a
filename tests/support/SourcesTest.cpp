#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QMap>
#include <QRegularExpression>
#include <QSet>
#include <algorithm>
#include <gtest/gtest.h>

// Tests the rules for the source code that no compiler checks.

static const QString project = SOURCES;

static void forEachSource(const QString &pattern,
                          const std::function<void(const QString &name, const QString &text)> &visit)
{
    QDirIterator files(project, {pattern}, QDir::Files, QDirIterator::Subdirectories);
    while (files.hasNext()) {
        QFile file(files.next());
        const QString name = QDir(project).relativeFilePath(file.fileName());
        if ((name.startsWith("src/") || name.startsWith("tests/")) && file.open(QFile::ReadOnly))
            visit(name, QString::fromUtf8(file.readAll()));
    }
}

// Returns for each folder of src from which folders it may include headers. These are the folder itself, the folders on
// its line in src/CMakeLists.txt, and all folders that these may use. A line only names folders from the lines above.
static QMap<QString, QSet<QString>> allowedFolders()
{
    QFile lists(project + "/src/CMakeLists.txt");
    EXPECT_TRUE(lists.open(QFile::ReadOnly));
    static const QRegularExpression library(R"(^korvane_library\((\S+) LINK ([^)]+)\))",
                                            QRegularExpression::MultilineOption);
    QMap<QString, QSet<QString>> allowed;
    for (const auto &line : library.globalMatch(QString::fromUtf8(lists.readAll()))) {
        QSet<QString> folders{line.captured(1)};
        for (const QString &linked : line.captured(2).split(' '))
            folders += allowed.value(linked);
        allowed[line.captured(1)] = folders;
    }
    return allowed;
}

TEST(Sources, includeOnlyWhatTheirFolderLinks)
{
    const QMap<QString, QSet<QString>> allowed = allowedFolders();
    const QStringList folders = allowed.keys();
    // Returns an empty text for main.cpp and for headers of libraries.
    const auto folderOf = [&](const QString &path) {
        const auto isAbove = [&](const QString &folder) { return path.startsWith(folder + '/'); };
        const auto folder = std::ranges::find_if(folders, isAbove);
        return folder == folders.end() ? QString() : *folder;
    };
    static const QRegularExpression include("^#include \"([^\"]+)\"", QRegularExpression::MultilineOption);
    int checked = 0;
    forEachSource("*.*", [&](const QString &name, const QString &text) {
        const QString folder = folderOf(name.mid(qstrlen("src/")));
        if (!name.startsWith("src/") || folder.isEmpty())
            return;
        for (const auto &match : include.globalMatch(text)) {
            const QString included = folderOf(match.captured(1));
            EXPECT_TRUE(included.isEmpty() || allowed[folder].contains(included))
                << qPrintable(name + " includes " + match.captured(1));
            checked += !included.isEmpty();
        }
    });
    EXPECT_GT(checked, 0);
}

// If two source files define different types with the same name, the linker can mix up their functions without a
// warning. Types that only one file uses belong in a nameless namespace.
TEST(Sources, shareNoTypeNames)
{
    static const QRegularExpression type("^(?:struct|class|enum class|enum) ([\\w:]+)[^;]*$");
    static const QRegularExpression testFolder("^tests/((core|ui)/)?[^/]+/");
    QMap<QString, QStringList> places;
    forEachSource("*.cpp", [&](const QString &name, const QString &text) {
        // All files of src belong to one program. Each folder of tests is a program of its own, with its subfolders.
        const QString program = testFolder.match(name).captured();
        qsizetype depth = 0; // number of open braces since the start of a nameless namespace
        for (const QString &line : text.split('\n')) {
            if (depth > 0 || line == "namespace {")
                depth += line.count('{') - line.count('}');
            else if (const auto match = type.match(line); match.hasMatch())
                places[program + ' ' + match.captured(1)].append(name);
        }
    });
    for (auto place = places.begin(); place != places.end(); ++place)
        EXPECT_EQ(place->size(), 1) << qPrintable(place.key() + ": " + place->join(", "));
}

// The linker also mixes up inline variables with the same name and namespace, for example a quantity that two headers
// define differently.
TEST(Sources, shareNoInlineVariables)
{
    static const QRegularExpression variable(R"(^inline (?:constexpr |const )+.*?[ &*](\w+)(?:\[\d*\])? ?(?:[{=]|$))");
    static const QRegularExpression opening(R"(^namespace (\w+) \{)");
    QMap<QString, QStringList> places;
    forEachSource("*.h", [&](const QString &name, const QString &text) {
        QString space;
        qsizetype depth = 0; // number of open braces
        for (const QString &line : text.split('\n')) {
            if (depth == 0)
                space = opening.match(line).captured(1);
            depth += line.count('{') - line.count('}');
            const auto match = variable.match(line);
            if (match.hasMatch() && !match.captured().contains('('))
                places[space + "::" + match.captured(1)].append(name);
        }
    });
    EXPECT_TRUE(places.contains("quantity::length"));
    for (auto place = places.begin(); place != places.end(); ++place)
        EXPECT_EQ(place->size(), 1) << qPrintable(place.key() + ": " + place->join(", "));
}
