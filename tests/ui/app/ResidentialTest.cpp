/*
 * Switches the whole program between residential and commercial mode and checks what this does to
 * fluids, links, heat pumps, header temperatures and the boxes that are shown. The tests choose
 * menu commands and fill in boxes as a user would, then read the design's document, its results or
 * its widgets. Where a step brings up a dialog, the answer is queued in dialogs beforehand, so
 * these lines can't trade places. Tests that close a design and open it again check what its file
 * holds, and not just what the window still remembers.
 */
#include "support/LoadsControls.h"
#include "support/OpenProgram.h"
#include "ui/design/surfacewater/frmSWDesign.h"
#include "ui/loads/LoadsWindow.h"

#include <QComboBox>

// Switches to residential mode with a design that was made in commercial mode.
class Residential : public OpenProgram
{
protected:
    // Queues the answer first, because the question comes up while close() runs. It closes the
    // parent widget, which is the frame around the design, and then lets pending events finish.
    // Callers treat the design as gone afterwards and open its file again for a new reference.
    void closeWithoutSaving(DesignWindow &design)
    {
        const QString file = design.document().designFileName();
        dialogs.message("Save " + file + " before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
        design.parentWidget()->close();
        QCoreApplication::processEvents();
    }
};

// The typed specific heat of 0.91 must outlive two things: a change of mode and back, and a save
// in residential mode. Only a fluid that is picked in residential mode replaces it.
TEST_F(Residential, AMixtureEnteredByHandStaysUnlessAnotherIsChosen)
{
    DesignWindow &design = openDesign("Harbour Lawn");
    click(design, "FLAutoEntryCheck");
    pickEntry(design, "FLFluidTypeCombo", "Water");
    pickEntry(design, "FLFluidTypeCombo", "Ethylene Glycol"); // the table has no glycol for 32 °F
    enter(design, "FLPercentAntifreezeText", "22");
    enter(design, "FLSpecificHeatText", "0.91");
    // A copy, since the fluid in the document changes with the mode: its specific heat reads 1 in
    // residential mode.
    const FluidInputs typed = design.document().fluid;

    choose("mnuResidential");
    EXPECT_EQ(design.document().fluid.specificHeat, 1);
    choose("mnuCommercial");
    EXPECT_EQ(design.document().fluid, typed);

    // Saves while the document shows 1. The file must get the typed 0.91 all the same, so the
    // design is closed and read again in commercial mode.
    choose("mnuResidential");
    choose("mnuFileSave");
    closeWithoutSaving(design);
    choose("mnuCommercial");
    DesignWindow &reopened = openDesign("Harbour Lawn");
    EXPECT_EQ(reopened.document().fluid.specificHeat, 0.91);
    EXPECT_FALSE(reopened.document().fluid.automaticEntry);

    // Methanol is picked in residential mode, so the return to commercial mode must not bring
    // Ethylene Glycol back.
    choose("mnuResidential");
    pickEntry(reopened, "FLFluidTypeCombo", "Methanol");
    choose("mnuCommercial");
    EXPECT_EQ(reopened.document().fluid.fluidType, methanol);
}

// The pump of the first design is the yardstick. A second design that is linked to the same loads
// must get an equal one, and so must the first design after it was unlinked and linked again.
TEST_F(Residential, AllDesignsRateTheHeatPumpsOfAnAverageBlockAlike)
{
    choose("mnuResidential");
    DesignWindow &first = openDesign("Harbour School");
    const MiniPump pump = first.document().ZoneList.at(0).pump;
    auto &second = open<DesignWindow>("NewBorehole");
    choose("mnuLink");
    EXPECT_EQ(second.document().ZoneList.at(0).pump, pump);
    // The link commands work on the active window, which is the second design until here.
    korvane.activate(&first);
    choose("mnuUnlink");
    choose("mnuLink");
    EXPECT_EQ(first.document().ZoneList.at(0).pump, pump);

    // Zones that are opened by hand belong to no design, so they aren't regarded as an average block.
    LoadsWindow &zones = *first.LoadsHome;
    choose("mnuUnlink");
    dialogs.file(folder.path("zones/Harbour School.zon"));
    click(zones, "LOOpenCommand");
    choose("mnuLink");
    EXPECT_FALSE(first.document().isAverageBlock());
}

// Residential mode shows Harbour School in frmZoneManage instead of frmAvgBlock. Saved there
// unchanged, the design must return to frmAvgBlock in commercial mode. In the second round a
// copied zone is added, which an average block can't hold, so the design stays with frmZoneManage.
TEST_F(Residential, ADesignKeepsItsLinkToTheAverageBlock)
{
    for (const bool second : {false, true}) {
        choose("mnuResidential");
        DesignWindow &design = openDesign("Harbour School");
        EXPECT_EQ(design.LoadsHome->objectName(), "frmZoneManage");
        if (second)
            click(*design.LoadsHome, "LOCopyCommand");
        korvane.activate(&design);
        // The copied zone is an unsaved change, so saving the design first asks about the zones
        // and then for their file. The round without a copy must get by without either.
        if (second) {
            dialogs.message("Would you like to save the modified zone file first?", QMessageBox::NoIcon, "Korvane",
                            QMessageBox::Yes);
            dialogs.file(folder.path("zones/two.zon"));
        }
        choose("mnuFileSave");
        closeWithoutSaving(design);
        choose("mnuCommercial");
        DesignWindow &reopened = openDesign("Harbour School");
        EXPECT_EQ(reopened.LoadsHome->objectName(), second ? "frmZoneManage" : "frmAvgBlock");
        // The monthly loads must survive the save in residential mode in both rounds.
        EXPECT_TRUE(reopened.document().ZoneList.at(0).hasMonths(heating));
        closeWithoutSaving(reopened);
    }
}

// There, a heat pump that is too small stands for as many as the load needs.
TEST_F(Residential, TheHeatPumpsOfAnAverageBlockAreRatedAsInItsOwnWindow)
{
    auto &loads = open<LoadsWindow>("mnuAvgBlock");
    click(loads, "LONewCommand");
    enter(loads, afternoonCooling, "90");
    enter(loads, morningHeating, "12");
    // Both sides get hours, as loads without annual full-load hours bring up a message of their
    // own in a calculation.
    enter(loads, "LOHoursText(0)", "1200");
    enter(loads, "LOHoursText(1)", "600");
    click(loads, "LOSelectCommand");
    pickEntry(loads, "LOPumpNameCombo", "AS024");
    click(loads, "LOSelectPumpCommand");
    DesignWindow &design = open<DesignWindow>("NewBorehole");
    choose("mnuLink");
    // The cooling load of 90 is more than one AS024 covers. The program warns of this, but the
    // calculation must still succeed.
    dialogs.message(modResource::GetResString(Text::LoadsExceedPumps).arg("Zone 1 (Cooling)"), QMessageBox::Warning);
    runCalculation(design);
    ASSERT_TRUE(design.resultsCurrent());
    // Neither the loads nor the design has a file yet, so one save needs three answers: the
    // question, the zone file and then the design file.
    dialogs.message("Would you like to save the modified zone file first?", QMessageBox::NoIcon, "Korvane",
                    QMessageBox::Yes);
    dialogs.file(folder.path("zones/House.zon"));
    dialogs.file(folder.path("work files/House.kvn"));
    choose("mnuFileSave");
    closeWithoutSaving(design);

    // The results were made with a pump rated by the rules of frmAvgBlock. The design now opens in
    // frmZoneManage; if that window applied its own rules, the pump would differ and the results
    // would be out of date.
    choose("mnuResidential");
    DesignWindow &reopened = openDesign("House");
    EXPECT_EQ(reopened.LoadsHome->objectName(), "frmZoneManage");
    EXPECT_TRUE(reopened.resultsCurrent());
    DesignWindow &other = openDesign("Harbour Lawn"); // of the zone manager
    EXPECT_TRUE(other.resultsCurrent());
    // The window showed the zones of Harbour Lawn in between. Turning back to House must rate its
    // pump as an average block's again.
    korvane.activate(&reopened);
    EXPECT_TRUE(reopened.resultsCurrent());
}

TEST_F(Residential, TheHeadersWaterFollowsTheCircuitsUnlessItWasTyped)
{
    choose("mnuResidential");
    auto &pond = open<frmSWDesign>("NewSurfaceWater");
    // Reads the document at each call, so it gives the temperatures after the latest entry.
    const auto around = [&pond](HeaderLevel level) { return pond.document().headers[level].headerWaterTemperature; };
    enter(pond, "WALoopTempText(0)", "48");
    EXPECT_EQ(around(primaryHeader), (Sides<double>{48, SurfaceWaterDocument().loopWaterTemperature[heating]}));
    // The warning doesn't reject the entry: the 60 still has to reach the headers.
    dialogs.message("The cooling inlet temperature cannot be less than the summer surface water temperature.",
                    QMessageBox::Warning);
    enter(pond, "WALoopTempText(0)", "60");
    EXPECT_EQ(around(branchHeader)[cooling], 60);

    choose("mnuCommercial");
    // From here on the header's temperature is a typed one. The loop goes to 45 and, in
    // residential mode, to 46, but the header must stay at 50.
    enter(pond, "WAHeaderTempText(0)", "50");
    enter(pond, "WALoopTempText(0)", "45");
    choose("mnuResidential");
    enter(pond, "WALoopTempText(0)", "46");
    EXPECT_EQ(around(primaryHeader)[cooling], 50);

    // A header temperature that was read from a file must be left alone as well, though nobody
    // typed it in this session.
    auto &saved = dynamic_cast<frmSWDesign &>(openDesign("Harbour Basin"));
    const double typed = saved.document().headers[primaryHeader].headerWaterTemperature[cooling];
    enter(saved, "WALoopTempText(0)", "47");
    EXPECT_EQ(saved.document().headers[primaryHeader].headerWaterTemperature[cooling], typed);
}

// Residential mode hides rarely used boxes. But results depend on a pipe resistance, an additional power or a cooling
// tower's power that was typed before, so these boxes stay visible.
TEST_F(Residential, InputsThatAreUsedStayVisible)
{
    DesignWindow &trenches = openDesign("Harbour Lawn");
    // Asks for isHidden and not for isVisible, which would also be false for a shown box whose
    // parent isn't on the screen.
    const auto seen = [&trenches](const QString &name) { return !child(trenches, name).isHidden(); };
    choose("mnuResidential");
    const QStringList boxes{"PIPipeDiameterText(0)", "PIPipeDiameterText(1)", "PIPipeResistanceText", "EKWFrame(2)",
                            "EKWFrame(3)"};
    for (const QString &box : boxes)
        EXPECT_FALSE(seen(box)) << qPrintable(box);
    // Gives the resistance and both powers a value that counts. Of the five boxes, only the two
    // with "Diameter" in their names may then stay hidden.
    choose("mnuCommercial");
    enter(trenches, "PIPipeResistanceText", "0.3");
    enter(trenches, "EKWPumpPowerText(2)", "5");
    enter(trenches, "EKWPumpPowerText(6)", "2");
    choose("mnuResidential");
    for (const QString &box : boxes)
        EXPECT_EQ(seen(box), !box.contains("Diameter")) << qPrintable(box);
    // Takes the three inputs back one after another, until all five boxes can be hidden again.
    pickEntry(trenches, "PIPipeResistanceCombo(1)", "Laminar");
    enter(trenches, "EKWPumpPowerText(2)", "0");
    enter(trenches, "EKWPumpPowerText(6)", "0.75"); // its first digit alone would hide the box
    // The text passes through 0 while it is typed. All of it must have arrived, though a plain 0
    // hides the box.
    EXPECT_EQ(child<QLineEdit>(trenches, "EKWPumpPowerText(6)").text(), "0.75");
    enter(trenches, "EKWPumpPowerText(6)", "0");
    for (const QString &box : boxes)
        EXPECT_FALSE(seen(box)) << qPrintable(box);
}
