/*
 * Finds the zone file to propose for a design, and keeps track of which design owns a zone file.
 * The owner is the last line of the file, a path relative to the file's folder. In a temporary
 * program folder, the fixture saves zone files with or without an owner and opens them for saved
 * designs, new designs or none. The tests then ask for a proposal, or let a design claim a file
 * that has no owner yet.
 */
#include "core/loads/ZoneFileOwner.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Texts.h"
#include "core/loads/ZoneCommands.h"
#include "core/loads/ZoneFile.h"

#include <QDir>
#include <QTemporaryDir>
#include <gtest/gtest.h>

class ZoneFileOwner : public testing::Test
{
protected:
    ZoneFileOwner()
    {
        setProgramFolder(folder.path());
        modResource::setTextSource([](Text) { return QString("Untitled"); });
        for (const char *name : {"zones", "work files", "job", "copy"})
            QDir(folder.path()).mkdir(name);
        NewZone(loads, nullptr);
        // The accent makes the encoding visible: a test below looks for its single byte in the
        // file.
        loads.ZoneList[0].title = "Café";
    }
    ~ZoneFileOwner() override
    {
        setProgramFolder({});
        modResource::setTextSource({});
    }

    QString path(const QString &name) const { return folder.filePath(name); }
    // Returns the loads of a design that has opened this zone file. `design` is the path of a saved design or the title
    // of a new one. If it is empty, the loads belong to no design.
    LoadsDocument of(const QString &design, const QString &zoneFile = {}) const
    {
        LoadsDocument document = loads;
        document.designName = design;
        // Only a path has a slash, so a title such as "Project #1" leaves the design without a
        // file, like one that was never saved.
        document.designFile = design.contains('/') ? path(design) : QString();
        if (!zoneFile.isEmpty())
            OpenZoneFile(document, path(zoneFile), {});
        return document;
    }
    void save(const QString &zoneFile, const QString &design = {}) const
    {
        // Saving works on a copy, because SaveZoneFile also changes the document, such as its
        // workingZoneFile. The fixture's loads must stay as they are for the next call.
        LoadsDocument document = of(design);
        SaveZoneFile(document, path(zoneFile));
    }
    void saveByEarlierVersion(const QString &zoneFile) const
    {
        save(zoneFile);
        QStringList lines = readLines(path(zoneFile));
        // The last line is the one for the owner. Without it, the file is one that nobody owns and
        // a design can claim.
        lines.removeLast();
        writeFile(path(zoneFile), encodeLines(lines));
    }
    // The substitute lets a comparison fail with a readable text when the file is missing.
    QByteArray bytes(const QString &zoneFile) const { return contentOf(path(zoneFile)).value_or("no file"); }

    QTemporaryDir folder;
    LoadsDocument loads;
};

TEST_F(ZoneFileOwner, IsProposedItsFileAndOtherDesignsGetTheirOwn)
{
    // The designs can be empty, as it only matters here whether they exist.
    for (const char *design : {"work files/Office.kvn", "work files/Lawn.kvn", "job/Office.kvn", "job/Mill.kvn",
                               "copy/Mill.kvn"})
        writeFile(path(design), {});
    for (const char *zones : {"zones/Office.zon", "zones/Shared.zon", "job/Office.zon"})
        saveByEarlierVersion(zones);
    save("job/Mill.zon", "job/Mill.kvn");
    save("zones/Moved.zon", "work files/Moved.kvn");
    // The owner's path is relative, so in the copied folder it leads to copy/Mill.kvn. Each of the
    // two designs therefore has a Mill.zon of its own.
    ASSERT_TRUE(QFile::copy(path("job/Mill.zon"), path("copy/Mill.zon")));

    // Moved.kvn is not among the files written above, so the owner of Moved.zon is missing. A
    // design of the same name in another folder counts as this owner after a move and keeps the
    // file, while Lawn gets its own. A number is added where the name is taken: job/Office.kvn
    // can't have zones/Office.zon and gets "Office 2.zon".
    const struct {
        const char *design, *zoneFile, *proposed;
    } cases[]{
        {"work files/Office.kvn", "zones/Office.zon", "zones/Office.zon"},
        {"work files/Lawn.kvn", "zones/Office.zon", "zones/Lawn.zon"},
        {"job/Office.kvn", "job/Office.zon", "job/Office.zon"},
        {"job/Office.kvn", "zones/Office.zon", "zones/Office 2.zon"},
        {"job/Mill.kvn", "zones/Office.zon", "zones/Mill 2.zon"}, // the design would open its own folder's Mill.zon
        {"work files/Office.kvn", "job/Mill.zon", "work files/Office.zon"},
        {"copy/Mill.kvn", "copy/Mill.zon", "copy/Mill.zon"},
        {"copy/Mill.kvn", "job/Mill.zon", "copy/Mill 2.zon"},
        {"work files/Lawn.kvn", "zones/Shared.zon", "zones/Shared.zon"}, // the file has no owner
        {"job/Moved.kvn", "zones/Moved.zon", "zones/Moved.zon"},
        {"work files/Lawn.kvn", "zones/Moved.zon", "zones/Lawn.zon"},
        {"Project #1", "zones/Moved.zon", "zones/Project #1.zon"},
        {"work files/Office.kvn", "", "zones/Office 2.zon"},
        {"Project #1", "zones/Office.zon", "zones/Project #1.zon"},
        {"Project #1", "job/Mill.zon", "zones/Project #1.zon"},
        {"Project #1", "zones/Shared.zon", "zones/Shared.zon"},
        {"", "zones/Office.zon", "zones/Office.zon"},
        {"", "", "zones/Untitled.zon"},
    };
    for (const auto &[design, zoneFile, proposed] : cases)
        EXPECT_EQ(proposedZoneFile(of(design, zoneFile)), path(proposed)) << design << " with " << zoneFile;
}

TEST_F(ZoneFileOwner, StaysKnownWhenTheFileIsGone)
{
    save("zones/Mill's.zon", "work files/Mill.kvn");
    save("job/Mill's.zon", "work files/Mill.kvn");
    const struct {
        const char *design, *proposed, *withoutFolder;
    } cases[]{
        {"work files/Mill.kvn", "zones/Mill's.zon", "zones/Mill.zon"},
        {"work files/Lawn.kvn", "zones/Lawn.zon", "zones/Lawn.zon"},
        {"job/mill's.kvn", "zones/mill's 2.zon", "zones/mill's 2.zon"}, // the missing file may come back
        {"", "zones/Mill's.zon", "zones/Untitled.zon"},
    };
    // All documents have to be opened before the files are removed, as they must know the owner
    // from then on without reading the file.
    std::vector<LoadsDocument> ofFile, ofFolder;
    for (const auto &[design, proposed, withoutFolder] : cases) {
        ofFile.push_back(of(design, "zones/Mill's.zon"));
        ofFolder.push_back(of(design, "job/Mill's.zon"));
    }
    EXPECT_FALSE(hasUnsavedZones(ofFile[0]));
    ASSERT_TRUE(QFile::remove(path("zones/Mill's.zon")) && QDir(path("job")).removeRecursively());
    for (size_t i = 0; i < std::size(cases); ++i) {
        EXPECT_TRUE(hasUnsavedZones(ofFile[i]));
        EXPECT_EQ(proposedZoneFile(ofFile[i]), path(cases[i].proposed));
        // With the folder gone as well, the file can't be proposed again, and the zones folder
        // with the design's name takes its place.
        EXPECT_EQ(proposedZoneFile(ofFolder[i]), path(cases[i].withoutFolder));
    }
    // This document belongs to no design but has kept the owner from when it was opened, so the
    // new file gets the same owner again.
    SaveZoneFile(ofFile.back(), path("zones/Mill's.zon")); // by a loads window without a design
    EXPECT_EQ(ownerOf(path("zones/Mill's.zon")), path("work files/Mill.kvn"));
}

TEST_F(ZoneFileOwner, IsEnteredWithoutAnyOtherChange)
{
    saveByEarlierVersion("zones/Shared.zon");
    const QByteArray before = bytes("zones/Shared.zon");
    ASSERT_TRUE(before.contains("Caf\xE9"));
    // The name has letters that Latin-1 lacks, and a percent sign. It has to come back unchanged
    // from a file that stores é as one byte.
    const LoadsDocument first = of("work files/Łódź 100%.kvn", "zones/Shared.zon");
    const LoadsDocument second = of("Project #1", "zones/Shared.zon");
    writeFile(first.designFile, {});
    tryToClaimUnownedZoneFile(first, first.designFile);
    // Claiming only adds to the end; the bytes that were there stay as they are.
    EXPECT_TRUE(bytes("zones/Shared.zon").startsWith(before));
    EXPECT_EQ(ownerOf(path("zones/Shared.zon")), first.designFile);
    // The second document was opened before the claim. The new line must not look to it like a
    // change of the zones by somebody else.
    EXPECT_EQ(second.knownZoneFile.state(), KnownFile::Same);
    EXPECT_EQ(of("", "zones/Shared.zon").ZoneList, first.ZoneList);

    writeFile(path("work files/Lawn.kvn"), {});
    tryToClaimUnownedZoneFile(second, path("work files/Lawn.kvn")); // changes nothing, because the file has an owner
    EXPECT_EQ(ownerOf(path("zones/Shared.zon")), first.designFile);
    save("zones/Shared.zon"); // by a loads window without a design
    EXPECT_EQ(ownerOf(path("zones/Shared.zon")), first.designFile);

    saveByEarlierVersion("zones/Other.zon");
    const QByteArray other = bytes("zones/Other.zon");
    tryToClaimUnownedZoneFile(of("Project #1", "zones/Other.zon"), path("work files/Lawn.kvn"));
    // The path starts from the zones folder, hence the two dots, and the line ends with CR LF.
    EXPECT_EQ(bytes("zones/Other.zon"), other + "../work files/Lawn.kvn\r\n");
}

TEST_F(ZoneFileOwner, ClaimsTheFileOfItsNameBeforeItIsRenamedItself)
{
    writeFile(path("work files/Office.kvn"), {});
    writeFile(path("job/Office.kvn"), {});
    saveByEarlierVersion("zones/Office.zon");
    const LoadsDocument lawn = of("work files/Lawn.kvn", "zones/Office.zon");
    const auto ownerAfter = [&](const QString &design) {
        // The same document is used for each attempt, as if its design were saved under one name
        // after another.
        tryToClaimUnownedZoneFile(lawn, path(design));
        return ownerLineOf(bytes("zones/Office.zon")).value_or("nobody");
    };
    // Office.kvn exists and has the name of the zone file, so Lawn must leave the file to it.
    EXPECT_EQ(ownerAfter("work files/Lawn.kvn"), "nobody");
    EXPECT_EQ(ownerAfter("work files/Office.kvn"), "../work files/Office.kvn");
    ASSERT_TRUE(QFile::remove(path("work files/Office.kvn")));
    // Even when the owner's file is gone, a design of another name doesn't inherit the zone file.
    EXPECT_EQ(ownerAfter("work files/Lawn.kvn"), "../work files/Office.kvn");
    EXPECT_EQ(ownerAfter("job/Office.kvn"), "../job/Office.kvn"); // the owner was moved to this folder
}

TEST_F(ZoneFileOwner, IsMissingWhereConditionsAreMarkedAsTyped)
{
    // The first two rows have the same conditions and differ only in the design. Without one, 85
    // and 2.5 count as typed in the loads window; with an owner in the file they don't.
    const struct {
        const char *design;
        Sides<double> inletTemp;
        double flowRate;
        bool typed;
    } rows[] = {
        {"", {85, 40}, 2.5, true},
        {"work files/Office.kvn", {85, 40}, 2.5, false},
        {"", {78.1825012158559, 47.2399960028904}, 3, false}, // reached by a given field
        {"", {89.96, 0}, 11.4 / litresPerGallon, false}, // the usual ones in metric units, and a side without load
    };
    for (const auto &[design, inletTemp, flowRate, typed] : rows) {
        SCOPED_TRACE(design);
        loads.inletTemp = inletTemp;
        loads.flowRate = flowRate;
        save("zones/Office.zon", design);
        const LoadsDocument opened = of("", "zones/Office.zon");
        // Compared exactly, so a temperature with many decimals must survive writing and reading
        // without a loss.
        EXPECT_EQ(opened.inletTemp, loads.inletTemp);
        EXPECT_EQ(opened.inletFromLoadsWindow[cooling], typed);
        EXPECT_FALSE(opened.inletFromLoadsWindow[heating]);
        EXPECT_EQ(opened.flowFromLoadsWindow, typed);
    }
}

TEST_F(ZoneFileOwner, IsNotYetKnownOfNewDesigns)
{
    save("zones/Shared.zon");
    LoadsDocument first = of("Project #1", "zones/Shared.zon"), second = of("Project #2", "zones/Shared.zon");
    // The change makes the saved file differ from what the second document has read.
    first.ZoneList[0].days = 5;
    SaveZoneFile(first, proposedZoneFile(first));
    EXPECT_EQ(first.workingZoneFile, "Shared.zon");
    // The file now has the zones of the first design, though no owner is entered yet, so the
    // second one needs a file of its own.
    EXPECT_EQ(proposedZoneFile(second), path("zones/Project #2.zon"));
    // The second design tries first and must fail, so the order of saving isn't what makes the
    // first one the owner.
    for (const LoadsDocument *loads : {&second, &first}) { // both designs are saved for the first time
        const QString design = path("work files/" + loads->designName + ".kvn");
        writeFile(design, {});
        tryToClaimUnownedZoneFile(*loads, design);
    }
    EXPECT_EQ(ownerOf(path("zones/Shared.zon")), path("work files/Project #1.kvn"));
}
