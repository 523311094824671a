#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QMap>
#include <QRegularExpression>
#include <gtest/gtest.h>

// The rules of the house that no compiler checks.

static const QString house = SOURCES;

static void forEachSource(const QString &pattern,
                          const std::function<void(const QString &name, const QString &text)> &visit)
{
    QDirIterator files(house, {pattern}, QDir::Files, QDirIterator::Subdirectories);
    while (files.hasNext()) {
        QFile file(files.next());
        const QString name = QDir(house).relativeFilePath(file.fileName());
        if ((name.startsWith("src/") || name.startsWith("tests/")) && file.open(QFile::ReadOnly))
            visit(name, QString::fromUtf8(file.readAll()));
    }
}

TEST(Sources, keepToTheirRooms)
{
    const std::pair<const char *, const char *> forbidden[] = {
        {"src/core/base/", "core/(?!base/)|platform/|ui/"},
        {"src/core/", "platform/|ui/|Q(Widget|Painter|Application)"},
        {"src/platform/", "core/(?!base/)|ui/"}};
    forEachSource("*.*", [&](const QString &name, const QString &text) {
        for (const auto &[room, others] : forbidden) {
            const QRegularExpression include(QString("^#include [\"<](%1)").arg(others),
                                             QRegularExpression::MultilineOption);
            if (name.startsWith(room)) {
                EXPECT_FALSE(include.match(text).hasMatch()) << qPrintable(name);
            }
        }
    });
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
