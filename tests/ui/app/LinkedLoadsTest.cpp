/*
 * Drives the whole program through its windows to check which loads are shown, asked for, saved
 * and calculated when several designs share one loads window. Activating a linked design brings
 * its zones into that window, so the tests activate a design first and then read or type loads. An
 * expected dialog is put into the dialog script before the action that opens it, in the order in
 * which the dialogs appear. The last two tests work with the average block window, where months
 * that are being typed count separately from the loads already taken over.
 */
#include "core/base/Folders.h"
#include "support/LoadsControls.h"
#include "support/OpenProgram.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/loads/frmZoneManage.h"

#include <QDir>
#include <QFile>
#include <QListWidget>

// Two borehole designs that share one zone manager. It shows the zones of the active design. Neither design has been
// saved.
class LinkedLoads : public OpenProgram
{
protected:
    // When this ends, the zone manager is the active window and shows 22, the load of the second
    // design, because that one was linked last. Tests that type loads at once therefore change the
    // second design.
    LinkedLoads()
    {
        zones = &open<LoadsWindow>("mnuZoneManage");
        click(*zones, "LONewCommand");
        first = newDesign("11");
        second = newDesign("22");
    }
    // The new design must be the active window when "mnuLink" is chosen, as the command has no
    // other hint which design to link. The load is typed after that, so it goes to the new design
    // and the other one keeps its own: 11 for the first and 22 for the second.
    ChildWindow *newDesign(const char *load)
    {
        ChildWindow *design = &open("NewBorehole");
        choose("mnuLink");
        korvane.activate(zones);
        enter(*zones, afternoonCooling, load);
        // A load without hours would bring the ZonesWithoutHours warning when the design is
        // calculated, and tests that don't expect it would fail.
        enter(*zones, "LOHoursText(0)", "1000");
        return design;
    }
    // The box shows one decimal, so a typed "11" is read back as "11.0".
    QString load() const { return child<QLineEdit>(*zones, afternoonCooling).text(); }
    // Expects a question and answers it. Checks which load the zone manager shows at that moment.
    void expectQuestion(const QString &question, const QString &load, QMessageBox::StandardButton answer)
    {
        // The script runs this later, when the dialog opens and this method has long returned. So
        // the texts are captured by value. The parameter hides the method of the same name, hence
        // this->load() below.
        dialogs.dialog("QMessageBox", [=, this](QDialog &dialog) {
            auto &box = dynamic_cast<QMessageBox &>(dialog);
            EXPECT_EQ(box.text(), question);
            EXPECT_EQ(this->load(), load);
            // The click comes last, because the answer can change the zones that are shown.
            box.button(answer)->click();
        });
    }
    void expectSaveQuestion(const QString &file, const QString &load, QMessageBox::StandardButton answer)
    {
        expectQuestion("Save " + file + " before closing?", load, answer);
    }
    // Expects the question that is asked when the zone manager closes.
    void expectClosingQuestion(const QString &design, const QString &load, QMessageBox::StandardButton answer)
    {
        // The file name is that of the design with another ending: "b.kvn" gives "Save b.zon
        // before closing?" and "These are the loads of b.kvn." A design without a file keeps its
        // full title before ".zon".
        expectQuestion("Save " + withoutEnding(design) + ".zon before closing?\n\nThese are the loads of " + design
                           + '.',
                       load, answer);
    }

    // The loads typed here belong to whichever linked design was active last, not to the window
    // itself.
    LoadsWindow *zones;
    ChildWindow *first, *second;
};

// The zones on display are asked for first, then those of the other design. For its question the
// zone manager switches to the other zones, which is why 11.0 is expected there. Cancel has to
// undo that switch.
TEST_F(LinkedLoads, TheZonesOfEachDesignAreAskedForWhenTheZoneManagerCloses)
{
    korvane.activate(first);
    EXPECT_EQ(load(), "11.0");
    korvane.activate(second);
    EXPECT_EQ(load(), "22.0");
    // Activating the zone manager itself doesn't change its zones. It keeps those of the second
    // design, which was active just before.
    korvane.activate(zones);
    expectClosingQuestion("Borehole Design Project #2", "22.0", QMessageBox::No);
    expectClosingQuestion("Borehole Design Project #1", "11.0", QMessageBox::Cancel);
    EXPECT_FALSE(zones->close());
    EXPECT_EQ(load(), "22.0"); // the zone manager still shows the same design
    expectClosingQuestion("Borehole Design Project #2", "22.0", QMessageBox::No); // asked again, as it is still unsaved
    expectClosingQuestion("Borehole Design Project #1", "11.0", QMessageBox::No);
    EXPECT_TRUE(zones->close());
}

TEST_F(LinkedLoads, OfTheActiveDesignAreShownAgainWhenTheEndOfTheProgramIsCancelled)
{
    // These windows have nothing to save. They are open so that the end of the test can check that
    // a cancelled end of the program hasn't closed them already.
    for (const char *tool : {"mnuEqvHours", "mnuMonthlyLoadsImport", "mnuTutorial"})
        choose(tool);
    // The third design is linked last, so its zones are on display and the zone manager is active.
    // Both must be so again after the cancel.
    ChildWindow *third = newDesign("33");
    // The end of the program goes through the designs in the order of their numbers and asks for
    // the design first, then for its zones. The third design is never reached, as the question for
    // the second is cancelled.
    expectSaveQuestion("Borehole Design Project #1", "11.0", QMessageBox::No);
    expectSaveQuestion("Borehole Design Project #1.zon", "11.0", QMessageBox::No);
    expectSaveQuestion("Borehole Design Project #2", "22.0", QMessageBox::Cancel);
    EXPECT_FALSE(korvane.close());
    EXPECT_EQ(load(), "33.0");
    EXPECT_EQ(zones->windowTitle(), "Zone Manager - Borehole Design Project #3");
    EXPECT_EQ(korvane.active(), zones);
    // The third design must still count as unsaved, or a later end of the program would drop it
    // without a question.
    EXPECT_TRUE(dynamic_cast<DesignWindow &>(*third).document().modified);
    for (const char *tool : {"frmEqvHoursCalc", "frmImport1", "frmBrowser"})
        EXPECT_TRUE(korvane.window(tool)) << tool;
}

TEST_F(LinkedLoads, ZonesOfOneFileAreSavedInTwoWhenTheZoneManagerCloses)
{
    const QString office = folder.path("zones/Harbour Office.zon");
    const QString owner = "\n\nThese are the loads of Borehole Design ";
    // Both designs open the same zone file and then get different loads, 11 and 22. One file can't
    // hold both, so closing has to end with two files.
    for (ChildWindow *design : {first, second}) {
        korvane.activate(design);
        korvane.activate(zones);
        dialogs.anyMessage(QMessageBox::No); // asks whether to save the former zones
        dialogs.file(office);
        click(*zones, "LOOpenCommand");
        enter(*zones, afternoonCooling, design == first ? "11" : "22");
    }
    ASSERT_TRUE(QFile::remove(folder.path("work files/Harbour Office.kvn"))); // so no design owns the zone file
    // The second design is on display and comes first. It may keep the name of the common file,
    // and the file dialog then asks before it replaces that file.
    expectQuestion("Save Harbour Office.zon before closing?" + owner + "Project #2.", "22.0", QMessageBox::Yes);
    dialogs.file(office);
    dialogs.message("Harbour Office.zon already exists.\nDo you want to replace it?", QMessageBox::Warning, "Save As",
                    QMessageBox::Yes);
    // The name offered for the first design is now made from its title, as the former file holds
    // the loads of the second design.
    expectQuestion("Save Borehole Design Project #1.zon before closing?" + owner + "Project #1.", "11.0",
                   QMessageBox::Yes);
    dialogs.file(folder.path("zones/one.zon"));
    EXPECT_TRUE(zones->close());
    // The documents keep the name of the zone file without its folder.
    EXPECT_EQ(dynamic_cast<DesignWindow &>(*first).document().workingZoneFile, "one.zon");
    EXPECT_EQ(dynamic_cast<DesignWindow &>(*second).document().workingZoneFile, "Harbour Office.zon");
}

// After the unlink, the 22 stays in the zone manager as zones without a design, and they are
// called "Untitled.zon". They are in the way of the zones of the first design.
TEST_F(LinkedLoads, ADesignCalculatesWithItsOwnZonesWhileOthersStayInTheZoneManager)
{
    korvane.activate(second);
    choose("mnuUnlink");
    // Cancel leaves the 22 in place, so the second question still finds it.
    for (int i = 0; i < 2; ++i) // asked when the window is activated, and again by Calculate
        expectSaveQuestion("Untitled.zon", "22.0", QMessageBox::Cancel);
    korvane.activate(first);
    auto &design = dynamic_cast<DesignWindow &>(*first);
    runCalculation(design);
    ASSERT_TRUE(design.resultsCurrent());
    // The first design has calculated with its own 11, although the zone manager still showed 22
    // at the last question.
    EXPECT_EQ(design.results().peakLoad[cooling], 11);
}

// The zones of the first design can't move into the zone manager while unsaved zones without a
// design are there. A cancelled question must therefore leave the design linked and its zones with
// it.
TEST_F(LinkedLoads, NoUnsavedZonesAreLostByUnlinkWhileOthersStayInTheZoneManager)
{
    korvane.activate(second);
    choose("mnuUnlink");
    expectSaveQuestion("Untitled.zon", "22.0", QMessageBox::Cancel);
    korvane.activate(first);
    expectSaveQuestion("Untitled.zon", "22.0", QMessageBox::Cancel);
    choose("mnuUnlink");
    // The cancelled unlink has changed nothing, so the document still has its one zone.
    EXPECT_EQ(dynamic_cast<DesignWindow &>(*first).document().zoneNumber(), 1);
    // With No, the 22 is given up. The unlink goes ahead and leaves the 11 in the zone manager.
    expectSaveQuestion("Untitled.zon", "22.0", QMessageBox::No);
    choose("mnuUnlink");
    EXPECT_EQ(load(), "11.0");
}

TEST_F(LinkedLoads, EachDesignWarnsOnceOfHeatPumpsThatAreTooSmallAndOfMissingHours)
{
    // Puts the expected warnings into the script and calculates. The check of dialogs.done() at
    // the end fails if an expected warning didn't come. The results must be current in spite of
    // the warnings, as these don't stop a calculation.
    const auto calculate = [this](ChildWindow *design, const std::vector<std::pair<Text, QString>> &told) {
        for (const auto &[text, zone] : told)
            dialogs.message(modResource::GetResString(text).arg(zone), QMessageBox::Warning);
        korvane.activate(design);
        runCalculation(*design);
        EXPECT_TRUE(dynamic_cast<DesignWindow &>(*design).resultsCurrent());
        EXPECT_TRUE(dialogs.done());
    };
    // The heat pumps are selected for a load of 30, and the load is doubled afterwards. In the
    // other order the selection would fit the 60 and there would be nothing to warn of.
    const auto overload = [this] {
        enter(*zones, afternoonCooling, "30");
        click(*zones, "LOAutoSelectCommand");
        enter(*zones, afternoonCooling, "60");
    };
    for (ChildWindow *design : {first, second}) {
        korvane.activate(design);
        overload();
    }
    // A warning that the first design has shown doesn't silence the same warning for the second,
    // even though both zones have the same name.
    calculate(first, {{Text::LoadsExceedPumps, "Zone 1 (Cooling)"}});
    calculate(second, {{Text::LoadsExceedPumps, "Zone 1 (Cooling)"}});
    // Nothing has changed since the first calculation, so it is silent now.
    calculate(first, {});
    // No hours were entered for heating, so the new load brings both warnings for that side. The
    // cooling side was reported before and isn't named again.
    enter(*zones, afternoonHeating, "60");
    calculate(first, {{Text::LoadsExceedPumps, "Zone 1 (Heating)"}, {Text::ZonesWithoutHours, "Zone 1 (Heating)"}});
    expectSaveQuestion("Borehole Design Project #1.zon", "60.0", QMessageBox::No);
    // The new zone is called "Zone 1" like the one that is cleared here, yet its cooling side is
    // reported again. Its hours are missing too, because overload doesn't enter them.
    click(*zones, "LOClearCommand");
    click(*zones, "LONewCommand");
    overload();
    calculate(first, {{Text::LoadsExceedPumps, "Zone 1 (Cooling)"}, {Text::ZonesWithoutHours, "Zone 1 (Cooling)"}});
    // With a second zone added, the messages name just that one, as the first was reported in the
    // calculation before.
    click(*zones, "LONewCommand");
    overload();
    calculate(first, {{Text::LoadsExceedPumps, "Zone 2 (Cooling)"}, {Text::ZonesWithoutHours, "Zone 2 (Cooling)"}});
    // The zone added last is selected, so the first must be selected before it can be removed.
    // Renumbering then gives the remaining zone the free number.
    child<QListWidget>(*zones, "LOZoneList").setCurrentRow(0);
    click(*zones, "LORemoveCommand");
    click(*zones, "LORenumberCommand");
    // The zone was called "Zone 2" before. So the messages come again with its new name.
    calculate(first, {{Text::LoadsExceedPumps, "Zone 1 (Cooling)"}, {Text::ZonesWithoutHours, "Zone 1 (Cooling)"}});
}

TEST_F(LinkedLoads, HeatPumpsAreReportedAgainIfTheyWereChangedAndAreStillTooSmall)
{
    // Heating gets hours too, so that the calculations below warn of heat pumps and not of missing
    // hours.
    enter(*zones, "LOHoursText(1)", "1000");
    enter(*zones, afternoonHeating, "10");
    // The heat pumps are selected for 22 and 10. The loads of 200 come afterwards and exceed them
    // on both sides.
    click(*zones, "LOAutoSelectCommand");
    enter(*zones, afternoonCooling, "200");
    enter(*zones, afternoonHeating, "200");
    click(*zones, "LONewCommand"); // a zone without loads
    // The values of the table are meant for the first zone, so it is selected again. The zone
    // without loads stays in the list and must not appear in any message.
    child<QListWidget>(*zones, "LOZoneList").setCurrentRow(0);
    const QString bothSides = "Zone 1 (Cooling), Zone 1 (Heating)", cooling = "Zone 1 (Cooling)", none;
    // The rows build on each other, as nothing is reset between them. A change of the number of
    // units is reported on both sides, even if it helps but not enough. The second capacity
    // changes cooling alone, so heating isn't repeated. A new reference or pump name changes
    // nothing that counts, and no message may come.
    const struct {
        const char *box, *typed;
        QString told;
    } rows[]{{"LONumberOfUnitsText(0)", "1", bothSides},
             {"LONumberOfUnitsText(0)", "2", bothSides},
             {"LOZoneReferenceText", "Library", none},
             {"LOCapacityText(0)", "80", bothSides}, // it is a Custom Pump now
             {"LOCapacityText(0)", "90", cooling},
             {"LOPumpNameText", "Own", none}};
    for (const auto &[box, typed, told] : rows) {
        enter(*zones, box, typed);
        if (!told.isEmpty())
            dialogs.message(modResource::GetResString(Text::LoadsExceedPumps).arg(told), QMessageBox::Warning);
        runCalculation(*second);
        EXPECT_TRUE(dialogs.done()) << box << ' ' << typed;
    }
}

TEST_F(LinkedLoads, AnEnteredHeatPumpThatLacksCapacityOrPowerIsReported)
{
    // A COP without a capacity lacks the capacity, and a capacity without a COP lacks the power. A
    // warning of either kind leaves the results current.
    const struct {
        const char *box, *value;
        Text told;
    } rows[] = {{"LOCOPText(0)", "14", Text::PumpWithoutCapacity},
                {"LOCapacityText(0)", "30", Text::PumpWithoutPower},
                {"LOPumpNameText", "AS039", Text::PumpWithoutCapacity}}; // the catalogue has no such model
    for (const auto &[box, value, told] : rows) {
        // Without this, the COP of the first row would still be there in the second, and the power
        // would not be missing.
        click(*zones, "LOClearPumpsCommand");
        enter(*zones, box, value);
        dialogs.message(modResource::GetResString(told).arg("Zone 1 (Cooling)"), QMessageBox::Warning);
        runCalculation(*second);
        EXPECT_TRUE(dynamic_cast<DesignWindow &>(*second).resultsCurrent());
    }
}

// The design itself is given up with No, but it may not close before the question for its zones is
// answered too. Cancel there keeps both the design and its zones on display.
TEST_F(LinkedLoads, ADesignStaysOpenWhenTheQuestionForItsZonesIsCancelled)
{
    korvane.activate(second);
    expectSaveQuestion("Borehole Design Project #2", "22.0", QMessageBox::No);
    expectSaveQuestion("Borehole Design Project #2.zon", "22.0", QMessageBox::Cancel);
    EXPECT_FALSE(second->close());
    EXPECT_EQ(load(), "22.0");
    EXPECT_EQ(zones->windowTitle(), "Zone Manager - Borehole Design Project #2");
}

TEST_F(LinkedLoads, AMinimizedZoneManagerStaysSmallWhileItsZonesChange)
{
    // The frame around the window is what gets minimized, so its size is compared and not that of
    // the zone manager inside.
    QWidget &frame = *zones->parentWidget();
    frame.showMinimized();
    const QSize small = frame.size();
    // Another design and other units both change what the zone manager shows. Neither may resize
    // the frame while it is minimized.
    korvane.activate(first);
    choose("Metric");
    EXPECT_EQ(frame.size(), small);
    korvane.activate(zones);
    // expandedTo takes the larger width and the larger height. The sizes are equal if neither
    // falls short of the hint: 300 x 200 with a hint of 250 x 220 would give 300 x 220 and fail.
    EXPECT_EQ(zones->size(), zones->size().expandedTo(zones->minimumSizeHint()));
}

TEST_F(LinkedLoads, NewZonesAreNamedAfterTheirDesign)
{
    korvane.activate(second);
    // The file dialog needs a folder to save in. If the folder exists already, mkdir just returns
    // false.
    QDir().mkdir(folder.path("work files"));
    dialogs.message("Would you like to save the modified zone file first?", QMessageBox::NoIcon, "Korvane",
                    QMessageBox::No);
    dialogs.file(folder.path("work files/b.kvn"));
    choose("mnuFileSave");
    korvane.activate(zones);
    // The zones were not saved with the design, but their proposed name follows the new name of
    // the design.
    expectClosingQuestion("b.kvn", "22.0", QMessageBox::No);
    expectClosingQuestion("Borehole Design Project #1", "11.0", QMessageBox::Cancel);
    EXPECT_FALSE(zones->close());
}

TEST_F(LinkedLoads, ZonesThatWereNotSavedAreMissedNotReplacedByOthersWithoutAName)
{
    korvane.activate(first);
    korvane.activate(zones);
    // This puts the loads of the first design into a file with the name that unnamed zones go by.
    // A design that recorded "Untitled.zon" for its lost zones would find this file and take over
    // the wrong loads.
    dialogs.file(folder.path("zones/Untitled.zon"));
    click(*zones, "LOSaveCommand");
    korvane.activate(second);
    QDir().mkdir(folder.path("work files"));
    dialogs.message("Would you like to save the modified zone file first?", QMessageBox::NoIcon, "Korvane",
                    QMessageBox::No);
    dialogs.file(folder.path("work files/b.kvn"));
    choose("mnuFileSave");
    expectSaveQuestion("b.kvn", "22.0", QMessageBox::No);
    expectSaveQuestion("b.zon", "22.0", QMessageBox::No);
    EXPECT_TRUE(second->close());

    // The design misses its own b.zon and opens without zones, rather than with the 11 from the
    // other file.
    EXPECT_TRUE(openDesign("b", "Loads file not found.\n\nb.zon").document().ZoneList.empty());
}

TEST_F(LinkedLoads, ZonesThatWereSavedAfterTheirDesignAreFoundByItsName)
{
    const QString design = folder.path("work files/b.kvn"), office = folder.path("zones/Harbour Office.zon");
    korvane.activate(second);
    click(*zones, "LOAutoSelectCommand");
    // The results are saved with the design. Later they show whether the zones that are found are
    // the ones it was calculated with.
    runCalculation(*second);
    ASSERT_TRUE(dynamic_cast<DesignWindow &>(*second).resultsCurrent());
    dialogs.message("Would you like to save the modified zone file first?", QMessageBox::NoIcon, "Korvane",
                    QMessageBox::No);
    dialogs.file(design);
    choose("mnuFileSave");
    // Keeps the design's file as it is before its zones have a file, for use after they are saved.
    ASSERT_TRUE(QFile::copy(design, folder.path("earlier.kvn")));
    expectSaveQuestion("b.kvn", "22.0", QMessageBox::No);
    expectSaveQuestion("b.zon", "22.0", QMessageBox::Yes);
    dialogs.file(folder.path("zones/b.zon"));
    EXPECT_TRUE(second->close());
    // Earlier versions didn't update the design's file when its zones were saved. So the old file is put back.
    ASSERT_TRUE(QFile::remove(design) && QFile::copy(folder.path("earlier.kvn"), design));

    DesignWindow &opened = openDesign("b");
    EXPECT_EQ(load(), "22.0");
    // The results still count, since the loads that were found are those of the calculation.
    EXPECT_TRUE(opened.resultsCurrent());
    expectSaveQuestion("b.kvn", "22.0", QMessageBox::No);
    EXPECT_TRUE(opened.close());

    // The right name alone must not be enough. QFile::copy doesn't overwrite a file, so the old
    // b.zon has to be removed first.
    ASSERT_TRUE(QFile::remove(folder.path("zones/b.zon")) && QFile::copy(office, folder.path("zones/b.zon")));
    openDesign("b", "Loads file not found.\n\nb.zon"); // b.zon is another design's file now
}

// The first design has two zones and the second of them is selected. The other design has one
// zone, so that position doesn't exist there and its single zone must be shown instead.
TEST_F(LinkedLoads, ADesignWithFewerZonesTakesOverWhateverZoneIsSelected)
{
    korvane.activate(first);
    korvane.activate(zones);
    click(*zones, "LONewCommand");
    enter(*zones, afternoonCooling, "12");
    korvane.activate(second);
    EXPECT_EQ(load(), "22.0");
    korvane.activate(first);
    EXPECT_EQ(load(), "12.0"); // the same zone is selected as before
}

TEST_F(LinkedLoads, TheEndOfTheProgramAsksForTheZonesOfEachDesignAndSavesItsLink)
{
    const QString design = folder.path("work files/b.kvn");
    QDir().mkdir(folder.path("work files"));
    korvane.activate(second);
    // The questions start with the first design although the second is active.
    expectSaveQuestion("Borehole Design Project #1", "11.0", QMessageBox::No);
    expectSaveQuestion("Borehole Design Project #1.zon", "11.0", QMessageBox::No);
    expectSaveQuestion("Borehole Design Project #2", "22.0", QMessageBox::Yes);
    dialogs.message("Would you like to save the modified zone file first?", QMessageBox::NoIcon, "Korvane",
                    QMessageBox::Yes);
    // The zones are saved before their design, so the file dialogs must be answered in this order.
    dialogs.file(folder.path("zones/b.zon"));
    dialogs.file(design);
    EXPECT_TRUE(korvane.close());

    QFile saved(design);
    ASSERT_TRUE(saved.open(QFile::ReadOnly));
    EXPECT_TRUE(saved.readAll().contains("frmZoneManage")); // the link is saved, whichever window closes first
}

TEST_F(LinkedLoads, AnOpenedDesignBringsItsZonesButReplacesNoneUnasked)
{
    korvane.activate(second);
    const QString design = folder.path("work files/b.kvn");
    QDir().mkdir(folder.path("work files"));
    dialogs.message("Would you like to save the modified zone file first?", QMessageBox::NoIcon, "Korvane",
                    QMessageBox::Yes);
    dialogs.file(folder.path("zones/b.zon"));
    dialogs.file(design);
    choose("mnuFileSave");
    // The zones were saved along with the design, so there is no question for b.zon here.
    expectSaveQuestion("b.kvn", "22.0", QMessageBox::No);
    EXPECT_TRUE(second->close());
    expectSaveQuestion("Borehole Design Project #1", "11.0", QMessageBox::No);
    expectSaveQuestion("Borehole Design Project #1.zon", "11.0", QMessageBox::No);
    EXPECT_TRUE(first->close());

    korvane.activate(zones);
    click(*zones, "LONewCommand");
    enter(*zones, afternoonCooling, "33");
    // The design opens with either answer. Cancel keeps the 33 in the zone manager, No replaces it
    // with the 22 from b.zon. Cancel has to come first, as the 33 is gone after No.
    for (const auto answer : {QMessageBox::Cancel, QMessageBox::No}) {
        dialogs.file(design);
        expectSaveQuestion("Untitled.zon", "33.0", answer);
        choose("mnuFileOpen");
        EXPECT_EQ(load(), answer == QMessageBox::No ? "22.0" : "33.0");
        // The load on display depends on the answer, so it is read here and not written out.
        expectSaveQuestion("b.kvn", load().toUtf8(), QMessageBox::No);
        EXPECT_TRUE(korvane.active()->close());
    }
}

class SharedAverageBlock : public OpenProgram
{
};

TEST_F(SharedAverageBlock, MonthsThatAreBeingTypedStayOpenWithTheirDesign)
{
    auto &block = open<LoadsWindow>("mnuAvgBlock");
    click(block, "LONewCommand");
    ChildWindow *designs[2];
    // The reference lets the loop fill the array. The second design is linked last, so the months
    // typed below belong to it.
    for (ChildWindow *&design : designs) {
        design = &open("NewBorehole");
        choose("mnuLink");
    }
    const auto shown = [&](const char *box) { return child(block, box).isVisible(); };
    click(block, monthlyLoadsButton);
    enter(block, januaryPeak, "33");
    // The first design has no months open, so the window goes back to its zone view. The months of
    // the other design must reappear with it.
    korvane.activate(designs[0]);
    EXPECT_TRUE(shown("LOZoneFrame") && !shown(januaryPeak));
    korvane.activate(designs[1]);
    ASSERT_TRUE(shown(januaryPeak));
    for (const char *command : {"mnuUnlink", "mnuLink"}) {
        choose(command);
        EXPECT_EQ(child<QLineEdit>(block, januaryPeak).text(), "33.0");
    }
    // This button leaves the months without taking them over. The typed 33 never reaches the zone,
    // whose January peak is still 0.
    click(block, "cmdImport(2)");
    EXPECT_EQ(block.document().ZoneList[0].peakLoads[0][cooling], 0);
}

TEST_F(SharedAverageBlock, NewMonthsCountFromUpdateOn)
{
    auto &block = open<LoadsWindow>("mnuAvgBlock");
    click(block, "LONewCommand");
    auto &design = open<DesignWindow>("NewBorehole");
    choose("mnuLink");
    // Calculates anew and returns the length for cooling, so the calls compare the loads that
    // count at that moment.
    const auto length = [&] {
        runCalculation(design);
        EXPECT_TRUE(design.resultsCurrent());
        return dynamic_cast<frmBHDesign &>(design).document().results.totalLength[cooling];
    };
    click(block, monthlyLoadsButton);
    // The first element names its type so that the others can be written as plain braces.
    for (const auto &[box, load] : {std::pair(januaryTotal, "9000"), {julyTotal, "12000"}, {julyPeak, "50"}})
        enter(block, box, load);
    click(block, "cmdImport(1)");
    const double before = length();

    click(block, monthlyLoadsButton);
    // The total for July is doubled but not taken over yet. The results stay current, and a
    // calculation warns and gives exactly the same length.
    enter(block, julyTotal, "24000");
    EXPECT_TRUE(design.resultsCurrent());
    dialogs.message(modResource::GetResString(Text::MonthsNotUpdated), QMessageBox::Warning);
    EXPECT_EQ(length(), before);
    // Now the 24000 counts. The results are out of date at once, and the new length must be more
    // than a tenth greater.
    click(block, "cmdImport(1)");
    EXPECT_FALSE(design.resultsCurrent());
    EXPECT_GT(length(), 1.1 * before);
}
