/*
 * Works a property window by itself, without the piping window around it, and checks the rows, the
 * pipes in the document and the number of edits. Each test begins with the first of two circuits,
 * in English units. The callback given to the window only counts, so a test that needs the refresh
 * following a change calls showElement itself. Keys go to whatever has the focus, which is why a
 * row is clicked before anything is typed.
 */
#include "core/piping/Networks.h"
#include "core/piping/PumpLinks.h"
#include "platform/ClicksAndKeys.h"
#include "support/DialogScript.h"
#include "support/Widgets.h"
#include "ui/piping/PropertyWindow.h"

#include <QApplication>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QTreeWidget>
#include <gtest/gtest.h>

class PropertyWindowTest : public testing::Test
{
protected:
    PropertyWindowTest()
    {
        // clickOn doesn't scroll, so the rows a test clicks must fit into this height.
        window.resize(400, 900);
        window.show();
        window.activateWindow();
        // Until the window is active, QApplication::focusWidget may be null, and keys would have
        // no receiver.
        waitFor([this] { return window.isActiveWindow(); });
        window.showElement("CKey - 1", Units::English);
    }

    // The match is exact and the first hit counts. The row must exist, though it may be in a
    // folded category.
    QTreeWidgetItem &item(const QString &name) { return *tree.findItems(name, Qt::MatchRecursive).at(0); }

    void clickOn(const QString &name)
    {
        QTest::mouseClick(tree.viewport(), Qt::LeftButton, {}, tree.visualItemRect(&item(name)).center());
        // Handles pending events, so that an editor opened by the click has the focus before keys
        // are sent.
        QApplication::processEvents();
    }

    static void keys(const QString &text) { QTest::keyClicks(QApplication::focusWidget(), text); }
    static void key(Qt::Key key)
    {
        QTest::keyClick(QApplication::focusWidget(), key);
        QApplication::processEvents();
    }

    const Pipe &supplyOf(const QString &key) { return document.network.find(key)->pipeSection[supplyPipe]; }

    // The order of these members matters: window is built from document and a callback that uses
    // edits, and tree is then looked up inside window.
    PipingDocument document = networkOf("P(C C)");
    int edits = 0;
    DialogScript dialogs;
    PropertyWindow window{document, [this] { ++edits; }};
    QTreeWidget &tree = *window.findChild<QTreeWidget *>();
};

TEST_F(PropertyWindowTest, takesTypedAndChosenValuesAndShowsWhatFollows)
{
    // A click on a category unfolds it, which the rows below need before they can be clicked.
    clickOn("Pipe 1");
    clickOn("Pipe 1 Length (ft)");
    EXPECT_EQ(child<QLabel>(window, "PropertyWindow1.description").text(), "*Length of Pipe 1");
    keys("150");
    key(Qt::Key_Return);
    EXPECT_EQ(item("Pipe 1 Length (ft)").text(1), "150.00");
    EXPECT_TRUE(item("Pipe 1 Length (ft)").font(1).bold());
    EXPECT_EQ(item("Pipe 1 Volume (gal)").text(1), "7.09");

    keys("7"); // after Enter, the next row is edited
    key(Qt::Key_Down);
    EXPECT_EQ(supplyOf("CKey - 1").extraEqvLength, 7);
    // Returns to the row that just took the 7, so the 8 below must replace that value.
    key(Qt::Key_Up);
    QTest::keyClick(&tree, Qt::Key_8); // typing begins to edit the row
    key(Qt::Key_Up);
    EXPECT_EQ(supplyOf("CKey - 1").extraEqvLength, 8);

    clickOn("Pipe 1 Size");
    QAbstractItemView *list = window.findChild<QComboBox *>()->view();
    ASSERT_TRUE(list->isVisible());
    QTest::keyClick(list, Qt::Key_Down);
    QTest::keyClick(list, Qt::Key_Return);
    QApplication::processEvents();
    EXPECT_EQ(item("Pipe 1 Diameter [Outer] (in)").text(1), "1.66");
    // One edit each for 150, 7, 8 and the size; moving between rows adds none.
    EXPECT_EQ(edits, 4);
}

TEST_F(PropertyWindowTest, aDoubleClickTakesTheWholeNumber)
{
    clickOn("Pipe 1");
    clickOn("Pipe 1 Length (ft)"); // opens an editor, which gets the double click
    QWidget *editor = QApplication::focusWidget();
    QTest::mouseDClick(editor, Qt::LeftButton, {}, {35, 8});
    // The pointer moves by one pixel before the release, as a hand would. This must not shrink the
    // selection, or 400 would be mixed with digits of the old number.
    QTest::mouseMove(editor, {36, 8});
    QTest::mouseRelease(editor, Qt::LeftButton, {}, {36, 8});
    keys("400");
    key(Qt::Key_Return);
    EXPECT_EQ(supplyOf("CKey - 1").length, 400);
}

TEST_F(PropertyWindowTest, aDoubleClickOpensAList)
{
    clickOn("Pipe 1");
    clickOn("Pipe 1 Size");
    const QAbstractItemView *list = window.findChild<QComboBox *>()->view();
    QTest::mouseDClick(list->window(), Qt::LeftButton, {}, {0, 0}); // the opened list gets the second click
    EXPECT_TRUE(list->isVisible());
}

TEST_F(PropertyWindowTest, goesOnWithTabAndEnterToWhatCanBeEdited)
{
    clickOn("Pipe 1");
    clickOn("Pipe 1 Length (ft)");
    keys("250");
    key(Qt::Key_Tab);
    keys("12");
    for (const Qt::Key again : {Qt::Key_Tab, Qt::Key_Return}) {
        // The limit of 50 ends the loop if the key never comes round to the length again.
        for (int press = 0; press < 50 && tree.currentItem() != &item("Pipe 1 Length (ft)"); ++press)
            key(again);
        EXPECT_EQ(tree.currentItem(), &item("Pipe 1 Length (ft)"));
        EXPECT_EQ(supplyOf("CKey - 1").length, 250);
        EXPECT_EQ(supplyOf("CKey - 1").extraEqvLength, 12);
        // Leaves the length row, as otherwise the loop of the next round would end without a
        // single press.
        key(again);
    }
    QLineEdit beside(&window);
    beside.show();
    // Escape closes the editor; with none open, Tab leaves the tree for the next widget.
    key(Qt::Key_Escape);
    key(Qt::Key_Tab);
    EXPECT_TRUE(beside.hasFocus());
}

TEST_F(PropertyWindowTest, takesAllKeysThatAreTypedInAClosedList)
{
    const ClicksAndKeys asInTheProgram(nullptr);
    clickOn("Pipe 1");
    clickOn("Pipe 1 Name");
    for (const Qt::Key leave : {Qt::Key_Tab, Qt::Key_Return}) {
        while (tree.currentItem() != &item("Pipe 1 Size"))
            key(Qt::Key_Tab);
        const int before = edits;
        keys("1 1/4");
        // Typing in the closed list counts as no edit yet; only leaving the row takes the choice.
        EXPECT_EQ(edits, before);
        key(leave);
        EXPECT_EQ(item("Pipe 1 Size").text(1), "1 1/4 in. (32 mm)");
        EXPECT_NE(tree.currentItem(), &item("Pipe 1 Size"));

        clickOn("Pipe 1 Size");
        // The click opened the list. Escape closes it but keeps the row in editing, so the two
        // Down keys step from 1 1/4 in. to 2 in., and the click on another row takes that.
        QTest::keyClick(QApplication::activePopupWidget()->findChild<QAbstractItemView *>(), Qt::Key_Escape);
        QApplication::processEvents();
        key(Qt::Key_Down);
        key(Qt::Key_Down);
        clickOn("Pipe 1 Length (ft)");
        EXPECT_EQ(item("Pipe 1 Size").text(1), "2 in. (50 mm)");
    }
}

TEST_F(PropertyWindowTest, tabGoesOnAfterTheCategoryOfTheEditedRowWasFolded)
{
    QLineEdit beside(&window);
    beside.show();
    const auto editAndFold = [this] {
        item("Pipe 1 Length (ft)").parent()->setExpanded(true);
        clickOn("Pipe 1 Length (ft)");
        const QRect category = tree.visualItemRect(item("Pipe 1 Length (ft)").parent());
        // The arrow of a top-level row lies in the indentation left of its text. Folding there
        // hides the row whose editor is open.
        const QPoint arrow(tree.indentation() / 2, category.center().y());
        QTest::mouseClick(tree.viewport(), Qt::LeftButton, {}, arrow);
        EXPECT_FALSE(item("Pipe 1 Length (ft)").parent()->isExpanded());
    };
    item("Name").parent()->setExpanded(true);
    editAndFold();
    key(Qt::Key_Backtab);
    EXPECT_EQ(tree.currentItem()->parent(), item("Name").parent());
    // With this category folded as well, Tab finds no further row to edit and goes on to the field
    // beside the tree.
    item("Name").parent()->setExpanded(false);
    editAndFold();
    key(Qt::Key_Tab);
    EXPECT_TRUE(beside.hasFocus());
}

TEST_F(PropertyWindowTest, keepsTheValueWhenAnEntryIsRefusedDroppedOrUnchanged)
{
    // 100.004 shows as 100.00, so an untouched entry that was read back from its text would lose
    // the 0.004.
    document.network.find("CKey - 1")->pipeSection[supplyPipe].length = 100.004;
    window.showElement("CKey - 1", Units::English);
    clickOn("Pipe 1");

    clickOn("Pipe 1 Length (ft)");
    key(Qt::Key_Return);
    clickOn("Pipe 1 Length (ft)");
    keys("5");
    key(Qt::Key_Escape);
    clickOn("Pipe 1 Length (ft)");
    keys("-5");
    dialogs.message("Input Error!", QMessageBox::NoIcon);
    key(Qt::Key_Return);
    // The message may appear only after the key has been handled, so the test waits until its
    // script is used up.
    waitFor([this] { return dialogs.done(); });

    EXPECT_EQ(supplyOf("CKey - 1").length, 100.004);
    EXPECT_EQ(item("Pipe 1 Length (ft)").text(1), "100.00");
    EXPECT_EQ(edits, 0);
}

TEST_F(PropertyWindowTest, givesAnEmptiedNameItsFormerTextBack)
{
    addCirculationPump(document, "CKey - 1");
    PipingUnit &unit = *document.network.find("CKey - 1");
    // A group, a fitting name and the pump above make sure that each row tested has a text to
    // lose.
    unit.groupName = "East";
    unit.fittingList[supplyFittings][0].name = "Elbow";
    window.showElement("CKey - 1", Units::English);
    const QStringList names{"Name", "Pipe 1 Name", "Pipe 1 Fitting #1 Name", "Pump Name"};
    for (const QString &name : names + QStringList{"Group Name"}) {
        const QString former = item(name).text(1);
        EXPECT_NE(former, "") << qPrintable(name);
        item(name).parent()->setExpanded(true);
        clickOn(name);
        static_cast<QLineEdit *>(QApplication::focusWidget())->selectAll();
        key(Qt::Key_Delete);
        key(Qt::Key_Return);
        EXPECT_EQ(item(name).text(1), names.contains(name) ? former : "") << qPrintable(name);
    }
    // Only the group name may become empty, so emptying it is the one real edit.
    EXPECT_EQ(edits, 1);
}

TEST_F(PropertyWindowTest, givesAnOpenEntryToTheElementAndUnitsItWasBegunIn)
{
    clickOn("Pipe 1");
    clickOn("Pipe 1 Length (ft)");
    keys("12");
    // Showing the same element again must leave the open editor alone: the 12 typed before and the
    // 0 typed after make 120.
    window.showElement("CKey - 1", Units::English); // as after any change in the piping window
    keys("0");
    window.showElement("CKey - 2", Units::Metric);

    EXPECT_EQ(supplyOf("CKey - 1").length, 120);
    // The open entry went to the first circuit as 120 ft. The second still has its own 300 ft,
    // shown as 91.44 m.
    EXPECT_EQ(item("Pipe 1 Length (m)").text(1), "91.44");
    EXPECT_FALSE(item("Pipe 1 Length (m)").font(1).bold());
}

TEST_F(PropertyWindowTest, keepsCategoriesOpenByNameAndIsEmptyWithoutItsElement)
{
    EXPECT_FALSE(item("General").isExpanded());
    clickOn("Pipe 1");
    clickOn("General");
    window.showElement("PKey - 0", Units::English);
    EXPECT_TRUE(item("General").isExpanded());
    // The pipe category has another name for a pipe pair than for a circuit, so its open state
    // isn't carried over.
    EXPECT_FALSE(item("Pipe 1 - [Supply] ").isExpanded());

    clickOn("Name");
    keys("Gone");
    // The element goes while its name is being edited. The entry then has no owner and must be
    // dropped without counting as an edit.
    deleteElement(document, "PKey - 0");
    window.showElement("PKey - 0", Units::English);
    window.settle();
    EXPECT_EQ(tree.topLevelItemCount(), 0);
    EXPECT_EQ(edits, 0);
}
