#include "AnotherProgram.h"
#include "ShellFixture.h"

#include "platform/PropertyGrid.h"
#include "ui/base/CalculationStatus.h"
#include "ui/base/Form.h"

#include <QMdiSubWindow>
#include <QMenu>
#include <QPushButton>
#include <QThread>
#include <QToolBar>
#include <QTreeWidget>
#include <QVBoxLayout>

// Counts activations and refreshes separately, so that a test can tell a turn to another window
// from a return to the same one. `closes` is the answer to the shell when it wants to close the
// window, and `question` can do what a dialog would do at that moment.
class StandIn : public ChildWindow
{
public:
    StandIn(Shell &shell, const QString &name) : ChildWindow(shell, name)
    {
        // The ampersand is there for the test of the Window menu: a Qt menu takes a single one as
        // the mark of a shortcut letter.
        setWindowTitle(name + " & more");
        // Afterwards parentWidget() is the frame in the workspace, which the tests measure, resize
        // and maximise.
        shell.show(this);
    }
    void Form_Activate() override { ++activations; }
    void refresh() override { ++refreshes; }
    bool mayClose() override
    {
        // Runs before the answer is given, so a change of focus made here has happened when the
        // shell goes on closing.
        question();
        return closes;
    }
    // The graph window alone refuses the units menu, which lets the units test compare both kinds
    // of window.
    bool followsUnitsMenu() const override { return objectName() != "frmEcGraph2D"; }

    int activations = 0, refreshes = 0;
    bool closes = true;
    std::function<void()> question = [] {};
};

class KorvaneTest : public ShellFixture
{
protected:
    StandIn *open(const QString &name) { return new StandIn(korvane(), name); }
    // A button is found by an object name built from its command: button("mnuFilePrint") looks for
    // "tbrMain(mnuFilePrint)".
    QAction *button(const char *command) { return korvane().findChild<QAction *>(QString("tbrMain(%1)").arg(command)); }
};

TEST_F(KorvaneTest, NoWindowOpensPartlyOutsideTheWorkspace)
{
    // The windows stay open, so each new one has to find a place beside up to eight others. Only
    // the top left corner of the frame is checked.
    for (int others = 0; others < 9; ++others) {
        const QPoint place = open("frmBHDesign")->parentWidget()->pos();
        EXPECT_TRUE(place.x() >= 0 && place.y() >= 0) << others << " other windows";
    }
}

TEST_F(KorvaneTest, AButtonOfTheToolbarFollowsItsCommandAndRunsIt)
{
    EXPECT_FALSE(korvane().command("mnuFilePrint")->isEnabled());
    EXPECT_FALSE(button("mnuFilePrint")->isEnabled());
    choose("NewBorehole");
    DialogScript dialogs;
    // The answer has to be registered before the trigger, because the dialog opens while the
    // trigger is still running.
    dialogs.dialog("frmPROptions", &QDialog::reject);
    button("mnuFilePrint")->trigger();
    EXPECT_TRUE(dialogs.done());
}

TEST_F(KorvaneTest, TheUnitsMenuSwitchesTheActiveWindowAndFollowsIt)
{
    StandIn *first = open("frmPiping");
    EXPECT_EQ(first->units(), Units::English);
    button("otherUnits")->trigger();
    EXPECT_EQ(first->units(), Units::Metric);

    // The graph opens with the Metric units just chosen and is now the active window. Choosing
    // English changes the units of the program, but neither the graph nor the inactive first
    // window.
    StandIn *graph = open("frmEcGraph2D");
    choose("English");
    EXPECT_EQ(graph->units(), Units::Metric);
    EXPECT_EQ(korvane().units(), Units::English);

    // The first window is still Metric, so the ticks have to move back from English although no
    // units were chosen.
    korvane().activate(first);
    EXPECT_TRUE(korvane().command("Metric")->isChecked());
    EXPECT_FALSE(korvane().command("English")->isChecked());
    // Choosing the ticked entry must leave it ticked; a plain checkable action would untick
    // itself.
    choose("Metric");
    EXPECT_TRUE(korvane().command("Metric")->isChecked());

    // The units are changed inside the window this time, and the menu has to follow the active
    // window.
    click(*first, "MetricCheck");
    EXPECT_TRUE(korvane().command("English")->isChecked());
    graph->setUnits(Units::English); // isn't the active window
    click(*first, "MetricCheck");
    EXPECT_TRUE(korvane().command("Metric")->isChecked());
    EXPECT_EQ(open("frmImport1")->units(), Units::Metric);
}

TEST_F(KorvaneTest, AModeIsChosenOnceAndTheTickedOneChangesNothing)
{
    StandIn *window = open("frmZoneManage");
    // `activations` is the expected increase, not the total. The program starts in commercial
    // mode, so the first step changes nothing; the second switches to residential and activates
    // the window once more, the third repeats it without effect, and the fourth switches back.
    const struct { const char *chosen; bool residential; int activations;
    } steps[] = {
        {"mnuCommercial", false, 0},
        {"mnuResidential", true, 1},
        {"mnuResidential", true, 0},
        {"mnuCommercial", false, 1},
    };
    for (const auto &step : steps) {
        const int before = window->activations;
        choose(step.chosen);
        EXPECT_EQ(korvane().residential(), step.residential);
        EXPECT_EQ(korvane().command("mnuResidential")->isChecked(), step.residential);
        EXPECT_EQ(korvane().command("mnuCommercial")->isChecked(), !step.residential);
        EXPECT_EQ(korvane().command("mnuHeatPumps")->isVisible(), !step.residential);
        EXPECT_EQ(button("mnuAvgBlock")->isVisible(), !step.residential);
        EXPECT_EQ(button("mnuPiping")->isVisible(), !step.residential);
        EXPECT_EQ(window->activations, before + step.activations);
    }
}

TEST_F(KorvaneTest, HidingTheToolbarKeepsTheButtonsOfTheMode)
{
    auto *bar = korvane().findChild<QToolBar *>("tbrMain");
    choose("mnuShowToolbar");
    EXPECT_FALSE(bar->isVisible());
    // The mode changes while the bar is hidden. Showing the bar again must not bring back each of
    // its buttons, so EditAdd has to stay hidden.
    choose("mnuResidential");
    choose("mnuShowToolbar");
    EXPECT_TRUE(bar->isVisible());
    EXPECT_TRUE(korvane().command("mnuShowToolbar")->isChecked());
    EXPECT_FALSE(button("EditAdd")->isVisible());
}

TEST_F(KorvaneTest, TheWindowMenuListsTheOpenWindows)
{
    QMenu *list = korvane().command("Window")->menu();
    EXPECT_FALSE(korvane().command("Window")->isEnabled());
    StandIn *first = open("frmPiping");
    open("frmFinance");
    EXPECT_TRUE(korvane().command("Window")->isEnabled());
    // The entries are read only after this signal, which stands for the user opening the menu.
    emit list->aboutToShow();
    ASSERT_EQ(list->actions().size(), 2);
    // The doubled ampersand is how Qt shows a single one in a menu.
    EXPECT_EQ(list->actions().first()->text(), "frmPiping && more");
    EXPECT_TRUE(list->actions().last()->isChecked());
    list->actions().first()->trigger();
    EXPECT_EQ(korvane().active(), first);
}

TEST_F(KorvaneTest, ClosingTheProgramStopsAtTheFirstWindowThatStays)
{
    open("frmPiping");
    StandIn *staying = open("frmFinance");
    open("frmConductivity");
    staying->closes = false;
    EXPECT_FALSE(korvane().close());
    EXPECT_TRUE(korvane().isVisible());
    // The first window has closed, the second refused, and the third is still there because
    // closing stopped before it. After the refusal is lifted, a second attempt closes the rest.
    EXPECT_EQ(korvane().windows(), (QList<ChildWindow *>{staying, korvane().window("frmConductivity")}));
    staying->closes = true;
    EXPECT_TRUE(korvane().close());
    EXPECT_TRUE(korvane().windows().isEmpty());
}

TEST_F(KorvaneTest, TheBoxInUseKeepsTheFocus)
{
    QList<StandIn *> windows;
    for (const char *name : {"frmPiping", "frmFinance", "frmConductivity"}) {
        windows.append(open(name));
        auto *column = new QVBoxLayout(windows.last());
        column->addWidget(label("caption", "Depth"));
        for (const char *box : {"first", "second", "third"})
            column->addWidget(numberBox(box));
        // Gives the frame enough room for the boxes, as the mouse clicks go to their positions on
        // the screen.
        windows.last()->parentWidget()->resize(300, 200);
    }
    const auto expectFocus = [](const StandIn &window, const char *box, const char *when) {
        EXPECT_TRUE(child(window, box).hasFocus()) << when << ": " << box << ' ' << qPrintable(window.objectName());
    };
    // The second pass repeats everything with a maximised window, where a change of the active
    // window also changes what is shown.
    for (const bool maximised : {false, true}) {
        if (maximised)
            windows.last()->parentWidget()->showMaximized();
        QCoreApplication::processEvents();
        // Starts with the second box, so that a window which merely focuses its first box on
        // activation fails at once.
        for (const char *box : {"second", "third", "first"}) {
            // A box is clicked in all three windows before any is checked, so each window has to
            // remember its own.
            for (StandIn *window : windows) {
                korvane().activate(window);
                QTest::mouseClick(&child(*window, box), Qt::LeftButton);
            }
            for (StandIn *window : windows) {
                korvane().activate(window);
                expectFocus(*window, box, "back");
                QTest::mouseClick(&child(*window, "caption"), Qt::LeftButton);
                expectFocus(*window, box, "after a click on a caption");
                lookAtAnotherProgram(korvane());
                expectFocus(*window, box, "back from another program");
            }
        }
    }
}

TEST_F(KorvaneTest, APropertyGridHasTheFocusWhenItsEditorIsLeft)
{
    StandIn *other = open("frmFinance"), *window = open("frmPiping");
    auto *grid = new PropertyGrid("grid");
    auto *column = new QVBoxLayout(window);
    column->addWidget(label("caption", "Pipes"));
    column->addWidget(grid);
    window->parentWidget()->resize(600, 400);
    // The row needs a setter to be editable here, but it discards the value: only the focus
    // matters.
    grid->showRows({{.category = "Pipe", .name = "Length", .value = "6", .set = [](const QString &, int) {}}});
    auto &tree = *grid->findChild<QTreeWidget *>();
    tree.expandAll();
    QCoreApplication::processEvents();
    // Clicks the row "Length", the first child of the category "Pipe". The tree must be expanded
    // and laid out before, or the rectangle of the row would be empty.
    const auto edit = [&tree] {
        QTest::mouseClick(tree.viewport(), Qt::LeftButton, {},
                          tree.visualItemRect(tree.topLevelItem(0)->child(0)).center());
        EXPECT_TRUE(qobject_cast<QLineEdit *>(QApplication::focusWidget()));
    };
    edit();
    QTest::mouseClick(&child(*window, "caption"), Qt::LeftButton);
    EXPECT_TRUE(tree.hasFocus());
    edit();
    korvane().activate(other);
    // Closing the editor gives the focus to the tree, which must not pull the window that was just
    // left back to the front.
    EXPECT_EQ(korvane().active(), other);
    korvane().activate(window);
    EXPECT_TRUE(tree.hasFocus());
}

TEST_F(KorvaneTest, OnlyAnotherWindowThanTheLastOneIsATurn)
{
    StandIn *first = open("frmPiping"), *second = open("frmFinance");
    const int turns = second->activations, shown = second->refreshes;
    // Coming back from another program refreshes the window but is no turn to it, so only
    // `refreshes` grows.
    lookAtAnotherProgram(korvane());
    EXPECT_EQ(second->activations, turns);
    EXPECT_EQ(second->refreshes, shown + 1);
    korvane().activate(first);
    korvane().activate(second);
    EXPECT_EQ(second->activations, turns + 1);
    // Still the one refresh from before: the turn from the first window to the second counts as an
    // activation only.
    EXPECT_EQ(second->refreshes, shown + 1);
}

TEST_F(KorvaneTest, CalculateHasTheFocusAgainWhenTheUserComesBackAfterALongRun)
{
    StandIn *window = open("frmPiping"), *other = open("frmFinance");
    auto *status = new CalculationStatus("piping");
    auto *column = new QVBoxLayout(window);
    column->addWidget(numberBox("box"));
    column->addWidget(status->calculateButton("Calculate"));
    column->addWidget(status);
    (new QVBoxLayout(other))->addWidget(numberBox("box"));
    QCoreApplication::processEvents();
    enum { Here, InAnotherWindow, InAnotherProgram };
    for (const int place : {Here, InAnotherWindow, InAnotherProgram}) {
        korvane().activate(window);
        child(*window, "Calculate").setFocus();
        // Keeps running until cancel() makes proceed() return false, so the test decides when the
        // run ends and where the focus is by then.
        const auto runUntilCancelled = [](RunControl &control) {
            while (control.proceed(0.5))
                QThread::msleep(1);
            return 0;
        };
        status->run.startUnlessRunning({runUntilCancelled, [](int) {}});
        // The focus moves from the button to the progress label during the run, so it has to be
        // given back afterwards.
        EXPECT_TRUE(child(*window, "CAProgressLabel").hasFocus());
        // A separate top-level window plays the other program. It is created anew for each place
        // and is gone at the end of the pass.
        QWidget program;
        if (place == InAnotherWindow) {
            korvane().activate(other);
            child(*other, "box").setFocus();
        } else if (place == InAnotherProgram) {
            program.show();
            program.activateWindow();
            QCoreApplication::processEvents();
        }
        // A run that ends while the user is elsewhere must not take the focus; the button gets it
        // only on the return.
        const QWidget *before = QApplication::focusWidget();
        status->run.cancel();
        if (place != Here) {
            EXPECT_EQ(QApplication::focusWidget(), before);
        }
        korvane().activateWindow();
        QCoreApplication::processEvents();
        korvane().activate(window);
        EXPECT_TRUE(child(*window, "Calculate").hasFocus()) << place;
    }
}

TEST_F(KorvaneTest, AWindowMayCloseItselfAndTheOneUsedBeforeComesBack)
{
    // Declared before the window that uses it, because `question` keeps a reference to it.
    QWidget dialog;
    open("frmConductivity");
    open("frmPiping");
    open("frmHPEdit")->close();
    // Makes frmPiping the window used before frmFinance, so it is the one expected back, not the
    // older frmConductivity.
    korvane().activate(korvane().window("frmPiping"));
    StandIn *second = open("frmFinance");
    second->question = [&dialog] { // a dialog takes the focus from the main window
        dialog.show();
        dialog.activateWindow();
        QCoreApplication::processEvents();
    };
    second->close();
    for (int pass = 0; pass < 2; ++pass) // deletes the window, then its frame
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_EQ(korvane().windows().size(), 2);
    EXPECT_EQ(korvane().findChildren<QMdiSubWindow *>().size(), 2);
    EXPECT_EQ(korvane().active(), korvane().window("frmPiping"));
}
