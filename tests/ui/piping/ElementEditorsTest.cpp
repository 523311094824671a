/*
 * Edits elements through the property grid and the dialogs of a whole piping window, then compares
 * the document, the grid and the tint of Calculate. A dialog's answer is queued in dialogs before
 * the command that opens it. Text typed into the grid is left in its open editor, so the next
 * click has to take it.
 */
#include "PipingFixture.h"

#include <QApplication>
#include <QTreeWidget>

// Tests the property window and the two dialogs for elements within the piping window.
class ElementEditors : public PipingFixture
{
protected:
    QTreeWidget &grid() const { return *child(*window, "PropertyWindow1").findChild<QTreeWidget *>(); }
    QTreeWidgetItem *gridRow(const QString &name) const { return grid().findItems(name, Qt::MatchRecursive).at(0); }

    void typeIntoGrid(const QString &name, const QString &text) const
    {
        // A row in a folded category can't show an editor, so all are unfolded before F2.
        grid().expandAll();
        grid().setCurrentItem(gridRow(name));
        QTest::keyClick(&grid(), Qt::Key_F2);
        QTest::keyClicks(grid().focusWidget(), text);
    }
};

TEST_F(ElementEditors, aModuleIsBuiltFromItsPresetAsTheDialogChangedIt)
{
    turnTo(automationTab);
    enter(*window, "txtCircuitLength", "250");
    turnTo(layoutTab);

    dialogs.dialog("frmGHXModuleOptions", [](QDialog &dialog) { dialog.reject(); });
    choose(rootLevel, "mnuAddGHXModule");
    dialogs.dialog("frmGHXModuleOptions", [](QDialog &dialog) {
        enter(dialog, "txtCircuitNumber", "3");
        click(dialog, "OKButton");
    });
    choose(rootLevel, "mnuAddGHXModule");

    EXPECT_EQ(shape(), "P(C R(C R(C)))");
    // The dialog left the circuit length alone, so 250 must come from the automation tab.
    EXPECT_EQ(document().network.units[5].pipeSection[returnPipe].length, 250);
    // The 3 entered in the dialog counts for that one module and doesn't reach the preset.
    EXPECT_EQ(document().presets[ghxModule].sectionOutletNumber, 8);
    EXPECT_EQ(gridRow("Group Name")->text(1), "GHX Module #01");
}

TEST_F(ElementEditors, theGridFollowsTheDocumentAndCalculateTakesWhatIsBeingTyped)
{
    replaceNetwork("P(C C)");
    pointAt(1);
    typeIntoGrid("Pipe 1 Length (ft)", "900");
    calculate();
    EXPECT_FALSE(tinted());
    EXPECT_LT(gridRow("Pipe 1 Flow Rate (gpm)")->text(1).toDouble(), 13);
    pick("FlowRateTypeCombo", purgeFlow);
    EXPECT_GT(gridRow("Pipe 1 Flow Rate (gpm)")->text(1).toDouble(), 30);

    // A new name leaves the results valid, but a new length makes them stale.
    typeIntoGrid("Name", "Deep bore");
    pointAt(2);
    EXPECT_EQ(caption(1), "Deep bore");
    EXPECT_FALSE(tinted());
    typeIntoGrid("Pipe 1 Length (ft)", "800");
    pointAt(1);
    EXPECT_TRUE(tinted());

    choose(2, "mnuDeleteNode");
    EXPECT_EQ(grid().topLevelItemCount(), 0);
}

TEST_F(ElementEditors, theManagerChangesItsElementOnlyWithOK)
{
    replaceNetwork("P(C)");
    calculate();
    // Cancel has to come first: OK leaves Calculate tinted, and the check after Cancel needs it
    // untinted.
    for (const QString answer : {"CancelButton", "OKButton"}) {
        dialogs.dialog("frmPipeAndFittingManager", [&](QDialog &dialog) {
            type(dialog, "txtPipeLength(0)", "40");
            click(dialog, answer);
        });
        choose(0, "mnuPipeAndFittingManager");
        EXPECT_EQ(gridRow("Pipe 2 Length (ft)")->text(1), answer == "OKButton" ? "40.00" : "200.00");
        EXPECT_EQ(tinted(), answer == "OKButton");
    }
    EXPECT_EQ(shape(), "P(C)");
}
