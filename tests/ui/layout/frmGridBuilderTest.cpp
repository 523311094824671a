/*
 * Tests the grid builder, where the points of a borehole field are entered by hand, laid out
 * automatically, saved, opened and passed on to a design window. The tests work on the widgets by
 * their names and compare the whole list of points as one string, so a change to a wrong point
 * shows as well. Answers to file dialogs and messages are queued in DialogScript before the click
 * that brings them up. Much of this concerns entries that are typed but not finished: adding a
 * point, clicking the plot and closing the window must all store them.
 */
#include "core/base/LineFile.h"
#include "platform/Chart.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/base/GridTarget.h"
#include "ui/base/ReviewTable.h"
#include "ui/base/Table.h"
#include "ui/layout/frmGridBuilder.h"

#include <QDir>
#include <QHeaderView>
#include <QLabel>
#include <QPointer>
#include <gtest/gtest.h>

// Takes the place of a design window as the receiver of a grid, and keeps the name of the file it
// was given. The name stays empty if nothing arrives.
class Design : public ChildWindow, public GridTarget
{
public:
    Design(Shell &shell, const QString &title) : ChildWindow(shell, "frmBHDesign") { setWindowTitle(title); }
    void importGridBuilder(const QString &gridFile) override { file = gridFile; }
    QString file;
};

class frmGridBuilderTest : public testing::Test
{
protected:
    // The builder is created from the shell, so the shell has to be declared before it. The
    // fixture keeps only a reference and doesn't delete the builder.
    frmGridBuilderTest() : builder(*new frmGridBuilder(shell)) { shell.show(&builder); }

    QString listed() const // as in "1 0.00 5.00 1 | 2 0.00 10.00 1"
    {
        const auto &list = child<Table>(builder, "lstGrid");
        QStringList rows;
        for (int row = 0; row < list.rowCount(); ++row) {
            QStringList cells;
            for (int column = 0; column < list.columnCount(); ++column)
                cells.append(list.item(row, column)->text());
            rows.append(cells.join(' '));
        }
        return rows.join(" | ");
    }
    void select(int row) { child<Table>(builder, "lstGrid").selectRow(row); }
    // The layout is the position in the list of layouts. Only the first count is set; spacing and
    // offset keep what they had.
    void build(int layout, const char *columns)
    {
        pickEntry(builder, "cbxAutoBuild", layout);
        enter(builder, "txtCount(0)", columns);
        click(builder, "cmdAutoBuild");
    }
    void save(const QString &file)
    {
        // The answer must be waiting before the click, because the dialog runs inside it.
        dialogs.file(folder.path(file));
        click(builder, "cmdSaveFile");
    }

    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    frmGridBuilder &builder;
};

static constexpr const char *addPointButton = "cmdGridPoint(0)", *removePointButton = "cmdGridPoint(1)";

TEST_F(frmGridBuilderTest, PointsAreEnteredByHand)
{
    EXPECT_FALSE(child(builder, removePointButton).isEnabled());
    click(builder, addPointButton);
    enter(builder, "txtGridCoordinates(0)", "100");
    enter(builder, "txtGroup(0)", "2");
    // The new point takes over group 2 from the point before it.
    click(builder, addPointButton);
    type(builder, "txtGridCoordinates(1)", "50.5"); // not stored yet when the next point is added
    select(0);
    // A new point goes in after the selected one, here the first. The point with 50.5 therefore
    // moves from number 2 to 3, and its unfinished entry must move with it.
    click(builder, addPointButton);
    EXPECT_EQ(listed(), "1 100.00 0.00 2 | 2 0.00 0.00 2 | 3 0.00 50.50 2");
    // The values are converted, not just relabelled: 100 * 0.3048 = 30.48 and 50.5 * 0.3048 =
    // 15.39. On the way back, 3.048 becomes 10.00.
    builder.setUnits(Units::Metric);
    EXPECT_EQ(listed(), "1 30.48 0.00 2 | 2 0.00 0.00 2 | 3 0.00 15.39 2");
    enter(builder, "txtGridCoordinates(0)", "3.048");
    builder.setUnits(Units::English);
    EXPECT_EQ(child<QLineEdit>(builder, "txtGridCoordinates(0)").text(), "10.00");

    child<Table>(builder, "lstGrid").selectAll();
    click(builder, removePointButton);
    EXPECT_EQ(listed(), "");
}

TEST_F(frmGridBuilderTest, ANewPointTakesWhatIsTypedNext)
{
    for (const char *x : {"100", "200", "300"}) {
        click(builder, addPointButton);
        // The keys go to whatever has the focus, so adding a point must lead to its first
        // coordinate and let the typed number replace the 0 there.
        QTest::keyClicks(builder.focusWidget(), x);
    }
    // The click on the button stores the first two numbers; the last one needs a key that leaves
    // the box.
    QTest::keyClick(builder.focusWidget(), Qt::Key_Tab);
    EXPECT_EQ(listed(), "1 100.00 0.00 1 | 2 200.00 0.00 1 | 3 300.00 0.00 1");
}

TEST_F(frmGridBuilderTest, ADoubleClickOnACellLeadsToItsBox)
{
    for (int point = 0; point < 3; ++point)
        click(builder, addPointButton);
    const auto &list = child<Table>(builder, "lstGrid");
    // Two numbers are typed, each followed by Tab, so the result shows where the typing began.
    // From column 1 they fill both coordinates; from column 2 they fill the second coordinate and
    // the group, as in "0.00 45.00 65".
    const struct {
        int column;
        QPoint jitter; // how the mouse moves before its button is released
        const char *secondPoint;
    } cases[]{{1, {}, "45.00 65.00 1"},
              {2, {}, "0.00 45.00 65"},
              {0, {}, "45.00 65.00 1"}, // the point's number can't be changed
              {1, {0, -20}, "45.00 65.00 1"}};
    for (const auto &[column, jitter, secondPoint] : cases) {
        SCOPED_TRACE(testing::Message() << column << ' ' << jitter.y());
        // Starts on another row, so that the double click itself has to select the second point.
        select(0);
        // The events go to the window and not to the list, so Qt finds the widget, moves the focus
        // and recognises the double click as it does for a user.
        QWindow *window = builder.windowHandle();
        const QPoint place = list.viewport()->mapTo(&builder, list.visualItemRect(list.item(1, column)).center());
        QTest::mouseClick(window, Qt::LeftButton, {}, place);
        QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval; // otherwise it would be a second single click
        QTest::mousePress(window, Qt::LeftButton, {}, place);
        QTest::mouseMove(window, place + jitter);
        QTest::mouseRelease(window, Qt::LeftButton, {}, place + jitter);
        for (const char *number : {"45", "65"}) {
            QTest::keyClicks(builder.focusWidget(), number);
            QTest::keyClick(builder.focusWidget(), Qt::Key_Tab);
        }
        EXPECT_EQ(listed(), QString("1 0.00 0.00 1 | 2 %1 | 3 0.00 0.00 1").arg(secondPoint));
        // Puts the second point back to its first state for the next case.
        enter(builder, "txtGridCoordinates(0)", "0");
        enter(builder, "txtGridCoordinates(1)", "0");
        enter(builder, "txtGroup(0)", "1");
    }
}

TEST_F(frmGridBuilderTest, AClickIntoThePlotEndsAnEntry)
{
    click(builder, addPointButton);
    click(builder, addPointButton);
    // The number is typed but not confirmed; only the click into the plot ends the entry.
    type(builder, "txtGridCoordinates(0)", "32");
    const auto *chart = builder.findChild<Chart *>();
    // A QPointer becomes null when its widget is deleted, which shows whether the redrawing after
    // the entry replaced the plot during the click.
    const QPointer<QWidget> plot = chart->childAt(chart->rect().center());
    QTest::mouseClick(plot, Qt::LeftButton);
    EXPECT_EQ(listed(), "1 0.00 0.00 1 | 2 32.00 0.00 1");
    EXPECT_TRUE(plot); // the plot must exist until Qt has handled the click
}

TEST_F(frmGridBuilderTest, LayoutsAddToWhatIsThere)
{
    // Three columns in two rows, 15 apart: the fourth point begins the second row at 0, 15.
    build(1, "3");
    EXPECT_EQ(listed(),
              "1 0.00 0.00 1 | 2 15.00 0.00 1 | 3 30.00 0.00 1 | 4 0.00 15.00 1 | 5 15.00 15.00 1 | 6 30.00 15.00 1");
    dialogs.message("Repeat point detected. Build aborted.", QMessageBox::NoIcon);
    // The same layout would put its first point on an existing one. The build is then given up as
    // a whole, and the six points stay as they were.
    click(builder, "cmdAutoBuild");
    EXPECT_EQ(child<Table>(builder, "lstGrid").rowCount(), 6);

    click(builder, "cmdReview");
    auto &table = child<ReviewTable>(builder, "lsvGrid");
    // Sorts the table by the number of the point, as a click on its heading does.
    emit table.horizontalHeader()->sectionClicked(0);
    EXPECT_FALSE(child(builder, addPointButton).isEnabled());
    EXPECT_FALSE(child(builder, "txtGridCoordinates(0)").isEnabled());
    // The offset moves the second layout clear of the first, so six more points make twelve.
    enter(builder, "txtOffset(1)", "100");
    click(builder, "cmdAutoBuild");
    EXPECT_EQ(table.shown().rows.size(), 12);
    // Sorted as text, the numbers would run 1, 10, 11, 12, 2.
    EXPECT_EQ(table.shown().rows[1][0], "2"); // sorted by value, so it isn't 10
    // A build while the review is shown must not bring the entry of single points back.
    EXPECT_FALSE(child(builder, addPointButton).isEnabled());
}

TEST_F(frmGridBuilderTest, EnterLeadsToTheBuildButtonAndThenPressesIt)
{
    build(3, "1");
    type(builder, "txtDistance(0)", "20");
    // The first two presses only lead on from the distance box to the button, so the list stays as
    // it is. The third presses the button and adds a point at the new distance of 20.
    for (const char *after : {"1 0.00 15.00 1", "1 0.00 15.00 1", "1 0.00 15.00 1 | 2 0.00 20.00 1"}) {
        QTest::keyClick(builder.focusWidget(), Qt::Key_Return);
        EXPECT_EQ(listed(), after);
    }
}

TEST_F(frmGridBuilderTest, AGridIsSavedOpenedAndHandedOver)
{
    dialogs.message("No grid points to export.", QMessageBox::NoIcon);
    click(builder, "cmdExportGrid");
    build(1, "2");
    dialogs.message("You must save your grid file before exporting the data.", QMessageBox::NoIcon);
    click(builder, "cmdExportGrid");
    QDir(folder.path("Grid Files")).mkpath("Yard");
    save("Grid Files/Yard/field.txt");
    // The name is shown relative to the folder Grid Files and with a backslash, and it is passed
    // on in the same form.
    EXPECT_EQ(child<QLabel>(builder, "txtGridFile").text(), "Yard\\field.txt");
    dialogs.message("No Design modules available for export.", QMessageBox::Warning);
    click(builder, "cmdExportGrid");

    auto *first = new Design(shell, "Borehole Design Project #1"),
         *second = new Design(shell, "Borehole Design Project #2");
    shell.show(first);
    shell.show(second);
    // The dialog is accepted as it comes up, and its preset choice is the design shown last.
    dialogs.dialog("frmExportGrid", [](QDialog &dialog) { click(dialog, "cmdOK"); });
    click(builder, "cmdExportGrid");
    EXPECT_EQ(second->file, "Yard\\field.txt");
    EXPECT_EQ(first->file, "");

    const QString changed = modResource::GetResString(Text::GridFileChangedSince);
    // The points in the window no longer match the file that the design would read, so the export
    // must stop. A deleted file gets the same message.
    writeFile(folder.path("Grid Files/Yard/field.txt"), "metric\r\n3,6\r\n"); // as if another program had changed it
    dialogs.message(changed, QMessageBox::NoIcon);
    click(builder, "cmdExportGrid");
    QFile::remove(folder.path("Grid Files/Yard/field.txt"));
    dialogs.message(changed, QMessageBox::NoIcon);
    click(builder, "cmdExportGrid");

    click(builder, addPointButton); // adds a point at 0, 0, where a bore already is
    dialogs.message("You must save your grid file before exporting the data.", QMessageBox::NoIcon);
    click(builder, "cmdExportGrid");
    save("Grid Files/Yard/doubled.txt");
    // The new point was put in after the first, so it is number 2 and shares the place of number
    // 1.
    dialogs.message(modResource::GetResString(Text::PointsSharePlace).arg("1, 2"), QMessageBox::NoIcon);
    click(builder, "cmdExportGrid");
    // The added point is still the selected one, so this removes it and leaves the four of the
    // layout.
    click(builder, removePointButton);
    save("Grid Files/Yard/cleared.txt");

    writeFile(folder.path("Grid Files/damaged.txt"), "metric\r\n1,2\r\nx\r\n");
    dialogs.file(folder.path("Grid Files/damaged.txt"));
    dialogs.message("Line 3: Grid file verification error.", QMessageBox::NoIcon);
    click(builder, "cmdOpenFile");
    // The damaged file is given up at its third line, and the points already in the window are
    // kept.
    EXPECT_EQ(child<Table>(builder, "lstGrid").rowCount(), 4);
    writeFile(folder.path("Grid Files/old.txt"), "metric\r\n3.048,6.096\r\n");
    dialogs.file(folder.path("Grid Files/old.txt"));
    click(builder, "cmdOpenFile");
    // The file is metric and the window shows feet: 3.048 m is 10 ft and 6.096 m is 20 ft.
    EXPECT_EQ(listed(), "1 10.00 20.00 1");
    EXPECT_TRUE(builder.close());
}

TEST_F(frmGridBuilderTest, UnsavedPointsAreNotLost)
{
    // Queues the question about unsaved points together with the answer to give.
    const auto ask = [this](QMessageBox::StandardButton answer) {
        dialogs.message("Would you like to save your Grid file?", QMessageBox::Question, "Korvane", answer);
    };
    build(3, "4");
    ask(QMessageBox::Cancel);
    EXPECT_FALSE(builder.close());
    ask(QMessageBox::Yes);
    // Cancelling the file dialog after Yes must also stop the closing, or the points would be gone
    // unsaved.
    dialogs.fileCancel();
    EXPECT_FALSE(builder.close());
    // Opening another file would replace the points, so it asks the same question; after Cancel
    // all four are still there.
    ask(QMessageBox::Cancel);
    click(builder, "cmdOpenFile");
    EXPECT_EQ(child<Table>(builder, "lstGrid").rowCount(), 4);
    save("Grid Files/round.txt");
    ask(QMessageBox::Cancel);
    click(builder, "cmdGridBuilder(0)"); // Close asks even if nothing has changed
    type(builder, "txtGridCoordinates(0)", "5");
    ask(QMessageBox::Yes);
    dialogs.file(folder.path("Grid Files/all.txt"));
    EXPECT_TRUE(builder.close());
    // The 5 was typed but not confirmed before the window closed, and it is in the saved line all
    // the same.
    EXPECT_EQ(readLines(folder.path("Grid Files/all.txt")).value(4), "5.00,15.00,1,1");
}

TEST_F(frmGridBuilderTest, ALowWindowStillShowsSomePoints)
{
    build(1, "6");
    builder.resize(1000, 420);
    // The new size reaches the widgets inside only when the pending events have been handled.
    QCoreApplication::processEvents();
    const auto &list = child<Table>(builder, "lstGrid");
    EXPECT_GE(list.viewport()->height(), 3 * list.rowHeight(0));
}
