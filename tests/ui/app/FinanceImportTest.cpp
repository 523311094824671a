/*
 * Imports the results of open designs into the finance window and checks what arrives, which file
 * name the finance document then has, and which warnings appear. The fixture opens the finance
 * window first, so the designs are opened beside it by each test. The answers to the chooser and
 * to the message after it are queued in that order, and the click on the import button then uses
 * them up.
 */
#include "core/base/LineFile.h"
#include "core/loads/ZoneFile.h"
#include "support/LoadsControls.h"
#include "support/OpenProgram.h"
#include "ui/design/DesignWindow.h"
#include "ui/finance/frmFinance.h"
#include "ui/loads/LoadsWindow.h"

#include <QListWidget>

class FinanceImport : public OpenProgram
{
protected:
    FinanceImport() : finance(&open<frmFinance>("mnuFinance")) {}

    // The answer is queued before the click, because the click is what opens the chooser. The
    // place is a row of its list. With "cmdCancel" the row is still selected, but the chooser is
    // left without accepting it.
    void import(int place, const char *button = "cmdOK")
    {
        dialogs.dialog("frmFinanceImport", [=](QDialog &chooser) {
            child<QListWidget>(chooser, "lstFinanceDesignModule").setCurrentRow(place);
            click(chooser, button);
        });
        click(*finance, "btnFinanceImport");
    }
    // Reads the text as a property by its name, so labels and text boxes can be asked in the same
    // way.
    QString shown(const QString &control) const { return child(*finance, control).property("text").toString(); }

    frmFinance *finance;
};

TEST_F(FinanceImport, TakesTheChosenDesignWithItsUnitsAndName)
{
    // The expected numbers are as calculated by the program: they guard against change.
    openDesign("Harbour Lawn");
    openDesign("Harbour Office");
    korvane.active()->setUnits(Units::Metric);
    import(0); // borehole designs come first in the list
    EXPECT_EQ(shown("txtLAbox"), "846.9");
    EXPECT_EQ(shown("lblAltEqvHours(1)"), "1083");
    EXPECT_TRUE(finance->resultsCurrent() && finance->document.importedPeriod);
    EXPECT_TRUE(finance->windowTitle().endsWith(" - Harbour Office"));
    EXPECT_FALSE(child(*finance, "optLA(1)").isEnabled());
    finance->tabs().setCurrentIndex(1);
    // Qt gives the focus to a box only in an active window, so the window is activated and the
    // waiting events are handled before the focus moves.
    korvane.activateWindow();
    QCoreApplication::processEvents();
    child(*finance, "txtLAbox").setFocus();
    // Leaving the first box is enough to unlock the option that the import had locked; nothing is
    // typed.
    child(*finance, "txtGeoInstallationArea(0)").setFocus();
    EXPECT_TRUE(child(*finance, "optLA(1)").isEnabled());
    dialogs.message("Save Harbour Office 2.fin before closing?", QMessageBox::Question, "Save Dialog",
                    QMessageBox::Cancel);
    EXPECT_FALSE(finance->mayClose());

    import(1);
    EXPECT_TRUE(child(*finance, "optLA(1)").isEnabled());
    import(0, "cmdCancel");
    // A cancelled chooser doesn't leave the former import in place: the imported period and the
    // name of the design in the title are both gone.
    EXPECT_FALSE(finance->document.importedPeriod || finance->windowTitle().contains("Harbour"));
}

TEST_F(FinanceImport, OfTheSameDesignKeepsTheFile)
{
    const QString offer = folder.path("finance/Second offer.fin");
    // The saved file is opened anew for each import, so the second import doesn't start from what
    // the first one left behind.
    const auto importInto = [&](int place) { // opens the saved file and imports once more
        finance->open(offer);
        import(place);
        return QFileInfo(finance->filePath()).fileName();
    };
    openDesign("Harbour Lawn");
    openDesign("Harbour Office");
    import(0);
    dialogs.file(offer);
    ASSERT_TRUE(finance->save());
    // The same design keeps the path of the saved file. Another design clears it, so the document
    // has no file any more and is offered for saving under the name of that design.
    EXPECT_EQ(importInto(0), "Second offer.fin");
    EXPECT_EQ(importInto(1), "");
    dialogs.message("Save Harbour Lawn.fin before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::Cancel);
    EXPECT_FALSE(finance->mayClose());
}

TEST_F(FinanceImport, ProposesTheDesignOfTheLastImport)
{
    // Returns the row that is selected when the chooser opens, and then accepts it. The row is
    // captured by reference and filled while the click below runs. If the chooser didn't open, -1
    // would be returned.
    const auto proposed = [this] {
        int row = -1;
        dialogs.dialog("frmFinanceImport", [&row](QDialog &chooser) {
            row = child<QListWidget>(chooser, "lstFinanceDesignModule").currentRow();
            click(chooser, "cmdOK");
        });
        click(*finance, "btnFinanceImport");
        return row;
    };
    openDesign("Harbour Lawn");
    openDesign("Harbour Office");
    ChildWindow *office = korvane.active();
    import(0); // without a former import, the last design in the list is proposed
    dialogs.file(folder.path("finance/Second offer.fin"));
    ASSERT_TRUE(finance->save());
    finance->open(finance->filePath());
    // Two designs are listed, so row 1 would be proposed without a former import. Row 0 shows that
    // the saved and reopened finance file leads back to its design.
    EXPECT_EQ(proposed(), 0);

    // Save As works on the active window, so the design is brought to the front first. Its file
    // then has a new name, and the design must still be recognised as the one last imported.
    korvane.activate(office);
    dialogs.file(folder.path("work files/Office 2.kvn"));
    choose("mnuFileSaveAs");
    EXPECT_EQ(proposed(), 0);
}

TEST_F(FinanceImport, SaysWhyThereIsNothingToTake)
{
    // Without an open design, the message comes at once and no chooser is scripted. With a new,
    // empty design, the chooser opens and the message follows the choice.
    dialogs.message("No design modules open for import.", QMessageBox::Warning);
    click(*finance, "btnFinanceImport");
    choose("NewBorehole");
    dialogs.dialog("frmFinanceImport", [](QDialog &chooser) { click(chooser, "cmdOK"); });
    dialogs.message(modResource::GetResString(Text::NotLinkedOrNoLoads), QMessageBox::Warning);
    click(*finance, "btnFinanceImport");
    EXPECT_FALSE(finance->hasResults() || finance->isModified());
}

TEST_F(FinanceImport, TakesOnlyResultsOfTheInputsAsTheyAre)
{
    openDesign("Harbour Office");
    // One changed input without a new calculation is enough for the import to be refused.
    enter(*korvane.active(), "SOTimeText(0)", "30");
    dialogs.dialog("frmFinanceImport", [](QDialog &chooser) { click(chooser, "cmdOK"); });
    dialogs.message(modResource::GetResString(Text::CalculateBeforeImport), QMessageBox::Warning);
    click(*finance, "btnFinanceImport");
    // A fresh FinanceInputs supplies the number to compare with, so the check holds whatever the
    // default is.
    EXPECT_EQ(finance->document.numberOfYears, FinanceInputs().numberOfYears);
    EXPECT_FALSE(finance->hasResults() || finance->isModified());
}

TEST_F(FinanceImport, NoticesThatTheGridFileOfTheDesignHasChanged)
{
    openDesign("Harbour School");
    // The file changes on disk while the design is open, and no input in the window is touched.
    writeFile(folder.path("Grid Files/Harbour School.txt"), "metric\r\n0,0\r\n0,6\r\n");
    dialogs.dialog("frmFinanceImport", [](QDialog &chooser) { click(chooser, "cmdOK"); });
    dialogs.message(modResource::GetResString(Text::CalculateBeforeImport), QMessageBox::Warning);
    click(*finance, "btnFinanceImport");
    EXPECT_FALSE(dynamic_cast<DesignWindow &>(*korvane.active()).resultsCurrent());
}

TEST_F(FinanceImport, NoticesThatAnotherDesignHasChangedTheLoadsFile)
{
    openDesign("Harbour Lawn");
    openDesign("Harbour Office");
    LoadsWindow &loads = *dynamic_cast<DesignWindow &>(*korvane.active()).LoadsHome;
    enter(loads, afternoonCooling, "15");
    // The loads are changed and saved through the office, but the chooser is accepted with its
    // last row, which is the other design. So a design is refused although nothing was entered in
    // its own window.
    SaveZoneFile(loads.document(), folder.path("zones/Harbour Office.zon"));
    dialogs.dialog("frmFinanceImport", [](QDialog &chooser) { click(chooser, "cmdOK"); }); // the trenches stand last
    dialogs.message(modResource::GetResString(Text::CalculateBeforeImport), QMessageBox::Warning);
    click(*finance, "btnFinanceImport");
}

TEST_F(FinanceImport, ASimulatedDesignGivesItsSeasonalEfficiencies)
{
    DesignWindow &design = openDesign("Harbour School");
    pickEntry(design, "CATimeModeCbox(1)", "Monthly");
    runCalculation(design);
    ASSERT_TRUE(design.resultsCurrent());
    import(0);
    const SystemDetails &system = finance->document.geoSystem;
    EXPECT_EQ(system.eqvFullLoadHours, design.document().ZoneList[0].hours);
    EXPECT_EQ(system.unitEfficiency, design.results().seasonalCOP);
    // The check above would prove little if both efficiencies were equal, so this one makes sure
    // that they differ.
    EXPECT_NE(system.unitEfficiency, design.results().pumpCOP);
    EXPECT_EQ(shown("txtLAbox"), child(design, "CATotalLengthLabel(0)").property("text"));
}

// The simulation doesn't need the hours, so its Calculate doesn't name them. Without them the energy would cost
// nothing.
TEST_F(FinanceImport, NamesASimulatedZoneWithoutHours)
{
    DesignWindow &design = openDesign("Harbour School");
    design.LoadsHome->document().ZoneList[0].hours = {0, 0};
    pickEntry(design, "CATimeModeCbox(1)", "Monthly");
    runCalculation(design);
    dialogs.dialog("frmFinanceImport", [](QDialog &chooser) { click(chooser, "cmdOK"); });
    const QString sides = "Zone 1 (Cooling), Zone 1 (Heating)";
    dialogs.message(modResource::GetResString(Text::ZonesWithoutHours).arg(sides), QMessageBox::Warning);
    click(*finance, "btnFinanceImport");
    // Missing hours lead to a warning but don't stop the import, so there are results. The call of
    // done() makes sure that the warning was really shown.
    EXPECT_TRUE(finance->hasResults() && dialogs.done());
}

TEST_F(FinanceImport, NamesThePondsZonesWithoutHours)
{
    DesignWindow &design = openDesign("Harbour Basin");
    // The list counts from 0 but the message counts from 1, so index 1 appears as "Zone 2". Both
    // sides are set to zero, so both are named.
    design.LoadsHome->document().ZoneList[1].hours = {0, 0};
    runCalculation(design); // the length doesn't depend on the hours
    ASSERT_TRUE(design.resultsCurrent());
    dialogs.dialog("frmFinanceImport", [](QDialog &chooser) { click(chooser, "cmdOK"); });
    const QString sides = "Zone 2 (Cooling), Zone 2 (Heating)";
    dialogs.message(modResource::GetResString(Text::ZonesWithoutHours).arg(sides), QMessageBox::Warning);
    click(*finance, "btnFinanceImport");
    EXPECT_TRUE(finance->hasResults() && dialogs.done());
}
