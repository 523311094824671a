/*
 * Writes, reads and removes named texts below key paths, and reads version numbers from the names
 * of library files. The registry tests run on a settings folder that the fixture holds for as long
 * as each test lasts.
 */
#include "platform/Registry.h"

#include "platform/FileVersion.h"
#include "support/SettingsFolder.h"

#include <QDir>
#include <gtest/gtest.h>

struct Registry : testing::Test {
    const SettingsFolder settings;
};

TEST_F(Registry, FindsTextsWhateverTheirLetterCase)
{
    const QString key = R"(Software\Help Files)", name = "Käse, a;b=\"c\".chm", text = "/tmp/ü, 1 %/";
    EXPECT_TRUE(registry::write(key, name, text));
    // The path of the key plus the name is a key too. Its unnamed text is separate from the text
    // of that name, so it must outlive the removal below.
    EXPECT_TRUE(registry::write(key + '\\' + name, {}, "its own"));
    EXPECT_EQ(registry::read("software/help files", name.toUpper()), text);
    EXPECT_EQ(registry::read(key + '\\' + name), "its own");
    EXPECT_TRUE(registry::hasTexts("SOFTWARE"));
    // The beginning of a key's name doesn't count as the key.
    EXPECT_FALSE(registry::hasTexts("Soft"));

    EXPECT_TRUE(registry::remove(key, name));
    EXPECT_EQ(registry::read(key, name), "");
    EXPECT_EQ(registry::read(key + '\\' + name), "its own");
}

TEST_F(Registry, SaysThatNothingWasWritten)
{
    // Nothing can be created below a device file, so the write must fail.
    SettingsFolder::use("/dev/null");
    EXPECT_FALSE(registry::write("Software", "name", "text"));
    EXPECT_EQ(registry::read("Software", "name"), "");
}

TEST(FileVersion, IsThatOfASharedLibrary)
{
    const QTemporaryDir folder;
    const std::pair<const char *, QVersionNumber> files[]{
        {"libhelp.so.4.74.8702.0", {4, 74, 8702, 0}}, {"libhelp-2.so", {}}, {"notes 1.2", {}}};
    for (const auto &[name, version] : files) {
        const QString file = folder.filePath(name), link = folder.filePath("link.so");
        EXPECT_TRUE(QFile(file).open(QFile::WriteOnly));
        // QFile::link doesn't replace an existing file, so the link of the previous round has to
        // go first.
        QFile::remove(link);
        QFile::link(file, link);
        EXPECT_EQ(fileVersion(file), version) << name;
        EXPECT_EQ(fileVersion(link), version) << name;
    }
}
