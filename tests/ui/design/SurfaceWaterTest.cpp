/*
 * Checks how the surface water design window corrects entries, opens and closes boxes that depend
 * on each other, and decides whether its results are still current. The fixture shows the window
 * and then marks its results as current, so a test can see which action makes them stale. Typing
 * goes through enter(), which first turns to the page of the box. Warnings are scripted before the
 * entry that raises them.
 */
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/design/surfacewater/frmSWDesign.h"

#include <gtest/gtest.h>

class SurfaceWater : public testing::Test
{
protected:
    SurfaceWater()
    {
        shell.show(&window);
        window.markCurrent();
    }
    // Boxes are named by QString here, and only line edits can be read; a label needs another
    // lookup.
    QString text(const QString &name) { return child<QLineEdit>(window, name).text(); }
    void enter(const QString &box, const QString &typed)
    {
        turnTo(window, box);
        ::enter(window, box, typed);
    }
    void pick(const QString &list, int row) { pickEntry(window, list, row); }

    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    frmSWDesign &window = *new frmSWDesign(shell, 1);
};

TEST_F(SurfaceWater, BoxesTakeWhatTheyCan)
{
    // The former value is typed first to tell two outcomes apart: after 70, an entry of 250 shows
    // the usual 85.0, while -5 after 12 shows the former 12.0. A twin is a second box that must
    // show the same value.
    const struct {
        const char *what, *box, *former, *typed, *shown, *twin = nullptr;
    } rows[] = {
        {"over 212 °F: the usual inlet", "FLInletTempText(0)", "70", "250", "85.0", "FLInletTempText(2)"},
        {"over 212 °F: the usual inlet", "FLInletTempText(3)", "50", "250", "55.0", "FLInletTempText(1)"},
        {"no circuit: one", "PIParallelLoopsText(3)", "7", "0", "1", "PIParallelLoopsText(1)"},
        {"half a circuit: rounded", "PIParallelLoopsText(0)", "7", "3.5", "4", "PIParallelLoopsText(2)"},
        {"a negative length: the former one", "PIExtraEqvLengthText", "12", "-5", "12.0"},
        {"no number: the former one", "PIHeaderNumberText(0)", "3", "none", "3"},
        {"a header at the surface", "SOHeaderDepthText", "4", "0", "0.0"},
        {"no day of the year: the usual one", "SODayText(0)", "200", "400", "225"},
        {"0 °F: the freezing point", "SOGroundTempText", "60", "0", "32.0"},
        {"over 212 °F: the usual temperature", "WAHeaderTempText(3)", "40", "250", "35.0"},
        {"a negative area: the former one", "WASurfaceAreaText", "5000", "-1", "5000"},
    };
    for (const auto &row : rows) {
        SCOPED_TRACE(row.what);
        enter(row.box, row.former);
        enter(row.box, row.typed);
        EXPECT_EQ(text(row.box), row.shown);
        if (row.twin) {
            EXPECT_EQ(text(row.twin), row.shown);
        }
    }
    // The limit lies between these two flows. It is read from a property of the box and not from
    // its text.
    for (const auto &[flow, outOfRange] : {std::pair("2.9", false), {"2.8", true}}) {
        enter("FLFlowRateText", flow);
        EXPECT_EQ(child(window, "FLFlowRateText").property("outOfRange"), outOfRange) << flow;
    }
}

TEST_F(SurfaceWater, AHeaderInWaterAndBranchesInSoilExcludeEachOther)
{
    const auto enabled = [this](const char *box) { return child(window, box).isEnabled(); };
    EXPECT_FALSE(enabled("PIHeaderLengthText(2)"));
    enter("PIHeaderNumberText(1)", "2");
    EXPECT_TRUE(enabled("PIHeaderLengthText(2)"));
    EXPECT_FALSE(enabled("PIHeaderLengthText(3)")); // new designs have 50 ft of header in the water
    // The water header must be 0 before a branch length can be entered, because each of the two
    // closes the other's box.
    enter("PIHeaderLengthText(0)", "0");
    enter("PIHeaderLengthText(3)", "10");
    EXPECT_FALSE(enabled("PIHeaderLengthText(0)"));
    // Without branches their length goes back to 0.0, which opens the header's box again.
    enter("PIHeaderNumberText(1)", "0");
    EXPECT_EQ(text("PIHeaderLengthText(3)"), "0.0");
    EXPECT_TRUE(enabled("PIHeaderLengthText(0)"));
}

TEST_F(SurfaceWater, TheOnlyDesignMethodStaysChosen)
{
    auto &method = child<QAbstractButton>(window, "PALengthModeOption(0)");
    // A click normally switches a checkable button off, so the window has to keep this one on.
    method.click();
    EXPECT_TRUE(method.isChecked());
}

TEST_F(SurfaceWater, WaterOnTheWrongSideOfTheFluidStaysAsTyped)
{
    dialogs.message("The cooling inlet temperature cannot be less than the summer surface water temperature.",
                    QMessageBox::Warning);
    enter("WALoopTempText(0)", "60");
    dialogs.message("The heating inlet temperature cannot exceed the winter surface water temperature.",
                    QMessageBox::Warning);
    enter("WALoopTempText(1)", "36");
    // No further message is scripted here. Both entries stay, 60 for cooling and 36 for heating,
    // although each was warned about.
    for (const char *box : {"WALoopTempText(0)", "WALoopTempText(1)", "WAHeaderTempText(0)"})
        child(window, box).setFocus(); // visiting a box without an entry shows no message
    EXPECT_EQ(window.document().loopWaterTemperature, (Sides<double>{60, 36}));
}

// Branches are entered in Commercial mode. In Residential mode their section is visible only while there are branches.
TEST_F(SurfaceWater, InResidentialBranchesAreSeenWhileThereAreAny)
{
    const auto seen = [this] { return !child(window, "PIHeaderFrame(1)").isHidden(); };
    shell.residentialMode = true;
    window.Form_Activate();
    EXPECT_FALSE(seen());
    // The section is hidden at this point, so the number is set in the document, and the window
    // has to be activated again to take notice.
    window.document().headers[branchHeader].headerLines = 2;
    window.Form_Activate();
    EXPECT_TRUE(seen());
    turnTo(window, "PIHeaderNumberText(1)");
    auto &lines = child<QLineEdit>(window, "PIHeaderNumberText(1)");
    lines.setFocus();
    // With the old text selected, the typed 0 replaces the 2 instead of being added to it.
    lines.selectAll();
    QTest::keyClicks(&lines, "0");
    EXPECT_TRUE(seen()); // the user may go on to type "03"
    // Leaving the box completes the entry, and only then may the section go.
    QTest::keyClick(&lines, Qt::Key_Tab);
    EXPECT_FALSE(seen());
}

TEST_F(SurfaceWater, OnlyWhatTheSizingReadsMakesResultsStale)
{
    pick("WASurfaceWaterTypeCombo", 2);
    // The results were marked current by the fixture and must stay so through these entries and
    // through a change of units and back.
    enter("WASurfaceAreaText", "500");
    enter("WALoopPipeDepthText", "9");
    window.setUnits(Units::Metric);
    window.setUnits(Units::English);
    EXPECT_TRUE(window.resultsCurrent());
    click(window, "PISlinkyOption(1)");
    EXPECT_FALSE(window.resultsCurrent());
    // Clicking option (1) also checks option (0): both show one choice.
    EXPECT_TRUE(child<QAbstractButton>(window, "PISlinkyOption(0)").isChecked());
}
