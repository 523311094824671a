/*
 * Plays through projects that share, copy, rename, lose or replace their loads files, and checks
 * that each design ends up with the loads that belong to it. A day is one run of the program:
 * nextDay() replaces the main window, so only what was written to the program folder lasts. The
 * answers to dialogs are queued before the command that brings them up, in the order of their
 * appearance. Most checks then open a file on a new day and compare the cooling load that its
 * loads window shows, as one zone's load is enough to tell the files apart.
 */
#include "core/base/LineFile.h"
#include "support/Calculation.h"
#include "support/DialogScript.h"
#include "support/LoadsControls.h"
#include "support/ProgramFolder.h"
#include "support/Widgets.h"
#include "ui/app/Korvane.h"
#include "ui/design/DesignWindow.h"
#include "ui/loads/LoadsWindow.h"

#include <QAction>
#include <QDir>
#include <QFileDialog>
#include <gtest/gtest.h>

// Projects that are made from each other over several days. The engineer accepts the name that each dialog proposes.
// Facts about the examples are told in ProgramFolder.h.
class Variants : public testing::Test
{
protected:
    Variants() { nextDay(); }

    void nextDay()
    {
        // The old window goes first, so there are never two at a time. References to windows of
        // the day before are invalid from here on.
        korvane.reset();
        korvane = std::make_unique<Korvane>();
        korvane->show();
        korvane->activateWindow();
        QCoreApplication::processEvents();
    }
    void choose(const char *command)
    {
        korvane->command(command)->trigger();
        QCoreApplication::processEvents();
    }
    // Works only while a design is the active window: for another kind of window, the cast throws.
    DesignWindow &design() { return dynamic_cast<DesignWindow &>(*korvane->active()); }
    // Pass true for calculatedWithOthers if the loads have changed since the design was last
    // calculated, because the program then shows a notice that needs an answer.
    DesignWindow &openNextDay(const QString &file, bool calculatedWithOthers = false)
    {
        nextDay();
        return openBeside(file, calculatedWithOthers);
    }
    // Opens another design beside those that are open.
    DesignWindow &openBeside(const QString &file, bool calculatedWithOthers = false)
    {
        dialogs.file(folder.path(file));
        if (calculatedWithOthers)
            expectQuestion(QFileInfo(file).fileName() + " was calculated with other loads", QMessageBox::Ok);
        choose("mnuFileOpen");
        return design();
    }
    // Returns the text as the box shows it, with one decimal, so an entered 50 is compared as
    // "50.0". A design without a loads window gives a text as well, which keeps failures readable.
    static QString load(DesignWindow &design)
    {
        return design.LoadsHome ? child<QLineEdit>(*design.LoadsHome, afternoonCooling).text() : "no loads";
    }
    // A part of the message is enough for question. The answer must be one of the buttons that the
    // box has, as button() returns null for others.
    void expectQuestion(const QString &question, QMessageBox::StandardButton answer = QMessageBox::Yes)
    {
        dialogs.dialog("QMessageBox", [=](QDialog &dialog) {
            auto &box = dynamic_cast<QMessageBox &>(dialog);
            EXPECT_TRUE(box.text().contains(question)) << qPrintable(box.text());
            box.button(answer)->click();
        });
    }
    // Accepts the dialog unchanged, so the file is written under exactly the name that the program
    // proposed.
    void expectFileDialog(const QString &proposed)
    {
        dialogs.dialog("QFileDialog", [=, this](QDialog &dialog) {
            EXPECT_EQ(dynamic_cast<QFileDialog &>(dialog).selectedFiles(), QStringList(folder.path(proposed)));
            dialog.accept();
        });
        // Looks for the file when the answer is queued and not when the dialog opens. A file that
        // appears or vanishes in between would leave the script with one question too many or too
        // few.
        if (QFile::exists(folder.path(proposed)))
            expectQuestion(proposed.section('/', -1) + " already exists.");
    }
    void expectZonesSavedAs(const QString &proposed)
    {
        expectQuestion("Would you like to save the modified zone file first?");
        expectFileDialog(proposed);
    }

    ProgramFolder folder;
    DialogScript dialogs;
    // Declared last and so destroyed first, while the folder and the queued answers still exist.
    std::unique_ptr<Korvane> korvane;
};

// All three designs start with a load of 13.4. Each gets another load that is saved in a zone file
// of its own name, while the design itself is closed without saving. The next day, the design must
// find these loads nevertheless.
TEST_F(Variants, OfAllKindsKeepTheLoadsThatWereSavedWithoutThem)
{
    const struct {
        QString name, load;
    } designs[]{{"Harbour Lawn", "71.0"}, {"Harbour Basin", "72.0"}, {"Harbour Office", "73.0"}};
    for (const auto &[name, load] : designs) {
        DesignWindow &changed = openNextDay("work files/" + name + ".kvn");
        EXPECT_EQ(this->load(changed), "13.4");
        enter(*changed.LoadsHome, afternoonCooling, load);
        expectQuestion("Save " + name + ".kvn before closing?", QMessageBox::No);
        expectQuestion("Save " + name + ".zon before closing?");
        expectFileDialog("zones/" + name + ".zon");
        EXPECT_TRUE(changed.parentWidget()->close());
    }
    // Runs after all three were changed, so it also shows that no later save has touched the loads
    // of an earlier design.
    for (const auto &[name, load] : designs)
        EXPECT_EQ(this->load(openNextDay("work files/" + name + ".kvn")), load);
}

TEST_F(Variants, SavedUnderANewNameLeaveTheFormerProjectItsLoads)
{
    ASSERT_TRUE(QDir().mkdir(folder.path("customer")));
    // The second copy has the same file name as the original and differs only in its folder. As
    // zones/Harbour Office.zon is taken by the original, the copy's loads are proposed with a 2 at
    // the end.
    const struct {
        QString design, zones;
    } copies[]{{"work files/Annex.kvn", "zones/Annex.zon"},
               {"customer/Harbour Office.kvn", "zones/Harbour Office 2.zon"}};
    for (const auto &[file, zones] : copies) {
        openNextDay("work files/Harbour Office.kvn");
        dialogs.file(folder.path(file));
        choose("mnuFileSaveAs");
        enter(*openNextDay(file).LoadsHome, afternoonCooling, "50");
        // The entry has left the loads window in front. The design must be active again, so that
        // the save command means the design.
        korvane->activate(korvane->window("frmBHDesign"));
        expectZonesSavedAs(zones);
        choose("mnuFileSave");
        EXPECT_EQ(load(openNextDay("work files/Harbour Office.kvn")), "13.4");
        EXPECT_EQ(load(openNextDay(file)), "50.0");
    }
}

// The folder job holds an older project whose design and loads have the same names as the one that
// is saved there. With the old loads lying beside it, the new copy could open with 13.4 instead of
// 50, so the program offers to save loads for it under a free name.
TEST_F(Variants, OpenWithTheirOwnLoadsWhereOthersOfTheSameNameLie)
{
    const QString zones = "zones/Harbour Office.zon", copy = "job/Harbour Office.kvn";
    const QString question = "Another loads file has the same name";
    ASSERT_TRUE(QDir().mkdir(folder.path("job")));
    ASSERT_TRUE(QFile::copy(folder.path("work files/Harbour Office.kvn"), folder.path(copy)));
    ASSERT_TRUE(QFile::copy(folder.path(zones), folder.path("job/Harbour Office.zon")));
    DesignWindow &office = openNextDay("work files/Harbour Office.kvn");
    enter(*office.LoadsHome, afternoonCooling, "50");
    expectFileDialog(zones);
    click(*office.LoadsHome, "LOSaveCommand");
    korvane->activate(&office);
    // One command brings up four dialogs: the file, the question whether to replace it, the
    // question about the loads and the file for them.
    dialogs.file(folder.path(copy)); // over an older copy of the project
    expectQuestion("Harbour Office.kvn already exists.");
    expectQuestion(question);
    expectFileDialog("zones/Harbour Office 2.zon");
    choose("mnuFileSaveAs");
    choose("mnuFileSave"); // without a question
    EXPECT_EQ(load(openNextDay(copy)), "50.0");

    // Now the loads were opened by hand and the design is new. The answer is No this time, and the
    // save that follows must not ask again.
    nextDay();
    choose("mnuZoneManage");
    dialogs.file(folder.path(zones));
    click(*korvane->active(), "LOOpenCommand");
    choose("NewBorehole");
    choose("mnuLink");
    dialogs.file(folder.path("job/Annex.kvn"));
    expectQuestion(question, QMessageBox::No);
    choose("mnuFileSaveAs");
    choose("mnuFileSave"); // once is enough
}

// Two designs open the same file Client.zon. The first is saved as Client and owns the file from
// then on, so the change that the office makes to these loads must go to another file.
TEST_F(Variants, OwnTheLoadsThatWereOpenedForThemInAFormerProject)
{
    choose("mnuZoneManage");
    ChildWindow &zones = *korvane->active();
    click(zones, "LONewCommand");
    enter(zones, afternoonCooling, "31");
    dialogs.file(folder.path("zones/Client.zon"));
    click(zones, "LOSaveCommand");
    // The return type is written out because the lambda would otherwise return the window by
    // value, which a widget doesn't allow.
    const auto openOfficeWithLoadsOfClient = [this]() -> DesignWindow & {
        DesignWindow &office = openNextDay("work files/Harbour Office.kvn");
        dialogs.file(folder.path("zones/Client.zon"));
        click(*office.LoadsHome, "LOOpenCommand");
        return office;
    };
    DesignWindow &client = openOfficeWithLoadsOfClient();
    korvane->activate(&client);
    dialogs.file(folder.path("work files/Client.kvn"));
    choose("mnuFileSaveAs");

    DesignWindow &office = openOfficeWithLoadsOfClient();
    enter(*office.LoadsHome, afternoonCooling, "77");
    korvane->activate(&office);
    // Harbour Office.zon still exists from the office's former loads, so the free name is the one
    // with a 2.
    expectZonesSavedAs("zones/Harbour Office 2.zon");
    choose("mnuFileSave");
    EXPECT_EQ(load(openNextDay("work files/Client.kvn")), "31.0");
}

// The design of the school is renamed, so its name no longer matches Harbour School.zon. The file
// must still count as another project's: the changed load of 77 is proposed as Annex.zon, and the
// school keeps 185.3.
TEST_F(Variants, LeaveLoadsOfAnEarlierVersionToTheDesignThatTheyDoNotName)
{
    const QString school = "work files/School bores.kvn";
    ASSERT_TRUE(QFile::rename(folder.path("work files/Harbour School.kvn"), folder.path(school)));
    DesignWindow &office = openNextDay("work files/Harbour Office.kvn");
    dialogs.file(folder.path("zones/Harbour School.zon"));
    click(*office.LoadsHome, "LOOpenCommand");
    korvane->activate(&office);
    dialogs.file(folder.path("work files/Annex.kvn"));
    choose("mnuFileSaveAs");
    enter(*office.LoadsHome, afternoonCooling, "77");
    korvane->activate(&office);
    expectZonesSavedAs("zones/Annex.zon");
    choose("mnuFileSave");
    EXPECT_EQ(load(openNextDay(school)), "185.3");
}

TEST_F(Variants, WithoutLoadsOpenOutOfDateUntilTheyGetSome)
{
    for (const QString name : {"New Client", "Harbour Office"}) { // a copy, then the office's own file
        SCOPED_TRACE(qPrintable(name));
        const QString file = "work files/" + name + ".kvn";
        DesignWindow &office = openNextDay("work files/Harbour Office.kvn");
        LoadsWindow &zones = *office.LoadsHome;
        // Leaves the design without zones. What is saved next must not bring back the 13.4 of the
        // former file.
        click(zones, "LOClearCommand");
        if (name == "New Client") {
            korvane->activate(&office);
            dialogs.file(folder.path(file));
            choose("mnuFileSaveAs");
        } else { // otherwise, the design is saved when it closes
            expectQuestion("Save Harbour Office.kvn before closing?");
            EXPECT_TRUE(office.parentWidget()->close());
        }

        DesignWindow &copy = openNextDay(file); // opens without a message
        EXPECT_FALSE(copy.resultsCurrent());
        EXPECT_FALSE(copy.LoadsHome);
        // A loads window that is opened later doesn't belong to the design until it is linked, and
        // the link command needs the design in front.
        choose("mnuZoneManage");
        korvane->activate(&copy);
        choose("mnuLink");
        click(*copy.LoadsHome, "LONewCommand");
        enter(*copy.LoadsHome, afternoonCooling, "21");
        dialogs.file(folder.path("zones/" + name + " new.zon"));
        click(*copy.LoadsHome, "LOSaveCommand");
        // Only the loads were saved after the link was made, yet the design must open with them.
        // Its results stay out of date, as it was never calculated with the 21.
        DesignWindow &again = openNextDay(file); // the design itself wasn't saved
        EXPECT_EQ(load(again), "21.0");
        EXPECT_FALSE(again.resultsCurrent());
    }
}

// On the second day, a new design would be called Borehole Design Project #1 again. Since files of
// this name exist by then, a 2 is added for both the zones and the design, and the loads 11 and 22
// stay apart.
TEST_F(Variants, AndNewProjectsTakeNoNameThatThereIs)
{
    const QString first = "Borehole Design Project #1", second = first + " 2";
    for (const auto &[name, load] : {std::pair(first, "11"), {second, "22"}}) {
        nextDay();
        choose("mnuZoneManage");
        ChildWindow &zones = *korvane->active();
        click(zones, "LONewCommand");
        enter(zones, afternoonCooling, load);
        choose("NewBorehole");
        choose("mnuLink");
        expectZonesSavedAs("zones/" + name + ".zon");
        expectFileDialog("work files/" + name + ".kvn");
        choose("mnuFileSave");
    }
    EXPECT_EQ(load(openNextDay("work files/" + first + ".kvn")), "11.0");
    EXPECT_EQ(load(openNextDay("work files/" + second + ".kvn")), "22.0");
}

// The calculation uses 11, but 50 is entered before the first save. The first file must get the
// 50, and a later copy with 22 must not change it.
TEST_F(Variants, LeaveADesignTheLoadsThatWereChangedBeforeItsFirstSave)
{
    const QString first = "Borehole Design Project #1", file = "work files/" + first + ".kvn";
    choose("mnuZoneManage");
    LoadsWindow &loads = dynamic_cast<LoadsWindow &>(*korvane->active());
    click(loads, "LONewCommand");
    enter(loads, afternoonCooling, "11");
    choose("NewBorehole");
    choose("mnuLink");
    DesignWindow &bores = design();
    // The new zone has a load but no hours, so the calculation brings up this message.
    expectQuestion("no annual full-load hours", QMessageBox::Ok);
    runCalculation(bores);
    enter(loads, afternoonCooling, "50");
    korvane->activate(&bores);
    expectZonesSavedAs("zones/" + first + ".zon");
    expectFileDialog(file);
    choose("mnuFileSave");

    dialogs.file(folder.path("work files/Annex.kvn"));
    choose("mnuFileSaveAs");
    // The design is now Annex, though its loads still come from the file of the first project.
    // This change must therefore be proposed under the name of Annex.
    enter(loads, afternoonCooling, "22");
    korvane->activate(&bores);
    expectZonesSavedAs("zones/Annex.zon");
    choose("mnuFileSave");
    EXPECT_EQ(load(openNextDay(file)), "50.0"); // opens without a message
}

// Closing the loads window empties the zones of the design. A save in this state must not write
// the loss of the link into the file: the next day the design opens with the right kind of loads
// window and with current results.
TEST_F(Variants, KeepTheirLinkWhenTheLoadsWindowIsClosed)
{
    for (const auto &[name, window] : {std::pair("Harbour Office", "frmZoneManage"), {"Harbour School", "frmAvgBlock"},
                                       {"Harbour Lawn", "frmZoneManage"}}) {
        const QString file = QString("work files/%1.kvn").arg(name);
        openNextDay(file).LoadsHome->parentWidget()->close();
        EXPECT_TRUE(design().document().ZoneList.empty());
        choose("mnuFileSave");
        DesignWindow &again = openNextDay(file);
        EXPECT_TRUE(again.resultsCurrent()) << name;
        ASSERT_TRUE(again.LoadsHome) << name;
        EXPECT_EQ(again.LoadsHome->objectName(), window);
    }
}

// Harbour Lawn uses the loads of Harbour Office but has an inlet temperature of its own, 85. When
// the office's load becomes 50, the lawn must take over the load and keep its temperature.
TEST_F(Variants, FollowTheLoadsOfAnotherDesignAtTemperaturesOfTheirOwn)
{
    const QString file = "work files/Harbour Lawn.kvn";
    enter(openNextDay(file), "FLInletTempText(0)", "85");
    choose("mnuFileSave"); // asks no question
    enter(*openNextDay("work files/Harbour Office.kvn").LoadsHome, afternoonCooling, "50");
    korvane->activate(korvane->window("frmBHDesign"));
    expectZonesSavedAs("zones/Harbour Office.zon");
    choose("mnuFileSave");
    DesignWindow &lawn = openNextDay(file, true);
    EXPECT_EQ(load(lawn), "50.0");
    EXPECT_EQ(lawn.document().inletTemp[cooling], 85);
    // Taking over loads isn't a change to them, so nobody should be asked to save them again.
    EXPECT_FALSE(lawn.LoadsHome->document().modified);
}

// Three designs share one loads window. The lawn follows the office's file, while the basin has an
// unsaved load of 20 that it must not lose when the office saves 60.
TEST_F(Variants, TakeInTheLoadsThatAnotherOpenDesignHasSaved)
{
    DesignWindow &lawn = openNextDay("work files/Harbour Lawn.kvn");
    enter(lawn, "FLInletTempText(0)", "85");
    DesignWindow &basin = openBeside("work files/Harbour Basin.kvn");
    LoadsWindow &loads = *basin.LoadsHome;
    enter(loads, afternoonCooling, "20");

    openBeside("work files/Harbour Office.kvn");
    // The window is the one the basin used above, but it shows the office's zones now, so this
    // entry changes the office and not the basin.
    enter(loads, afternoonCooling, "60"); // more than its heat pump covers
    expectFileDialog("zones/Harbour Office.zon");
    click(loads, "LOSaveCommand");

    korvane->activateWindow();
    QCoreApplication::processEvents();
    // Clicks the button without activating the lawn beforehand. The click itself must bring the
    // lawn to the front, and the new loads must be taken in before the calculation reads them.
    QTest::mouseClick(&child(lawn, "CACalculateCommand(1)"), Qt::LeftButton); // from another window
    EXPECT_EQ(korvane->active(), &lawn);
    EXPECT_TRUE(waitFor([&] { return lawn.resultsCurrent(); }));
    EXPECT_EQ(load(lawn), "60.0");
    EXPECT_NEAR(lawn.results().peakLoad[cooling], 190, 0.05);
    EXPECT_EQ(lawn.document().inletTemp[cooling], 85);
    choose("mnuFileSave"); // without a question: these are the office's loads
    // The basin's 20 was never saved, so it can only come back from what the open design has kept.
    korvane->activate(&basin);
    EXPECT_EQ(load(basin), "20.0"); // its own
    EXPECT_TRUE(openNextDay("work files/Harbour Lawn.kvn").resultsCurrent());
}

// Both designs have the same temperatures and flow rate here, so a heat pump chosen for one also
// suits the other. It must be taken over when the loads changed as well and when nothing but the
// number of units did.
TEST_F(Variants, TakeInTheHeatPumpsThatWereChosenForTheSameTemperatures)
{
    const QString file = "work files/Harbour Lawn.kvn";
    DesignWindow &lawn = openNextDay(file), &office = openBeside("work files/Harbour Office.kvn");
    LoadsWindow &loads = *office.LoadsHome;
    // The same metric flow rate goes into both designs. Rounding in the file must not make them
    // look different, or the pumps would not be taken over.
    for (DesignWindow *design : {&lawn, &office}) {
        korvane->activate(design);
        choose("Metric");
        enter(*design, "FLFlowRateText", "0.06"); // has more digits in English units than a file stores
    }
    for (const bool otherLoad : {true, false}) {
        korvane->activate(&office);
        if (otherLoad) {
            enter(loads, afternoonCooling, "20");
            click(loads, "LOAutoSelectCommand");
        } else {
            enter(loads, "LONumberOfUnitsText(0)", "3");
        }
        expectFileDialog("zones/Harbour Office.zon");
        click(loads, "LOSaveCommand");
        // A copy of the office's pump, because the shared window turns to other zones when the
        // lawn is activated.
        const MiniPump chosen = office.document().ZoneList[0].pump;
        korvane->activate(&lawn);
        const MiniPump &taken = lawn.document().ZoneList[0].pump;
        // Name and number are joined, so one comparison covers both rounds: another model in the
        // first and 3 units in the second.
        EXPECT_EQ(taken.name + QString::number(taken.number), chosen.name + QString::number(chosen.number));
        EXPECT_FALSE(lawn.resultsCurrent());
    }
    runCalculation(lawn);
    choose("mnuFileSave");
    EXPECT_TRUE(openNextDay(file).resultsCurrent());
}

// The annex is a copy of the school and uses the same loads file. Its inlet temperature of 85
// differs, yet it must take over the two units that are chosen for the average block, and keep the
// 85.
TEST_F(Variants, OfAnAverageBlockTakeInItsHeatPumpsAtTemperaturesOfTheirOwn)
{
    const QString school = "work files/Harbour School.kvn", copy = "work files/Annex.kvn";
    ASSERT_TRUE(QFile::copy(folder.path(school), folder.path(copy)));
    DesignWindow &annex = openNextDay(copy);
    enter(annex, "FLInletTempText(0)", "85");
    LoadsWindow &loads = *openBeside(school).LoadsHome;
    click(loads, "LOSelectCommand");
    pickEntry(loads, "LOPumpNameCombo", "AL300");
    enter(loads, "LONumberOfUnitsText(1)", "2");
    click(loads, "LOSelectPumpCommand");
    expectFileDialog("zones/Harbour School.zon");
    click(loads, "LOSaveCommand");
    korvane->activate(&annex);
    EXPECT_EQ(annex.document().ZoneList[0].pump.number, 2);
    EXPECT_EQ(annex.document().inletTemp[cooling], 85);
}

// A renamed series is still the same heat pump. The annex must go on following the loads file,
// though the file holds the former name for a while, and must tell a mere renaming from a pump
// that somebody chose.
TEST_F(Variants, FollowTheLoadsThoughTheirHeatPumpsAreRenamed)
{
    const QString school = "work files/Harbour School.kvn", copy = "work files/Annex.kvn";
    ASSERT_TRUE(QFile::copy(folder.path(school), folder.path(copy)));
    DesignWindow &annex = openNextDay(copy), &first = openBeside(school);
    LoadsWindow &loads = *first.LoadsHome;
    // Queues the file dialog, with the question about replacing the existing file, before the
    // click that opens it.
    const auto saveLoad = [&](const char *load) {
        enter(loads, afternoonCooling, load);
        expectFileDialog("zones/Harbour School.zon");
        click(loads, "LOSaveCommand");
    };
    saveLoad("111");
    choose("EditAdd");
    ChildWindow &catalogue = *korvane->active();
    pickEntry(catalogue, "MfgCombo", " Aldermoor");
    pickEntry(catalogue, "SeriesCombo", " Air 8-25");
    const auto renameSeries = [&catalogue](const char *name) {
        click(catalogue, "EditSeriesCommand");
        enter(catalogue, "SeriesInfoText(0)", name);
        click(catalogue, "ProceedCommand");
    };
    // Opens the monthly loads, changes one value and cancels. This has to put the loads back as
    // they were, including whether they count as changed.
    const auto changeMonthsAndCancel = [&loads] {
        click(loads, monthlyLoadsButton);
        enter(loads, "txtHoursAtPeak(0)", "7");
        click(loads, "cmdImport(2)");
    };
    renameSeries("Large");

    korvane->activate(&annex);
    EXPECT_EQ(load(annex), "111.0");
    EXPECT_EQ(annex.document().ZoneList[0].pump.seriesName, "Large"); // the file still has the former name
    EXPECT_TRUE(annex.document().differsFromFile());
    changeMonthsAndCancel();

    korvane->activate(&first);
    // This save writes the new series name to the file, so afterwards the file and the annex agree
    // again.
    saveLoad("112");
    korvane->activate(&annex);
    EXPECT_EQ(load(annex), "112.0");
    EXPECT_FALSE(annex.document().differsFromFile()); // so nobody is asked to save these loads

    // Another heat pump that was chosen after a renaming is still an unsaved change.
    renameSeries("Larger");
    click(loads, "LOSelectCommand");
    pickEntry(loads, "LOPumpNameCombo", "AL240");
    click(loads, "LOSelectPumpCommand");
    // Cancelling must restore a state that was already changed: the AL240 is unsaved, and the mark
    // for it may not get lost.
    changeMonthsAndCancel();
    EXPECT_TRUE(annex.document().modified);
}

// The loads window holds zones that were opened by hand and are unsaved when the lawn becomes
// active. They are saved on the way, into the very file that the lawn uses, so the lawn must read
// it after this save and not before.
TEST_F(Variants, TakeInTheLoadsThatAreSavedWhenTheLoadsWindowTurnsToThem)
{
    const QString zones = "zones/Harbour Office.zon";
    DesignWindow &lawn = openNextDay("work files/Harbour Lawn.kvn");
    DesignWindow &basin = openBeside("work files/Harbour Basin.kvn");
    expectQuestion("Save Harbour Basin.kvn before closing?", QMessageBox::No);
    basin.parentWidget()->close();
    LoadsWindow &loads = *lawn.LoadsHome;
    korvane->activate(&loads);
    EXPECT_FALSE(korvane->command("mnuUnlink")->isEnabled()); // the window doesn't show the zones of the lawn
    dialogs.file(folder.path(zones));
    click(loads, "LOOpenCommand");
    enter(loads, afternoonCooling, "60");
    expectQuestion("Save Harbour Office.zon before closing?");
    expectFileDialog(zones);
    // Brings up the two answers that are queued above: the window has to let go of its changed
    // zones before it can show those of the lawn.
    korvane->activate(&lawn);
    EXPECT_EQ(load(lawn), "60.0");
    EXPECT_FALSE(lawn.resultsCurrent());
    EXPECT_TRUE(korvane->command("mnuUnlink")->isEnabled());
}

// Whether results are current depends on what the loads are and not on whether they were ever
// changed. With 60 the lawn is out of date; with 13.4 and the former heat pump it is current
// again, without a calculation.
TEST_F(Variants, AreCurrentAgainAfterTheFormerLoadsWerePutBack)
{
    DesignWindow &lawn = openNextDay("work files/Harbour Lawn.kvn");
    DesignWindow &office = openBeside("work files/Harbour Office.kvn");
    for (const QString gain : {"60", "13.4"}) { // the first one needs a larger heat pump
        korvane->activate(&office);
        enter(*office.LoadsHome, afternoonCooling, gain);
        expectFileDialog("zones/Harbour Office.zon");
        click(*office.LoadsHome, "LOSaveCommand");
        korvane->activate(&lawn);
        EXPECT_EQ(lawn.resultsCurrent(), gain == "13.4") << qPrintable(gain);
    }
}

// Neither design has a file here. The trenches must still take in the 30 that is saved from the
// other window, and keep their 85.
TEST_F(Variants, ThatAreNewFollowTheLoadsAtTemperaturesOfTheirOwn)
{
    choose("mnuZoneManage");
    dialogs.file(folder.path("zones/Library Annex.zon"));
    click(*korvane->active(), "LOOpenCommand");
    choose("NewBorehole");
    choose("mnuLink");
    DesignWindow &bores = design();
    choose("NewHorizontal");
    choose("mnuLink");
    DesignWindow &trenches = design();
    enter(trenches, "FLInletTempText(0)", "85");

    korvane->activate(&bores);
    enter(*bores.LoadsHome, afternoonCooling, "30");
    expectFileDialog("zones/Library Annex.zon");
    click(*bores.LoadsHome, "LOSaveCommand");
    korvane->activate(&trenches);
    EXPECT_EQ(load(trenches), "30.0");
    EXPECT_EQ(trenches.document().inletTemp[cooling], 85);
}

// After the unlinking, the window still names Harbour Office.zon, but those loads belong to the
// office. A changed load must therefore be saved as Untitled, and the office keeps 13.4.
TEST_F(Variants, ThatAreUnlinkedLeaveTheFormerProjectItsLoads)
{
    const QString file = "work files/Harbour Lawn.kvn", unsaved = "Save Untitled.zon before closing?";
    DesignWindow &lawn = openNextDay(file);
    LoadsWindow &zones = *lawn.LoadsHome;
    choose("mnuUnlink");
    EXPECT_EQ(child<QLineEdit>(zones, "LOWorkingZoneText").text(), "Harbour Office.zon");
    enter(zones, afternoonCooling, "50");
    // Cancel must stop the closing, so close() returns false and the zones stay open for the next
    // step.
    expectQuestion(unsaved, QMessageBox::Cancel);
    EXPECT_FALSE(zones.parentWidget()->close());

    // Opening the office needs the shared window, so the unsaved zones are asked about after the
    // file was chosen.
    dialogs.file(folder.path("work files/Harbour Office.kvn"));
    expectQuestion(unsaved);
    expectFileDialog("zones/Untitled.zon");
    choose("mnuFileOpen");
    EXPECT_EQ(load(design()), "13.4");
}

// The new design is linked and unlinked without ever being saved. Loads that the user opened by
// hand then keep their file name, while those that came with the office's design become Untitled.
TEST_F(Variants, ThatNeverGotAFileLeaveLoadsOpenedByHandTheirFile)
{
    for (const bool byHand : {true, false}) {
        if (byHand) {
            choose("mnuZoneManage");
            dialogs.file(folder.path("zones/Harbour Office.zon"));
            click(*korvane->active(), "LOOpenCommand");
        } else {
            openNextDay("work files/Harbour Office.kvn");
        }
        choose("NewBorehole");
        choose("mnuLink");
        LoadsWindow &zones = *design().LoadsHome;
        choose("mnuUnlink");
        enter(zones, afternoonCooling, "50");
        expectQuestion(QString("Save %1.zon before closing?").arg(byHand ? "Harbour Office" : "Untitled"),
                       QMessageBox::Cancel);
        EXPECT_FALSE(zones.parentWidget()->close());
    }
}

// The loads exist only in the open window once their file is renamed. The program must offer to
// write them again, both on closing and when the design is saved under a new name.
TEST_F(Variants, AskForLoadsWhoseFileIsGone)
{
    const QString office = "work files/Harbour Office.kvn", zones = folder.path("zones/Harbour Office.zon");
    const QString gone = "The file of these loads was removed";
    DesignWindow &first = openNextDay(office);
    choose("mnuFileSave"); // asks no question
    ASSERT_TRUE(QFile::rename(zones, folder.path("zones/renamed")));
    // With No, the design is saved without its loads. The second save right after it must not
    // repeat the question.
    expectQuestion(gone, QMessageBox::No);
    choose("mnuFileSave");
    choose("mnuFileSave"); // asks only once, and again when the design closes
    expectQuestion("Save Harbour Office.kvn before closing?");
    expectQuestion(gone);
    expectFileDialog("zones/Harbour Office.zon");
    EXPECT_TRUE(first.parentWidget()->close());
    EXPECT_EQ(load(openNextDay(office)), "13.4");

    dialogs.file(folder.path("work files/Annex.kvn"));
    ASSERT_TRUE(QFile::remove(zones));
    expectQuestion(gone);
    expectFileDialog("zones/Annex.zon");
    choose("mnuFileSaveAs");
    EXPECT_EQ(load(openNextDay("work files/Annex.kvn")), "13.4");
}

// The design file or the zone file is changed from outside while the design is open. Saving loads
// may then not write into the design file, as this would overwrite the work of somebody else.
TEST_F(Variants, OfAColleagueKeepTheirLoads)
{
    const QString office = folder.path("work files/Harbour Office.kvn");
    for (const QString &changed : {office, folder.path("zones/Harbour Office.zon")}) {
        DesignWindow &mine = openNextDay("work files/Harbour Office.kvn");
        // The line breaks are part of the search text, so only a line that is exactly 13.4 is
        // replaced. The line break at the end changes the file even if there is no such line.
        writeFile(changed, contentOf(changed)->replace("\r\n13.4\r\n", "\r\n14\r\n") + "\r\n"); // done by the colleague
        // Read after the change from outside, so it is this state that both saves have to leave
        // alone.
        const std::optional<QByteArray> design = contentOf(office);
        enter(*mine.LoadsHome, afternoonCooling, "50");
        dialogs.file(folder.path("zones/mine.zon"));
        click(*mine.LoadsHome, "LOSaveCommand");
        EXPECT_EQ(contentOf(office), design) << qPrintable(changed);
        enter(*mine.LoadsHome, afternoonCooling, "51"); // saves again, now to the new file
        expectFileDialog("zones/mine.zon");
        click(*mine.LoadsHome, "LOSaveCommand");
        EXPECT_EQ(contentOf(office), design) << qPrintable(changed);
        // Makes room for the second round, in which the file must be new again, or the dialog
        // would ask whether to replace it.
        ASSERT_TRUE(QFile::remove(folder.path("zones/mine.zon")));
    }
}

// The office's file gets a load of 14 while the lawn is open with 13.4. The lawn's own 50 must not
// replace it, so a file with the lawn's name is proposed, and the lawn finds it again although
// only the loads were saved.
TEST_F(Variants, OpenWithLoadsOfTheirOwnThoughTheFormerProjectsWereChangedFirst)
{
    const QString file = "work files/Harbour Lawn.kvn", zones = folder.path("zones/Harbour Office.zon");
    DesignWindow &lawn = openNextDay(file);
    writeFile(zones, contentOf(zones)->replace("\r\n13.4\r\n", "\r\n14\r\n"));
    enter(*lawn.LoadsHome, afternoonCooling, "50");
    expectFileDialog("zones/Harbour Lawn.zon");
    click(*lawn.LoadsHome, "LOSaveCommand");
    EXPECT_EQ(load(openNextDay(file)), "50.0"); // the design itself wasn't saved
}

// The office was calculated with 13.4, but its window shows 50 when a second design is linked. The
// answer decides who gets the change: with Yes both have 50 and the office is out of date, with No
// the office goes back to 13.4, its former pump and its current results.
TEST_F(Variants, AndNextProjectsLeaveAnOpenDesignTheLoadsOfItsFile)
{
    for (const bool isForBoth : {false, true}) {
        DesignWindow &office = openNextDay("work files/Harbour Office.kvn");
        const QString formerPump = office.document().ZoneList[0].pump.name;
        enter(*office.LoadsHome, afternoonCooling, "50");
        click(*office.LoadsHome, "LOAutoSelectCommand");
        choose("NewHorizontal");
        DesignWindow &next = design();
        expectQuestion("These loads were changed since Harbour Office.kvn was calculated.",
                       isForBoth ? QMessageBox::Yes : QMessageBox::No);
        choose("mnuLink");
        EXPECT_EQ(load(next), "50.0");
        korvane->activate(&office);
        EXPECT_EQ(load(office), isForBoth ? "50.0" : "13.4");
        EXPECT_EQ(office.document().ZoneList[0].pump.name == formerPump, !isForBoth);
        EXPECT_EQ(office.resultsCurrent(), !isForBoth);
        // Makes sure within each round that the question was really asked, so that an unused
        // answer can't slip into the next round.
        EXPECT_TRUE(dialogs.done());
    }
}

// Counterpart of the test above: no answer is queued, so no question may come. The loads are those
// of the file in the first round and those of a fresh calculation, with 12.0, in the second.
TEST_F(Variants, WithTheLoadsOfTheFileOrOfTheLastCalculationAreLinkedWithoutAQuestion)
{
    for (const QString load : {"13.4", "12.0"}) {
        DesignWindow &office = openNextDay("work files/Harbour Office.kvn");
        if (load != "13.4") {
            enter(*office.LoadsHome, afternoonCooling, load);
            runCalculation(office);
        }
        // These three entries make the results out of date without changing a load, so they are no
        // reason to ask about the loads.
        enter(office, "FLInletTempText(1)", "50");
        enter(*office.LoadsHome, "LOZoneReferenceText", "Ground floor");
        enter(*office.LoadsHome, "HPLoadInletText(0)", "75");
        ASSERT_FALSE(office.resultsCurrent());
        const QString pump = office.document().ZoneList[0].pump.name;
        korvane->activate(&office);
        choose("NewHorizontal");
        choose("mnuLink");
        EXPECT_EQ(this->load(design()), load);
        korvane->activate(&office);
        EXPECT_EQ(this->load(office), load);
        EXPECT_EQ(office.document().ZoneList[0].pump.name, pump);
    }
}

// A failed calculation must not count as one that used these loads. The 900 is still an
// unconfirmed change, so the question comes, and No brings back the 13.4.
TEST_F(Variants, AskAboutLoadsForWhichTheCalculationFailed)
{
    DesignWindow &office = openNextDay("work files/Harbour Office.kvn");
    // With a fixed size of the field, the load of 900 can be too much for it, which lets the
    // calculation fail.
    click(office, "PALengthModeOption(0)");
    enter(*office.LoadsHome, afternoonCooling, "900");
    dialogs.anyMessage(QMessageBox::Ok); // the heat pumps are too small
    dialogs.anyMessage(QMessageBox::Ok); // the calculation has failed
    runCalculation(office);
    choose("NewHorizontal");
    expectQuestion("These loads were changed", QMessageBox::No);
    choose("mnuLink");
    korvane->activate(&office);
    EXPECT_EQ(load(office), "13.4");
}

// The entering temperature for the loads and the heat pump are changed along with the load. No
// must put the former pump back as well, and not merely the 13.4.
TEST_F(Variants, GetNoHeatPumpsOfTheNextProjectWithTheirLoads)
{
    DesignWindow &office = openNextDay("work files/Harbour Office.kvn");
    const QString formerPump = office.document().ZoneList[0].pump.name;
    enter(*office.LoadsHome, "LOInletTempText(0)", "80");
    enter(*office.LoadsHome, afternoonCooling, "50");
    click(*office.LoadsHome, "LOAutoSelectCommand");
    ASSERT_NE(office.document().ZoneList[0].pump.name, formerPump);
    choose("NewHorizontal");
    expectQuestion("These loads were changed", QMessageBox::No);
    choose("mnuLink");
    EXPECT_EQ(office.document().ZoneList[0].pump.name, formerPump);
}

// The calculation arrives at other temperatures than the entered 35 for which the pumps were
// chosen. Opening the file must neither choose nor rate the pumps anew, or the capacity would
// change and the results would no longer be current.
TEST_F(Variants, KeepTheHeatPumpsThatWereChosenBeforeTheirLengthWasFixed)
{
    const QString file = "work files/Harbour Lawn.kvn";
    DesignWindow &lawn = openNextDay(file);
    enter(lawn, "FLInletTempText(1)", "35");
    click(lawn, "PALengthModeOption(0)"); // fixes the size of the field, so other temperatures result
    runCalculation(lawn);
    ASSERT_TRUE(lawn.resultsCurrent());
    // A copy, as the window with these results is gone after the next opening.
    const Sides<double> capacity = lawn.results().totalCapacity;
    choose("mnuFileSave");
    DesignWindow &again = openNextDay(file);
    EXPECT_TRUE(again.resultsCurrent());
    EXPECT_NEAR(again.results().totalCapacity[cooling], capacity[cooling], 1e-6);
}

// A case in which a design's file is moved, renamed or deleted, though a second design uses its loads.
struct Step {
    const char *name;
    QList<QStringList> moves; // files to move: {from, to}
    // The files of the two designs afterwards, and the zone file that is proposed when the second design gets loads of
    // its own.
    QString first, second, proposed;
    // Empty unless the first design is saved under this name and its former file is then deleted.
    QString savedAs = {};
};
// GoogleTest calls this function to print the parameter, so a failure shows the name of the step.
static void PrintTo(const Step &step, std::ostream *out) { *out << step.name; }

// The parameter is a step and whether the files are used as shipped. If not, the office's load is
// changed to 14 and saved first.
class GoneDesign : public Variants, public testing::WithParamInterface<std::tuple<Step, bool>>
{
};

// The first design is the office and the second the lawn, which uses the office's loads. Whatever
// happens to the files, the lawn must open with the office's loads, its change to 50 must go to a
// new file, and the office must keep what it had.
TEST_P(GoneDesign, LosesNoLoadsToTheOneThatFollowedThem)
{
    const auto &[step, shipped] = GetParam();
    const QString office = "work files/Harbour Office.kvn", before = shipped ? "13.4" : "14.0";
    ASSERT_TRUE(QDir().mkdir(folder.path("job")));
    DesignWindow &first = openNextDay(office);
    if (!shipped) {
        enter(*first.LoadsHome, afternoonCooling, "14");
        korvane->activate(&first);
        expectZonesSavedAs("zones/Harbour Office.zon");
    }
    choose("mnuFileSave");
    if (!step.savedAs.isEmpty()) {
        dialogs.file(folder.path(step.savedAs));
        choose("mnuFileSaveAs");
        EXPECT_TRUE(QFile::remove(folder.path(office)));
    }
    // The files are moved behind the program's back, after everything was saved.
    for (const QStringList &move : step.moves)
        ASSERT_TRUE(QFile::rename(folder.path(move[0]), folder.path(move[1])));

    // The lawn was calculated with 13.4. If the office has saved 14 since then, opening the lawn
    // shows the notice about other loads.
    DesignWindow &second = openNextDay(step.second, !shipped);
    EXPECT_EQ(load(second), before);
    enter(*second.LoadsHome, afternoonCooling, "50");
    korvane->activate(&second);
    expectZonesSavedAs(step.proposed);
    choose("mnuFileSave");
    // True for the two steps that end with Annex.kvn. Together with the changed load, the first
    // design then opens with the notice too.
    const bool renamed = !step.first.endsWith("Harbour Office.kvn");
    // Opened after the lawn has saved its 50, so a lawn that wrote to the shared file would be
    // found out here.
    EXPECT_EQ(load(openNextDay(step.first, renamed && !shipped)), before);
    EXPECT_EQ(load(openNextDay(step.second)), "50.0");
}

// Each list is a pair of the former and the new place, so index 1 is where the file lies after the
// move.
static const QStringList officeMoves{"work files/Harbour Office.kvn", "job/Harbour Office.kvn"},
    lawnMoves{"work files/Harbour Lawn.kvn", "job/Harbour Lawn.kvn"},
    zonesMove{"zones/Harbour Office.zon", "job/Harbour Office.zon"};

// Four steps, each with and without shipped files, make eight tests. If the zone file moves along,
// the lawn's own loads are proposed beside it in job, otherwise in zones.
INSTANTIATE_TEST_SUITE_P(
    Steps, GoneDesign,
    testing::Combine(testing::Values(Step{"PassedOnWithAll", {officeMoves, lawnMoves, zonesMove}, officeMoves[1],
                                          lawnMoves[1], "job/Harbour Lawn.zon"},
                                     Step{"Moved", {officeMoves, lawnMoves}, officeMoves[1], lawnMoves[1],
                                          "zones/Harbour Lawn.zon"},
                                     Step{"Renamed", {{officeMoves[0], "work files/Annex.kvn"}}, "work files/Annex.kvn",
                                          lawnMoves[0], "zones/Harbour Lawn.zon"},
                                     Step{"SavedAnewAndDeleted", {}, "work files/Annex.kvn", lawnMoves[0],
                                          "zones/Harbour Lawn.zon", "work files/Annex.kvn"}),
                     testing::Bool()),
    [](const auto &cases) {
        // Gives names such as Renamed and RenamedAsShipped. GoogleTest needs them to be unique and
        // free of spaces.
        return std::get<0>(cases.param).name + std::string(std::get<1>(cases.param) ? "AsShipped" : "");
    });
