#include "core/base/LineFile.h"
#include "support/OpenProgram.h"
#include "ui/loads/LoadsWindow.h"

#include <QFile>
#include <QLabel>

struct Kind {
    const char *command;
    // The loads window that opens with a design whose file names a zone file, but no loads window. Empty if none opens.
    const char *linkOfZoneFile;
};
static void PrintTo(const Kind &kind, std::ostream *out) { *out << kind.command; }

// Links a design of each kind to the loads of a library, saves the design and opens it again.
class LinkedDesign : public OpenProgram, public testing::WithParamInterface<Kind>
{
protected:
    LinkedDesign()
    {
        choose("mnuZoneManage");
        dialogs.file(folder.path("zones/Library Annex.zon"));
        click(*korvane.active(), "LOOpenCommand");
    }
    DesignWindow &design() { return dynamic_cast<DesignWindow &>(*korvane.active()); }
    QString results()
    {
        QString texts;
        for (const QLabel *label : design().findChildren<QLabel *>())
            if (label->objectName().startsWith("CA"))
                texts += label->objectName() + ' ' + label->text() + '\n';
        return texts;
    }
    // `zones` is the file name that is proposed for the changed zones.
    void reopen(const QString &zones = "Library Annex.zon", const QString &told = {})
    {
        // The program asks whether to save changed zones when their design closes, or before other zones replace them.
        const bool linked = !design().document().linkType.isEmpty();
        dialogs.message("Save annex.kvn before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
        if (linked)
            dialogs.message("Save " + zones + " before closing?", QMessageBox::Question, "Save Dialog",
                            QMessageBox::No);
        design().parentWidget()->close();
        dialogs.file(path);
        if (!told.isEmpty())
            dialogs.message(told, QMessageBox::Information);
        choose("mnuFileOpen");
    }
    QByteArray saved()
    {
        choose("mnuFileSave");
        return contentOf(path).value_or("no file");
    }

    const QString path = folder.path("work files/annex.kvn");
};

TEST_P(LinkedDesign, IsTheSameAfterItWasSavedAndOpened)
{
    choose(GetParam().command);
    choose("mnuLink");
    design().LoadsHome->document().activeSeries = "TarnbeckWater 2-25"; // differs from the series in the zone file
    enter(design(), "FLInletTempText(2)", "85");
    enter(design(), "FLInletTempText(3)", "36"); // colder than the water of a pond in winter
    runCalculation(design());
    ASSERT_TRUE(design().resultsCurrent());
    dialogs.message("Would you like to save the modified zone file first?", QMessageBox::NoIcon, "Korvane",
                    QMessageBox::No);
    dialogs.file(path);
    const QByteArray first = saved();
    const QString shown = results();
    reopen();
    EXPECT_EQ(design().document().linkType, "frmZoneManage");
    EXPECT_EQ(design().document().zoneNumber(), 10);
    EXPECT_EQ(results(), shown);
    dialogs.message("Would you like to save the modified zone file first?", QMessageBox::NoIcon, "Korvane",
                    QMessageBox::No);
    EXPECT_EQ(saved(), first);
    EXPECT_TRUE(design().resultsCurrent());

    const QString zones = folder.path("zones/Library Annex.zon");
    ASSERT_TRUE(QFile::remove(zones) && QFile::copy(folder.path("zones/Harbour Office.zon"), zones));
    const QString otherLoads = modResource::GetResString(Text::LoadsOfAnotherDesign).arg("annex.kvn") + "\n\n" + zones;
    reopen("annex.zon", otherLoads);
    EXPECT_FALSE(design().resultsCurrent()); // the results belong to other loads

    choose("mnuUnlink");
    saved();
    reopen({}, *GetParam().linkOfZoneFile ? otherLoads : QString());
    EXPECT_EQ(design().document().linkType, GetParam().linkOfZoneFile);
    choose(GetParam().command); // a new design begins with the inputs saved last
    EXPECT_EQ(design().document().inletTemp[0], 85);
}

INSTANTIATE_TEST_SUITE_P(Kinds, LinkedDesign,
                         testing::Values(Kind{"NewBorehole", ""}, Kind{"NewHorizontal", "frmZoneManage"},
                                         Kind{"NewSurfaceWater", "frmZoneManage"}),
                         [](const auto &kind) { return kind.param.command; });

using OldDesign = OpenProgram;

TEST_F(OldDesign, SaysThatItsLoadsMayBeOfAnotherJobUntilItIsSavedWithThem)
{
    const QString path = folder.path("work files/Harbour Office.kvn"), zones = folder.path("zones/Harbour Office.zon");
    writeFile(path, encodeLines(readLines(path).first(112))); // earlier versions saved no checksum of the loads
    ASSERT_TRUE(QFile::remove(zones) && QFile::copy(folder.path("zones/Library Annex.zon"), zones));
    const QString otherLoads =
        modResource::GetResString(Text::LoadsOfAnotherDesign).arg("Harbour Office.kvn") + "\n\n" + zones;
    DesignWindow &design = openDesign("Harbour Office", otherLoads);
    choose("mnuFileSave");
    dialogs.message("Save Harbour Office.kvn before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
    design.parentWidget()->close();
    EXPECT_FALSE(openDesign("Harbour Office").resultsCurrent());
}

using DesignWithRoundedLoads = OpenProgram;

TEST_F(DesignWithRoundedLoads, ClosesWithoutAskingForTheUnchangedLoads)
{
    const QString zones = folder.path("zones/Harbour Office.zon");
    QStringList lines = readLines(zones);
    ASSERT_EQ(lines[3], "90");
    lines[3] = "89.96"; // 32.2 °C
    writeFile(zones, encodeLines(lines));
    DesignWindow &design = openDesign("Harbour Office");
    dialogs.message("Save Harbour Office.kvn before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
    EXPECT_TRUE(design.parentWidget()->close());
}
