/*
 * Follows a design whose bore length is given, so that the calculation finds the fluid
 * temperatures instead of the length. The found temperatures appear in the loads window too, while
 * the typed ones are kept and return when the length is to be designed again. The fixture opens
 * the office and calculates it before each test, so the tests start with current results.
 */
#include "support/OpenProgram.h"
#include "support/SavedText.h"
#include "ui/loads/LoadsWindow.h"

#include <QLabel>

// The example office with a bore length that the user fixes. The bores are longer than the loads need, so the fluid
// temperatures are milder.
class GivenField : public OpenProgram
{
protected:
    GivenField() { give(openDesign("Harbour Office")); }

    // The windows are looked up by the name of their form at each call, so a closed and reopened
    // window is found again.
    DesignWindow &office() { return dynamic_cast<DesignWindow &>(*korvane.window("frmBHDesign")); }
    LoadsWindow &loads() { return dynamic_cast<LoadsWindow &>(*korvane.window("frmZoneManage")); }
    void give(DesignWindow &design)
    {
        click(design, "PALengthModeOption(0)");
        enter(design, "PASeparationText(2)", "400");
        runCalculation(design);
        ASSERT_TRUE(design.resultsCurrent());
        // The typed cooling temperature is 90, so a value below 85 shows that the calculation
        // found its own.
        ASSERT_LT(design.document().ratingTemps()[cooling], 85);
    }
    QByteArray zoneFile() { return textBelowVersion(folder.path("zones/Harbour Office.zon")); }
};

TEST_F(GivenField, ShowsItsTemperaturesInTheLoadsWindowThatKeepsTheTypedOnes)
{
    const auto &box = child<QLineEdit>(loads(), "LOInletTempText(0)");
    EXPECT_EQ(box.text(), child<QLineEdit>(office(), "FLInletTempText(0)").text());
    EXPECT_FALSE(box.isEnabled());
    EXPECT_EQ(loads().document().ZoneList[0].pump.capacity, office().document().ZoneList[0].pump.capacity);
    EXPECT_FALSE(loads().document().modified);

    const QByteArray before = zoneFile();
    enter(loads(), "LOZoneReferenceText", "Lobby");
    // The second entry brings back the former name, so the zones are saved with the same content
    // as before.
    enter(loads(), "LOZoneReferenceText", "Reception");
    dialogs.file(folder.path("zones/Harbour Office.zon"));
    dialogs.message("Harbour Office.zon already exists.\nDo you want to replace it?", QMessageBox::Warning, "Save As",
                    QMessageBox::Yes);
    click(loads(), "LOSaveCommand");
    EXPECT_EQ(zoneFile().left(before.size()), before); // only the last line is new: the owner of the zones
    EXPECT_TRUE(office().resultsCurrent());

    // Designing the length again brings back the typed 90 and unlocks the box.
    click(office(), "PALengthModeOption(1)");
    EXPECT_EQ(box.text(), "90.0");
    EXPECT_TRUE(box.isEnabled());
}

TEST_F(GivenField, HandsNoTemperaturesToAnotherDesignOfItsLoads)
{
    // The reference is kept because a search by form name is ambiguous once a second borehole
    // design is open.
    DesignWindow &built = office();
    choose("NewBorehole");
    choose("mnuLink");
    EXPECT_EQ(office().document().inletTemp, (Sides<double>{90, 40}));
    korvane.activate(&built);
    EXPECT_LT(built.document().ratingTemps()[cooling], 85);
    EXPECT_TRUE(built.resultsCurrent());
}

TEST_F(GivenField, HasASummaryOfItsZonesWithTheHeatPumpsAsTheyAreNow)
{
    const auto &capacity = child<QLabel>(loads(), "LOTotalCapacityLabel(0)");
    click(loads(), "LOSummaryCommand");
    const QString given = capacity.text();
    // The summary isn't asked for again, so its label has to follow the change in the design
    // window by itself.
    click(office(), "PALengthModeOption(1)");
    EXPECT_NE(capacity.text(), given);
    EXPECT_EQ(capacity.text(), "194.4"); // as calculated by the program: guards against change
}

TEST_F(GivenField, OpensWithItsResultsAndItsHeatPumps)
{
    const QString pump = loads().document().ZoneList[0].pump.name;
    choose("mnuFileSave");
    dialogs.message("Save Harbour Office.kvn before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
    office().parentWidget()->close();
    DesignWindow &again = openDesign("Harbour Office");
    // Nothing has been calculated since the design was reopened, so the results come from the
    // saved file.
    EXPECT_TRUE(again.resultsCurrent());
    EXPECT_EQ(loads().document().ZoneList[0].pump.name, pump);
    EXPECT_FALSE(loads().document().modified);
    click(again, "PALengthModeOption(1)");
    EXPECT_EQ(again.document().inletTemp, (Sides<double>{90, 40}));
}
