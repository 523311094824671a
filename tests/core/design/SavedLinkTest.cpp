/*
 * Runs one test for three kinds of design: it saves a file, changes the link and a flow rate in
 * memory, and calls saveLink on the same file. The line count must stay the same, since the
 * comparison goes line by line, and the flow rate must remain unsaved.
 */
#include "core/design/DesignFile.h"
#include "core/design/borehole/BoreholeDocument.h"
#include "core/design/horizontal/HorizontalDocument.h"
#include "core/design/surfacewater/SurfaceWaterDocument.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

template <class Document> class SavedLink : public testing::Test
{
};
using Kinds = testing::Types<BoreholeDocument, HorizontalDocument, SurfaceWaterDocument>;
TYPED_TEST_SUITE(SavedLink, Kinds);

TYPED_TEST(SavedLink, ChangesNothingElseInTheFile)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.kvn");
    TypeParam document;
    document.comments = "Two\r\nlines";
    saveKVNFile(document, path);
    const QStringList before = readLines(path);

    // A line break inside a value would shift the lines below it, so it's written as a space.
    document.workingZoneFile = "Lawn\n.zon";
    document.workingZoneDirectory = "/jobs";
    document.linkType = "frmAvgBlock";
    document.flowRate = 2.5;
    saveLink(document, path);
    const QStringList after = readLines(path);
    ASSERT_EQ(after.size(), before.size());
    QStringList changed;
    for (qsizetype i = 0; i < after.size(); ++i) {
        if (after[i] != before[i])
            changed.append(after[i]);
    }
    EXPECT_EQ(changed, QStringList({"Lawn .zon", "/jobs", "frmAvgBlock"}));
    TypeParam read;
    openKVNFile(read, path);
    EXPECT_EQ(read.linkType, "frmAvgBlock");
    EXPECT_EQ(read.flowRate, TypeParam().flowRate);
}
