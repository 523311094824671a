/*
 * Tests how designs and loads windows are linked, by running the real windows of the program with
 * scripted answers to its dialogs. Linking gives a design the zones of a loads window and brings
 * their units, mode, temperatures and flow rate into agreement; later edits reach the design when
 * it is activated. One loads window can serve several designs in turn, so the tests also check
 * which loads it shows and when it asks to save them. Answers have to be scripted before the
 * action that opens the dialog, in the order of the questions. With both loads windows open,
 * linking from a design asks which one to use, so several tests close one first.
 */
#include "AnotherProgram.h"

#include "support/LoadsControls.h"
#include "support/OpenProgram.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/loads/frmAvgBlock.h"
#include "ui/loads/frmZoneManage.h"

#include <QFile>

// Opens a borehole design and both loads windows. The zone manager contains one zone.
class LinkCommands : public OpenProgram
{
protected:
    // The order matters: the design is opened last and is therefore active when a test begins. The
    // zone manager has a cooling load of 40, while the block loads window stays empty, which
    // decides what is proposed for linking.
    LinkCommands()
    {
        blocks = &open<frmAvgBlock>("mnuAvgBlock");
        zones = &open<frmZoneManage>("mnuZoneManage");
        click(*zones, "LONewCommand");
        enter(*zones, afternoonCooling, "40");
        design = &open<frmBHDesign>("NewBorehole");
    }
    bool enabled(const char *command) { return korvane.command(command)->isEnabled(); }
    // The order is design, zone manager, block loads; the expected lists in the test rely on it.
    std::vector<Units> units() const { return {design->units(), zones->units(), blocks->units()}; }

    frmAvgBlock *blocks;
    frmZoneManage *zones;
    frmBHDesign *design;
};

TEST_F(LinkCommands, ADesignIsLinkedToTheLoadsWindowThatTheUserChooses)
{
    // The first pass rejects the dialog after choosing the zone manager, and the choice must have
    // no effect. The second accepts it.
    for (const bool accepted : {false, true}) {
        dialogs.dialog("frmLinkOptions", [&](QDialog &question) {
            click(question, "LinkOption(1)");
            accepted ? question.accept() : question.reject();
        });
        choose("mnuLink");
        EXPECT_EQ(design->document().linkType, accepted ? "frmZoneManage" : "");
    }
    // The design has the zones in its own document now, including the 40 entered in the zone
    // manager.
    EXPECT_EQ(design->document().ZoneList.at(0).gains[1][0], 40);
    EXPECT_EQ(zones->windowTitle(), "Zone Manager - Borehole Design Project #1");
    EXPECT_FALSE(enabled("mnuLink"));

    constexpr Units english = Units::English, metric = Units::Metric;
    // Units go both ways along the link: first from the design to the zone manager, then back from
    // there. The block loads window isn't linked and stays English.
    choose("Metric");
    EXPECT_EQ(units(), (std::vector{metric, metric, english}));
    korvane.activate(zones);
    choose("English");
    EXPECT_EQ(units(), (std::vector{english, english, english}));

    choose("mnuUnlink"); // while the loads window is active
    EXPECT_TRUE(design->document().ZoneList.empty());
    EXPECT_EQ(zones->windowTitle(), "Zone Manager");
    EXPECT_FALSE(enabled("mnuUnlink"));
    // No dialog is scripted here: when a loads window is active, it is the one that gets linked.
    korvane.activate(blocks);
    choose("mnuLink");
    EXPECT_EQ(design->document().linkType, "frmAvgBlock");
}

TEST_F(LinkCommands, LoadsWithoutDesignAreProposedOrElseTheLastUsedWindow)
{
    // Opens a new design, accepts the dialog without touching the choice and returns the kind of
    // loads window that was proposed. `design` then points to the new design, while the earlier
    // ones stay open.
    const auto linkAsProposed = [this] {
        design = &open<frmBHDesign>("NewBorehole");
        dialogs.dialog("frmLinkOptions", [](QDialog &question) { question.accept(); });
        choose("mnuLink");
        return design->document().linkType;
    };
    // Block loads are the last used window here, yet having loads without a design counts for
    // more.
    korvane.activate(blocks);
    EXPECT_EQ(linkAsProposed(), "frmZoneManage"); // the other one is empty
    DesignWindow *first = design;
    korvane.activate(blocks);
    EXPECT_EQ(linkAsProposed(), "frmAvgBlock"); // the loads in the zone manager belong to the first design already
    // Frees the block loads from the second design, which is still active, so that the loads
    // entered next belong to none.
    choose("mnuUnlink");
    click(*blocks, "LONewCommand");
    enter(*blocks, afternoonCooling, "50");
    korvane.activate(first);
    EXPECT_EQ(linkAsProposed(), "frmAvgBlock"); // only these loads belong to no design yet
    // Both loads windows have a design by now, so neither has priority. The first design, active
    // last, leads to its own zone manager.
    korvane.activate(first);
    EXPECT_EQ(linkAsProposed(), "frmZoneManage");
}

TEST_F(LinkCommands, ALoadsWindowFollowsUnitsAndModeOfItsDesignAtOnce)
{
    // Leaves the zone manager as the only loads window, so linking asks nothing. `blocks` must not
    // be used after this.
    blocks->parentWidget()->close();
    design->setUnits(Units::Metric);
    choose("mnuLink");
    EXPECT_EQ(zones->units(), Units::Metric);
    auto &hours = child<QLineEdit>(*zones, "LOHoursText(0)");
    hours.setFocus();
    hours.setText("100");
    // Typed with a key, because setText() alone doesn't count as an edit by the user. The box then
    // contains 1000.
    QTest::keyClicks(&hours, "0");
    korvane.activate(design);
    // The mode is changed while the design is active. The zone manager has to convert the typed
    // 1000 to 11.42 without being activated first.
    choose("mnuResidential");
    EXPECT_EQ(hours.text(), "11.42");
}

TEST_F(LinkCommands, ADesignGetsMetricUnitsFromALoadsWindowThatShowsNoOther)
{
    blocks->parentWidget()->close();
    zones->setUnits(Units::Metric);
    korvane.activate(design);
    // The zone manager shows no design yet, so its Metric units win over those of the design.
    choose("mnuLink");
    EXPECT_EQ(design->units(), Units::Metric);
    EXPECT_EQ(zones->units(), Units::Metric);
    auto &second = open<DesignWindow>("NewSurfaceWater");
    second.setUnits(Units::English);
    // Now the zone manager already belongs to the first design, and its Metric units no longer
    // count for a new one.
    choose("mnuLink");
    EXPECT_EQ(second.units(), Units::English);
}

TEST_F(LinkCommands, NothingIsLeftToUnlinkWhenTheLoadsWindowClosesBehindTheDesign)
{
    korvane.activate(zones);
    choose("mnuLink");
    // The design is active while its loads window closes, so the commands have to be updated
    // without a turn to another window. Linking stays possible because the block loads window is
    // still open.
    korvane.activate(design);
    dialogs.message("Save Borehole Design Project #1.zon before closing?\n\n"
                    "These are the loads of Borehole Design Project #1.",
                    QMessageBox::Question, "Save Dialog", QMessageBox::No);
    zones->parentWidget()->close();
    QCoreApplication::processEvents();
    EXPECT_FALSE(enabled("mnuUnlink"));
    EXPECT_TRUE(enabled("mnuLink"));
}

TEST_F(LinkCommands, UnsavedLoadsAreAskedForOnceWithEachTurnToADesign)
{
    blocks->parentWidget()->close();
    korvane.activate(design);
    choose("mnuLink");
    auto *pond = &open<DesignWindow>("NewSurfaceWater");
    // Both designs share the zone manager now, which shows the loads of whichever was activated
    // last.
    choose("mnuLink");
    korvane.activate(design);
    enter(*zones, afternoonCooling, "41");
    korvane.activate(design);
    choose("mnuUnlink"); // the zone manager keeps the changed loads and shows them
    const auto cancel = [this] {
        dialogs.message("Save Untitled.zon before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::Cancel);
    };
    for (int turn = 0; turn < 2; ++turn) {
        // Going back to the design first makes the next activation of the pond a new turn, and so
        // a new question.
        korvane.activate(design);
        cancel();
        korvane.activate(pond);
        EXPECT_TRUE(dialogs.done());
        // No answer is scripted for these three actions: within the same turn the question must
        // not come again.
        lookAtAnotherProgram(korvane);
        choose("mnuResidential");
        choose("mnuCommercial");
    }
    cancel();
    // Calculating needs the loads of the pond and so asks once more. Cancelling keeps the changed
    // 41 in the zone manager.
    click(*pond, "CACalculateCommand(1)");
    EXPECT_TRUE(dialogs.done());
    EXPECT_EQ(zones->document().ZoneList[0].gains[1][0], 41);
}

TEST_F(LinkCommands, AnOpenedDesignFindsItsZones)
{
    const QString file = folder.path("work files/Harbour Office.kvn");
    dialogs.file(file);
    // The zone entered by the fixture was never saved, and the zones of the opened design are
    // about to replace it.
    dialogs.message("Save Untitled.zon before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
    design = &open<frmBHDesign>("mnuFileOpen");
    EXPECT_EQ(zones->windowTitle(), "Zone Manager - Harbour Office");
    EXPECT_EQ(design->document().ZoneList.size(), 6u);
    EXPECT_TRUE(design->resultsCurrent());

    korvane.activate(zones);
    enter(*zones, afternoonCooling, "41");
    // The 41 reaches the design only with its activation, and the results calculated for the old
    // loads are no longer current.
    korvane.activate(design);
    EXPECT_EQ(design->document().ZoneList[0].gains[1][0], 41);
    EXPECT_FALSE(design->resultsCurrent());

    // Moving the zone file away makes the next opening of the design fail to find its loads, until
    // the file is moved back below.
    const QString saved = folder.path("zones/Harbour Office.zon"), moved = folder.path("office.zon");
    ASSERT_TRUE(QFile::rename(saved, moved));
    dialogs.message("Save Harbour Office.kvn before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
    dialogs.message("Save Harbour Office.zon before closing?\n\n" + modResource::GetResString(Text::LoadsFileGone),
                    QMessageBox::Question, "Save Dialog", QMessageBox::No);
    design->parentWidget()->close();
    design = dynamic_cast<frmBHDesign *>(&openDesign("Harbour Office", "Loads file not found.\n\nHarbour Office.zon"));
    EXPECT_TRUE(enabled("mnuLink"));
    choose("mnuFileSave"); // saves the name of the zone file and the link
    dialogs.message("Save Harbour Office.kvn before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
    design->parentWidget()->close();
    ASSERT_TRUE(QFile::rename(moved, saved));
    design = dynamic_cast<frmBHDesign *>(&openDesign("Harbour Office"));
    // The zone manager stayed open all the time, so the pointer from the constructor is still
    // valid and the design must have found that same window.
    EXPECT_EQ(design->LoadsHome, zones);
    EXPECT_TRUE(design->resultsCurrent());
}

TEST_F(LinkCommands, WhatWasTypedOnEitherSideHolds)
{
    click(*zones, "LOAutoSelectCommand");
    // Kept as a copy, since linking may select another pump for the zone.
    const QString pump = zones->document().ZoneList[0].pump.name;
    enter(*zones, "LOInletTempText(1)", "45");
    blocks->parentWidget()->close();
    korvane.activate(design);
    enter(*design, "FLInletTempText(0)", "115");
    enter(*design, "FLInletTempText(1)", "50");
    enter(*design, "FLFlowRateText", "2.25");
    choose("mnuLink");
    // 115 was typed only in the design and holds. For the second value 50 was typed in the design
    // and 45 in the zone manager, and the loads window wins. The flow rate of 2.25 was typed only
    // in the design.
    EXPECT_EQ(design->document().inletTemp, (Sides<double>{115, 45}));
    EXPECT_EQ(design->document().flowRate, 2.25);
    EXPECT_NE(design->document().ZoneList[0].pump.name, pump); // the first pump is too small at 115 °F

    // The pond keeps its own cooling temperature of 55 °F. The 115 °F were typed in the borehole design.
    auto *pond = &open<DesignWindow>("NewSurfaceWater");
    choose("mnuLink");
    // The 45 was typed in the zone manager and therefore goes on to the pond as well.
    EXPECT_EQ(pond->document().inletTemp, (Sides<double>{55, 45}));
}

TEST_F(LinkCommands, WhatWasTypedInTheLoadsWindowHoldsWhateverItIs)
{
    blocks->parentWidget()->close();
    korvane.activate(design);
    // The first pair is spelled out because the type of the list is deduced from it; the braces
    // after it have none.
    for (const auto &[box, own] : {std::pair("FLInletTempText(0)", "85"), {"FLInletTempText(1)", "45"},
                                   {"FLFlowRateText", "2.5"}})
        enter(*design, box, own);
    for (const auto &[box, usual] : {std::pair("LOInletTempText(0)", "55"), {"LOInletTempText(1)", "40"},
                                     {"FLFlowRateText", "3"}}) {
        enter(*zones, box, "31"); // so that the next entry is a change
        enter(*zones, box, usual);
    }
    korvane.activate(design);
    choose("mnuLink");
    // The design had 85, 45 and 2.5, all typed too. The loads window wins even with its usual
    // values, because what counts is that they were typed, not that they differ.
    EXPECT_EQ(design->document().inletTemp, (Sides<double>{55, 40}));
    EXPECT_EQ(design->document().flowRate, 3);
}

TEST_F(LinkCommands, APondAndABoreFieldKeepTheirOwnTemperaturesWhereNobodyTypedAny)
{
    blocks->parentWidget()->close();
    auto *pond = &open<DesignWindow>("NewSurfaceWater");
    // The cast gives both pointers the same type, without which the list can't be deduced.
    for (DesignWindow *each : {pond, static_cast<DesignWindow *>(design)}) {
        // A copy from before the link, to be compared with what the design and the zone manager
        // contain afterwards.
        const Sides<double> own = each->document().inletTemp;
        korvane.activate(each);
        choose("mnuLink");
        EXPECT_EQ(each->document().inletTemp, own);
        EXPECT_EQ(zones->document().inletTemp, own);
        EXPECT_FALSE(child(*zones, "LODaysperWeekText").isHidden()); // a cost analysis needs this number
    }
    // The zone manager was showing the values of the borehole design and has to return to those of
    // the pond.
    korvane.activate(pond);
    EXPECT_EQ(zones->document().inletTemp, (Sides<double>{55, 36}));
}

TEST_F(LinkCommands, WhatIsBeingTypedCountsInTheLoadsWindowToo)
{
    auto &box = child<QLineEdit>(*design, "FLInletTempText(0)");
    box.setFocus();
    box.selectAll();
    // Typing leaves the entry unfinished: no Enter is pressed. Leaving the box or linking has to
    // take it over, and both windows then show it formatted as "85.0".
    QTest::keyClicks(&box, "85");
    blocks->parentWidget()->close();
    korvane.activate(design);
    choose("mnuLink");
    EXPECT_EQ(box.text(), "85.0");
    EXPECT_EQ(child<QLineEdit>(*zones, "LOInletTempText(0)").text(), "85.0");
}
