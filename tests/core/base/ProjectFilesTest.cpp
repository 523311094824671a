#include "core/base/Folders.h"
#include "core/base/KnownFile.h"
#include "core/base/LineFile.h"
#include "core/base/NamedFile.h"

#include <QDir>
#include <QTemporaryDir>
#include <filesystem>
#include <gtest/gtest.h>

TEST(KnownFile, noticesOtherContentsAndNotOtherTimes)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.kvn");
    writeFile(path, "ours");
    const KnownFile file(path);
    writeFile(path, "ours");
    std::filesystem::last_write_time(path.toStdString(), {});
    EXPECT_EQ(file.state(), KnownFile::Same);
    writeFile(path, "theirs");
    EXPECT_EQ(file.state(), KnownFile::Changed);
    QFile::remove(path);
    EXPECT_EQ(file.state(), KnownFile::Gone);
    EXPECT_EQ(KnownFile().state(), KnownFile::Same);
}

// Tests with two program folders, "program" and "copy", and with project folders. Unless a test says otherwise, each
// file contains its own path, so that all contents differ.
class NamedFiles : public testing::Test
{
protected:
    NamedFiles()
    {
        for (const char *path : {"program/pumps/PumpList.kvn", "copy/pumps/PumpList.kvn"})
            put(path);
    }
    void put(const QString &path, const QByteArray &content = {})
    {
        QDir(m_folder.path()).mkpath(QFileInfo(path).path());
        writeFile(full(path), content.isEmpty() ? path.toUtf8() : content);
    }
    QString full(const QString &path) const { return m_folder.filePath(path); }

    // Returns the file that is found when a file in the folder `from` refers to `name`. Stores the other candidate, if
    // any, in `other`.
    QString found(const QString &name, const QString &from, const QStringList &elsewhere = {})
    {
        const NamedFile file = findNamedFile(name, full(from), elsewhere);
        other = QDir(m_folder.path()).relativeFilePath(file.other);
        return file ? QDir(m_folder.path()).relativeFilePath(file.path) : QString();
    }
    QString other;

private:
    const QTemporaryDir m_folder;
};

TEST_F(NamedFiles, ofACopiedProjectAreItsOwn)
{
    for (const char *path : {"job/a.zon", "variant/a.zon", "program/zones/b.zon", "copy/zones/b.zon"})
        put(path);
    EXPECT_EQ(found(full("job/a.zon"), "variant"), "variant/a.zon");
    EXPECT_EQ(other, "job/a.zon");
    EXPECT_EQ(found(full("job/a.zon"), "job"), "job/a.zon");
    EXPECT_EQ(other, "");
    EXPECT_EQ(found(full("program/zones/b.zon"), "copy/work files"), "copy/zones/b.zon");
    EXPECT_EQ(other, "program/zones/b.zon");
    EXPECT_EQ(found(full("program/zones/b.zon"), "job"), "program/zones/b.zon");
    put("variant/a.zon", "job/a.zon"); // the copy has the same content
    EXPECT_EQ(found(full("job/a.zon"), "variant"), "variant/a.zon");
    EXPECT_EQ(other, "");
}

TEST_F(NamedFiles, areFoundInACopyWhoseOriginalIsGone)
{
    put("copy/zones/b.zon");
    put("copy/zones/house/b.zon");
    EXPECT_EQ(found("C:\\Korvane\\zones\\house\\b.zon", "copy/work files"), "copy/zones/house/b.zon");
    EXPECT_EQ(found("/nowhere/zones/b.zon", "copy/work files/job"), "copy/zones/b.zon");
    EXPECT_EQ(found("b.zon", "copy/work files", {full("program/zones/b.zon")}), "copy/zones/b.zon");
    put("job/zones/b.zon"); // outside of the program folders, so "copy" has no counterpart
    EXPECT_EQ(found(full("job/zones/b.zon"), "copy/work files"), "job/zones/b.zon");
}

TEST_F(NamedFiles, areSoughtElsewhereAtLast)
{
    put("program/zones/c.zon");
    EXPECT_EQ(found("c.zon", "job"), "");
    EXPECT_EQ(found("c.zon", "job", {full("job/zones/c.zon"), full("program/zones/C.zon")}), "program/zones/c.zon");
    EXPECT_EQ(found("D:\\c.zon", "job", {full("program/zones/c.zon")}), "program/zones/c.zon");
}
