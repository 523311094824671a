#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QMap>
#include <QRegularExpression>
#include <QSet>
#include <algorithm>
#include <gtest/gtest.h>

// The rules of the project that no compiler checks.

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

// The folders that the sources of each folder may include: itself, those on its line in src/CMakeLists.txt, and all that
// these may include. A line there names only folders of lines above it.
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
    const auto folderOf = [&](const QString &path) { // empty for main.cpp and for headers of libraries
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

// Two types of one name in two files are mixed up by the linker without a word; such types belong into a nameless
// namespace.
TEST(Sources, shareNoTypeNames)
{
    static const QRegularExpression type("^(?:struct|class|enum class|enum) ([\\w:]+)[^;]*$");
    QMap<QString, QStringList> places;
    forEachSource("*.cpp", [&](const QString &name, const QString &text) {
        const QString program = name.startsWith("src/") ? "" : name.section('/', 0, -2); // each folder of tests is one
        qsizetype depth = 0; // of braces since a nameless namespace began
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

// So are two inline variables of one name and namespace, such as a quantity that two subjects define in their own way.
TEST(Sources, shareNoInlineVariables)
{
    static const QRegularExpression variable(R"(^inline (?:constexpr |const )+.*?[ &*](\w+)(?:\[\d*\])? ?(?:[{=]|$))");
    static const QRegularExpression opening(R"(^namespace (\w+) \{)");
    QMap<QString, QStringList> places;
    forEachSource("*.h", [&](const QString &name, const QString &text) {
        QString space;
        qsizetype depth = 0; // of braces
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
