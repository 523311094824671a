/*
 * Takes the finance window through its commands: open, calculate, graph, print, import, save and
 * close. Most tests open a sample analysis, whose simple payback is 8.0, change an input and check
 * whether the results shown were calculated again. tinted() tells that apart: it is true before
 * the first calculation and after a change, and false once results match the inputs. Dialogs are
 * scripted in the order in which a command raises them.
 */
#include "FinanceWindow.h"

#include "core/base/LineFile.h"
#include "platform/Chart.h"

#include <QDir>

// QDir lists nothing for a folder that doesn't exist, so the count is 0 before any table has been
// written.
static qsizetype yearlyTables()
{
    return QDir(programPath("finance/Finance Data")).entryList(QDir::Files).size();
}

TEST_F(FinanceWindow, OpenCalculatesButOnlyCalculateLeavesYearlyTables)
{
    EXPECT_TRUE(tinted());
    EXPECT_FALSE(child(window, "finGraphCommand").isVisible());
    open(harbourOffice());
    EXPECT_EQ(shown(simplePayback), "8.0");
    EXPECT_FALSE(tinted());
    enter("txtYears", "30");
    // Turning to the results calculates again, so the tint is gone, but no files are written until
    // calculate().
    step(onResultsTab);
    EXPECT_FALSE(tinted());
    EXPECT_EQ(yearlyTables(), 0);
    calculate();
    EXPECT_EQ(yearlyTables(), 2);
}

TEST_F(FinanceWindow, TheResultsTabShowsOneSystemWhollyAsCalculated)
{
    // The expected numbers are as calculated by the program: they guard against change.
    open(harbourOffice());
    enter("txtYears", "10");
    EXPECT_TRUE(tinted());
    for (int steps = 0; steps < 6; ++steps)
        step(onInputsTab);
    // The period and the equipment are changed after the calculation. The results must go on
    // showing 25 years and "Boiler", not 10 years and "Furnace".
    pickEntry(window, "cbxAltEquipmentType(1)", "Furnace");
    EXPECT_EQ(shown("lblCurrentSystem(1)"), "5");
    EXPECT_EQ(shown("lblAltSystemName(3)"), "Boiler");
    EXPECT_EQ(shown("lblGeothermalCosts(20).caption"), "NPV Total Savings (25 years)");
    // Only the leading digits are compared, which leaves the last ones open.
    EXPECT_TRUE(shown(totalSavings).startsWith("155,96"));
}

TEST_F(FinanceWindow, ItsGraphOpensAndChangesItsViewWithLatestResults)
{
    open(harbourOffice());
    const QString before = shown("lblGeothermalCosts(0)");
    enter("txtSummerRate(0)", "0.5");
    // Opening the graph has to calculate with the new rate first; changing its view below has to
    // do the same for 0.7.
    click(window, "finGraphCommand");
    const QString opened = shown("lblGeothermalCosts(0)");
    EXPECT_FALSE(tinted());
    EXPECT_NE(opened, before);
    enter("txtSummerRate(0)", "0.7");
    ChildWindow *graph = shell.window("frmEcGraphFinance");
    ASSERT_TRUE(graph);
    click(*graph, "optGraphType(0)");
    EXPECT_FALSE(tinted());
    EXPECT_NE(shown("lblGeothermalCosts(0)"), opened);
}

TEST_F(FinanceWindow, ItsGraphIsPrintedAndSavedWithLatestResults)
{
    open(harbourOffice());
    click(window, "finGraphCommand");
    ChildWindow &graph = *shell.window("frmEcGraphFinance");
    auto &chart = child<Chart>(graph, "ecGraphFinance");
    // The two prices differ, so each round must give a new picture. The options dialog is
    // rejected: the chart has to be redrawn even if nothing is printed or saved.
    for (const auto &[command, price] : {std::pair("PrintCommand", "0.5"), {"SaveCommand", "0.7"}}) {
        const QImage former = chart.picture();
        enter("txtSummerRate(0)", price);
        calculate();
        dialogs.dialog("frmGraph2DPrintOptions", [](QDialog &dialog) { dialog.reject(); });
        click(graph, command);
        EXPECT_NE(chart.picture(), former) << command;
    }
}

TEST_F(FinanceWindow, ImportPutsBackTheImportedPeriodUntilAnotherAnalysisIsOpened)
{
    FinanceDocument imported = harbourOffice();
    imported.importedPeriod = true;
    imported.numberOfYears = 12;
    open(imported);
    // Leaving the import and coming back replaces the typed 30 by the imported 12. The analysis
    // opened afterwards has no imported period, so there the 30 stays.
    click(window, "optImport(1)");
    enter("txtYears", "30");
    click(window, "optImport(0)");
    EXPECT_EQ(shown("txtYears"), "12");
    open(harbourOffice());
    enter("txtYears", "30");
    click(window, "optImport(0)");
    EXPECT_EQ(shown("txtYears"), "30");
}

TEST_F(FinanceWindow, ANumberBeingTypedIsStoredInItsSystemWhenAnotherIsShown)
{
    // typeInto() leaves the entry unfinished, so the step itself has to store the 7 before the
    // next system's 0.0 appears.
    typeInto("txtAltAdditionalPower(0)", "7");
    step(onInputsTab);
    EXPECT_EQ(shown("txtAltAdditionalPower(0)"), "0.0");
    EXPECT_EQ(document.alternateSystem[0].annualAdditionalPower[cooling], 7);
}

TEST_F(FinanceWindow, AnOverflowIsReportedAndTheResultsStay)
{
    open(harbourOffice());
    // 1e308 still fits into a double, whose largest value is about 1.8e308, but multiplying it
    // goes beyond that. So the entry is accepted and the calculation fails.
    enter("txtGeoInstalledCapacity(0)", "1e308");
    dialogs.message("Overflow - 6", QMessageBox::Warning);
    calculate();
    dialogs.message("Overflow - 6", QMessageBox::Warning);
    // Printing calculates too, hence the second message. The old payback stays on view, but
    // tinted.
    click(window, "FIPrintCommand");
    EXPECT_EQ(shown(simplePayback), "8.0");
    EXPECT_EQ(shown("lblAltPower(0)"), "---");
    EXPECT_TRUE(tinted());
    EXPECT_EQ(yearlyTables(), 0);
}

// The program saves such analyses. So it must also open them, or users would lose their inputs.
TEST_F(FinanceWindow, AnAnalysisThatOverflowsOpensWithoutResultsAndCanBeMended)
{
    FinanceDocument overflowing = harbourOffice();
    // A good analysis is opened first, so that its 8.0 has to disappear when the overflowing one
    // replaces it.
    open(overflowing);
    overflowing.floorSpace = 1e308;
    dialogs.message("Overflow - 6", QMessageBox::Warning);
    open(overflowing);
    EXPECT_FALSE(window.hasResults());
    EXPECT_EQ(shown(simplePayback), "0.0");
    EXPECT_TRUE(tinted());
    enter("txtMechanicalRoom(2)", QString::number(harbourOffice().floorSpace));
    calculate();
    EXPECT_EQ(shown(simplePayback), "8.0");
}

TEST_F(FinanceWindow, AForeignFileLeavesTheAnalysisAsItIs)
{
    open(harbourOffice());
    const QString design = folder.path("work files/Harbour Office.kvn");
    // The file is refused only after it was chosen, so period and file name must still be those of
    // the open analysis.
    dialogs.file(design);
    dialogs.message("Type mismatch: " + design + ", line 1 - 13", QMessageBox::Warning);
    click(window, "FIOpenCommand");
    EXPECT_EQ(shown("txtYears"), "25");
    EXPECT_EQ(shown("txtWorkingFinanceFile"), "Test.fin");
}

TEST_F(FinanceWindow, SaveIsOfferedUntilItHappenedAndAgainAfterAnyChange)
{
    const auto answer = [this](const QString &name, QMessageBox::StandardButton button) {
        dialogs.message("Save " + name + " before closing?", QMessageBox::Question, "Save Dialog", button);
    };
    // Yes leads to a file dialog. Cancelling that means nothing was saved, so the window must
    // refuse to close.
    answer("Untitled.fin", QMessageBox::Yes);
    dialogs.fileCancel();
    EXPECT_FALSE(window.close());

    enter("txtInflationRate(0)", "6");
    dialogs.file(file);
    click(window, "FISaveCommand");
    // Changing units or stepping to another system isn't a change of the analysis: Save stays
    // disabled, and closing asks nothing.
    click(window, "MetricCheck");
    step(onInputsTab);
    EXPECT_FALSE(child(window, "FISaveCommand").isEnabled());
    EXPECT_TRUE(window.mayClose());
    EXPECT_EQ(frmFinance(shell).document.discountRate, 6); // a new analysis begins with the rates that were saved last

    click(window, "salvageCheck");
    EXPECT_TRUE(child(window, "FISaveCommand").isEnabled());
    // Cancel ends the command, so no file dialog is scripted after it.
    answer("Test.fin", QMessageBox::Cancel);
    click(window, "FIOpenCommand");
}
