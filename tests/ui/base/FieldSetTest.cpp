/*
 * Drives a small form with synthetic mouse and key events, then checks both the bound Site record
 * and what the controls show. The fixture builds the window afresh for each test, binds its
 * controls to the record through one FieldSet, and shows and activates it, because focus decides
 * when an entry is finished. Typing changes the record key by key, while leaving a box accepts the
 * entry, corrects it or puts the earlier value back. The tests therefore check twice: once during
 * typing and once after Tab, Return or a loss of focus.
 */
#include "core/base/RuntimeError.h"
#include "platform/ClicksAndKeys.h"
#include "support/DialogScript.h"
#include "ui/base/Caption.h"
#include "ui/base/FieldSet.h"
#include "ui/base/Form.h"

#include <QApplication>
#include <QCheckBox>
#include <QClipboard>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QMenuBar>
#include <QPlainTextEdit>
#include <QPointer>
#include <QRadioButton>
#include <QSignalSpy>
#include <QTest>
#include <QToolButton>
#include <QVBoxLayout>
#include <QWheelEvent>
#include <gtest/gtest.h>

static const FieldRule inletRule{
    .quantity = &quantity::temperature, .low = 0, .high = 212, .outside = 62, .insteadOfZero = 32.0};
// Zero has its own substitute here although it also lies below the range: typing 0 stores 2, not
// the 1 that stands in for other numbers outside 1 to 100.
static const FieldRule rows{.quantity = &quantity::count, .low = 1, .high = 100, .outside = 1, .insteadOfZero = 2.0};

// The start values matter to the tests: soil 1 and placement 2 differ from the first choice, so a
// control that ignored the record would be noticed, and the comments hold a line end that a text
// editor rewrites.
struct Site {
    double inlet = 90;
    int rows = 3, soil = 1, placement = 2;
    bool fixed = false;
    QString name = "Library", comments = "a\r\nb";
};

class FieldSetTest : public testing::Test
{
protected:
    FieldSetTest() : fields(&window)
    {
        auto *column = new QVBoxLayout(&window);
        // The record is reached through a function that reads the site pointer anew, so a test can
        // set the pointer to null later. The other fields are bound to addresses inside values and
        // don't follow it.
        const Row inlet = fields.bind(numberBox("Inlet(0)"), at([this] { return site; }, &Site::inlet), inletRule)
                              .onFinished([this] { ++committed; });
        const Row places = fields.options({"Place(0)", "Place(1)", "Place(2)"}, QStringList(3), &values.placement);
        auto *comments = new QPlainTextEdit;
        comments->setObjectName("Comments");
        // The order of this list is the order in the column and also the way the focus travels.
        // Tests rely on Rows coming directly after Inlet(1).
        for (QWidget *control :
             {inlet, inlet.again(numberBox("Inlet(1)")), fields.bind(numberBox("Rows"), &values.rows, rows),
              fields.bind(textBox("Name"), &values.name).withoutInputChanged(),
              fields.list("Soil", QStringList{"clay", "sand", "rock"}, &values.soil),
              fields.bind(checkBox("Fixed"), &values.fixed), places[0], places[1], places[2],
              fields.output(mutedLabel("Unit"), unitOf(quantity::temperature)),
              fields.bind(comments, &values.comments)})
            column->addWidget(control);
        fields.show(Units::English);
        window.show();
        // Focus events reach only an active window, so activation has to be processed before a
        // test begins to click and type.
        window.activateWindow();
        QApplication::processEvents();
    }

    QLineEdit *box(const char *name) { return window.findChild<QLineEdit *>(name); }
    // Replaces the whole text and leaves the box focused, so the entry is still unfinished on
    // return. Keys arrive one at a time: "85" stores 8 first and then 85, and handlers run for
    // both.
    void type(const char *name, const char *text)
    {
        QTest::mouseClick(box(name), Qt::LeftButton);
        box(name)->selectAll();
        QTest::keyClicks(box(name), text);
    }

    Site values;
    Site *site = &values;
    int committed = 0;
    QWidget window;
    // Declared after the window because its constructor takes the window's address. Members are
    // destroyed in reverse order, so it also goes before the window does.
    FieldSet fields;
};

TEST_F(FieldSetTest, showsValuesWithoutChangingThem)
{
    values.inlet = 89.123;
    QSignalSpy edited(&fields, &FieldSet::inputChanged);
    // Ends with i = 9 and thus in English units. If showing wrote back the rounded text, the
    // record would hold 89.1 or a converted number instead of 89.123.
    for (int i = 0; i < 10; ++i)
        fields.show(i % 2 ? Units::English : Units::Metric);
    EXPECT_EQ(values.inlet, 89.123);
    EXPECT_EQ(edited.count(), 0);
    EXPECT_EQ(box("Inlet(0)")->text(), "89.1");
    EXPECT_EQ(window.findChild<QComboBox *>("Soil")->currentText(), "sand");
    EXPECT_TRUE(window.findChild<QRadioButton *>("Place(2)")->isChecked());
    EXPECT_EQ(window.findChild<QPlainTextEdit *>("Comments")->toPlainText(), "a\nb");
    EXPECT_EQ(values.comments, "a\r\nb");
}

TEST_F(FieldSetTest, storesWhatIsTypedAndKeepsTwinsAlike)
{
    QSignalSpy edited(&fields, &FieldSet::inputChanged);
    type("Inlet(1)", "85.5");
    EXPECT_EQ(values.inlet, 85.5);
    EXPECT_EQ(box("Inlet(0)")->text(), "85.5");
    // One signal for each of the keys 8, 5, point and 5. The point counts although it leaves the
    // number at 85, and the copy into the twin box adds none.
    EXPECT_EQ(edited.count(), 4);
    EXPECT_EQ(committed, 0);
    QTest::keyClick(box("Inlet(1)"), Qt::Key_Return);
    EXPECT_EQ(committed, 1);
    EXPECT_TRUE(box("Rows")->hasFocus());

    edited.clear();
    type("Name", "Annex");
    EXPECT_EQ(values.name, "Annex");
    EXPECT_EQ(edited.count(), 0);
}

TEST_F(FieldSetTest, takesInTheOnlyBoxOfAPageWithEnter)
{
    // With the other controls hidden, Return has no next box to go to. The entry must then be
    // accepted in place, which shows as "7.0" turning into a selected "7".
    for (QWidget *control : window.findChildren<QWidget *>(Qt::FindDirectChildrenOnly))
        control->setVisible(control == box("Rows"));
    type("Rows", "7.0");
    QTest::keyClick(box("Rows"), Qt::Key_Return);
    EXPECT_EQ(box("Rows")->text(), "7");
    EXPECT_EQ(box("Rows")->selectedText(), "7");
}

TEST_F(FieldSetTest, aDoubleClickTakesTheWholeNumber)
{
    QTest::mouseClick(box("Inlet(0)"), Qt::LeftButton);
    QTest::mouseDClick(box("Inlet(0)"), Qt::LeftButton, {}, {30, 5});
    // A line edit normally adjusts its selection while the mouse is dragged. If that cut the
    // selection short, the typed digits would mix with what was left of "90.0".
    QTest::mouseMove(box("Inlet(0)"), {31, 5}); // the mouse button is still down
    QTest::mouseRelease(box("Inlet(0)"), Qt::LeftButton, {}, {31, 5});
    QTest::keyClicks(box("Inlet(0)"), "85.5");
    EXPECT_EQ(values.inlet, 85.5);
}

TEST_F(FieldSetTest, aTripleClickTakesTheWholeNumber)
{
    QLineEdit *inlet = box("Inlet(0)");
    const QPoint place(inlet->width() - 12, 5);
    QTest::mouseDClick(inlet, Qt::LeftButton, {}, place);
    QTest::mousePress(inlet, Qt::LeftButton, {}, place);
    QTest::mouseMove(inlet, place - QPoint(8, 0));
    EXPECT_EQ(inlet->selectedText(), "90.0");
}

TEST_F(FieldSetTest, showsNothingForWhatCannotBeComputedWhileANumberIsTyped)
{
    // Binding the label again replaces the output given in the constructor. The function throws
    // for two rows or fewer, and the label must then be empty rather than keep its old text.
    fields.output(requireControl(&window, "Unit"), [this] {
        return values.rows > 2 ? QString("deep") : throw RuntimeError(RuntimeError::InvalidCall);
    });
    type("Rows", "1");
    EXPECT_EQ(window.findChild<QLabel *>("Unit")->text(), "");
    type("Rows", "12");
    EXPECT_EQ(window.findChild<QLabel *>("Unit")->text(), "deep");

    // 1e308 times 2 exceeds the range of a double and gives infinity without throwing, so this
    // takes a different path to the empty label.
    fields.output(requireControl(&window, "Unit"), {[this] { return 1e308 * values.rows; }, quantity::count});
    type("Rows", "2");
    EXPECT_EQ(window.findChild<QLabel *>("Unit")->text(), "");
}

TEST_F(FieldSetTest, putsBadValuesRight)
{
    // Passes through 8 and 85 before 855 exceeds the upper limit of 212 and the substitute 62 is
    // stored. Backspace must bring 85 back, which works because the typed text is left alone until
    // the box is left.
    type("Inlet(0)", "855");
    EXPECT_EQ(values.inlet, 62);
    for (const char *twin : {"Inlet(0)", "Inlet(1)"})
        EXPECT_EQ(box(twin)->text(), "855"); // shown until the user leaves the box
    QTest::keyClick(box("Inlet(0)"), Qt::Key_Backspace);
    EXPECT_EQ(values.inlet, 85);
    QTest::keyClicks(box("Inlet(0)"), "5");
    QTest::keyClick(box("Inlet(0)"), Qt::Key_Tab);
    EXPECT_EQ(values.inlet, 62);
    for (const char *twin : {"Inlet(0)", "Inlet(1)"})
        EXPECT_EQ(box(twin)->text(), "62.0");
    type("Rows", "0");
    EXPECT_EQ(values.rows, 2);
    EXPECT_EQ(box("Rows")->text(), "0");
    // Finishes the entry as leaving the box would, but without moving the focus.
    fields.acceptOrUndoEntryInFocusedBox();
    EXPECT_EQ(box("Rows")->text(), "2");
}

TEST_F(FieldSetTest, takesANumberWithItsUnitAndDropsAnyOtherText)
{
    const struct {
        const char *typed, *shown;
        double inlet;
        int committed;
    } rows[] = {
        {"85 °F", "85.0", 85, 1}, {"67.6 kW", "71.0", 71, 0}, {"70 °C", "71.0", 71, 0},
        {"x", "71.0", 71, 0},     {"-", "71.0", 71, 0},       {"8 5", "71.0", 71, 0},
    };
    for (const auto &row : rows) {
        SCOPED_TRACE(row.typed);
        // Each row starts from a finished 71, so a refused text has a known number to fall back
        // to. That Tab counts as a commit itself, hence the reset of the counter afterwards.
        type("Inlet(0)", "71");
        QTest::keyClick(box("Inlet(0)"), Qt::Key_Tab);
        committed = 0;
        type("Inlet(0)", row.typed);
        EXPECT_EQ(box("Inlet(1)")->text(), row.typed);
        QTest::keyClick(box("Inlet(0)"), Qt::Key_Tab);
        EXPECT_EQ(values.inlet, row.inlet);
        EXPECT_EQ(committed, row.committed);
        for (const char *twin : {"Inlet(0)", "Inlet(1)"})
            EXPECT_EQ(box(twin)->text(), row.shown);
    }
}

TEST_F(FieldSetTest, aRefusedTextOrAnUndoAlsoRestoresWhatTheDigitsChanged)
{
    QLineEdit *depth = numberBox("Depth");
    window.layout()->addWidget(
        fields.bind(depth, at([this] { return site; }, &Site::inlet), inletRule).onEachChange([this] {
            values.soil = 0;
        }));
    // A widget added to a window that is already visible stays hidden for the moment, and a hidden
    // box can't take the focus.
    depth->show();
    // Hands over the whole record, not just the bound number, so that a refusal also takes back
    // the soil that the handler sets to 0.
    fields.onRefusedEntryRestore(values);
    type("Depth", "67");
    EXPECT_EQ(values.soil, 0);
    QTest::keyClicks(depth, " kW");
    fields.acceptOrUndoEntryInFocusedBox();
    EXPECT_EQ(values.soil, 1);
    EXPECT_EQ(values.inlet, 90);

    type("Depth", "67");
    // How many steps an undo takes depends on how the line edit groups the keys, so it is repeated
    // until the first text is back. The limit of 50 ends the loop if that never happens.
    for (int press = 0; press < 50 && depth->text() != "90.0"; ++press)
        QTest::keySequence(depth, QKeySequence::Undo);
    EXPECT_EQ(depth->text(), "90.0");
    QTest::keyClick(depth, Qt::Key_Tab);
    EXPECT_EQ(values.soil, 1);
    type("Depth", "90.0");
    QTest::keyClick(depth, Qt::Key_Tab);
    EXPECT_EQ(values.soil, 0); // the same number is a new entry, too
}

TEST_F(FieldSetTest, putsBackWhatARefusedNumberBroughtAbout)
{
    QLineEdit *columns = numberBox("Columns");
    window.layout()->addWidget(fields.bind(columns, &values.rows, rows)
                                   .onEachChange([this] { values.inlet = 10 * values.rows; })
                                   .acceptedIf([this] { return values.rows < 50; })
                                   .onFinished([this] { ++committed; }));
    columns->show();
    fields.onRefusedEntryRestore(values);
    // 70 lies within the rule's 1 to 100, so the refusal comes from acceptedIf alone. It takes
    // effect on leaving the box; until then the handler has already made the inlet 700.
    type("Columns", "70");
    EXPECT_EQ(values.inlet, 700);
    QTest::keyClick(columns, Qt::Key_Tab);
    EXPECT_EQ(values.inlet, 90);
    EXPECT_EQ(columns->text(), "3");
    EXPECT_EQ(committed, 0);
}

TEST_F(FieldSetTest, anUndoReachesNoFurtherThanTheBoxThatIsTypedInto)
{
    type("Rows", "7");
    QTest::keyClick(box("Rows"), Qt::Key_Tab);
    type("Inlet(1)", "65");
    QTest::keyClick(box("Inlet(1)"), Qt::Key_Tab);
    // Tab from Inlet(1) leads back to Rows, whose earlier entry is finished. Undo there must
    // neither revive the old 3 nor touch the inlet.
    ASSERT_TRUE(box("Rows")->hasFocus());
    QTest::keySequence(box("Rows"), QKeySequence::Undo);
    EXPECT_EQ(values.rows, 7);
    EXPECT_EQ(values.inlet, 65);
}

TEST_F(FieldSetTest, selectsTheNumberWhenTheUserComesBack)
{
    const auto useOtherProgram = [this] {
        QWidget other;
        other.show();
        other.activateWindow();
        QApplication::processEvents();
        window.activateWindow();
        QApplication::processEvents();
    };
    const auto lookIntoMenu = [this] {
        QMenu menu(&window);
        menu.addAction("Save");
        menu.popup({});
        menu.close();
    };
    QLineEdit &inlet = *box("Inlet(0)"), &name = *box("Name");
    for (const bool inMenu : {false, true}) {
        const auto look = [&] { inMenu ? lookIntoMenu() : useOtherProgram(); };
        inlet.setFocus();
        // Puts the cursor at the end with nothing selected. The 8 can then replace the old number
        // only if coming back selected it; after the second look the 5 must be appended, giving 85
        // and not 5.
        inlet.end(false);
        look();
        QTest::keyClicks(&inlet, "8");
        EXPECT_EQ(values.inlet, 8);
        look(); // the user has begun to type
        QTest::keyClicks(&inlet, "5");
        EXPECT_EQ(values.inlet, 85);
        name.setFocus();
        name.end(false);
        look();
        EXPECT_FALSE(name.hasSelectedText());
        QTest::mouseClick(&inlet, Qt::LeftButton);
        look();
        EXPECT_FALSE(inlet.hasSelectedText());
        // The next pass needs the focus elsewhere, since setFocus on a box that already has it
        // does nothing.
        name.setFocus();
    }
}

TEST_F(FieldSetTest, aMenuThatIsClosedWithEscapeLeavesTheBox)
{
    QMenuBar menus;
    window.layout()->setMenuBar(&menus);
    QMenu *menu = menus.addMenu("File");
    menu->addAction("Save");
    menus.show();
    type("Inlet(0)", "85");
    QTest::mouseClick(&menus, Qt::LeftButton, {}, menus.actionGeometry(menu->menuAction()).center());
    // An open menu takes the keyboard, but that alone doesn't finish the entry.
    EXPECT_EQ(committed, 0);
    QTest::keyClick(menu, Qt::Key_Escape);
    EXPECT_EQ(committed, 1);
}

TEST_F(FieldSetTest, followsPicks)
{
    QSignalSpy edited(&fields, &FieldSet::inputChanged);
    // Clicks near the left edge hit the button itself. The controls are as wide as the column, and
    // their centre may lie behind the text.
    QTest::mouseClick(window.findChild<QRadioButton *>("Place(2)"), Qt::LeftButton, {}, {5, 5}); // already chosen
    EXPECT_EQ(edited.count(), 0);
    QTest::mouseClick(window.findChild<QRadioButton *>("Place(0)"), Qt::LeftButton, {}, {5, 5});
    EXPECT_EQ(values.placement, 0);
    QTest::mouseClick(window.findChild<QCheckBox *>("Fixed"), Qt::LeftButton, {}, {5, 5});
    EXPECT_TRUE(values.fixed);
    QTest::keyClick(window.findChild<QComboBox *>("Soil"), Qt::Key_Down);
    EXPECT_EQ(values.soil, 2);
    EXPECT_EQ(edited.count(), 3);
}

// Turns the mouse wheel over a control. The event looks as if it came from the window system, because only then does Qt
// give the focus to controls that accept it from the wheel.
static void turnWheel(QWidget &control)
{
    const QPoint place = control.rect().center();
    // An angle of -120 is one notch towards the user, which would move a list that reacts to the
    // next item.
    QWheelEvent wheel(place, control.mapToGlobal(place), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    QSpontaneKeyEvent::setSpontaneous(&wheel);
    // Sending the event with sendEvent would clear the spontaneous mark again, so notify is called
    // directly.
    qApp->notify(&control, &wheel);
}

TEST_F(FieldSetTest, theWheelTurnsNoClosedListAndTakesNoFocus)
{
    const ClicksAndKeys habits(nullptr);
    auto &soil = *window.findChild<QComboBox *>("Soil");
    QTest::mouseClick(box("Name"), Qt::LeftButton);
    turnWheel(soil);
    EXPECT_FALSE(soil.hasFocus());
    soil.setFocus();
    turnWheel(soil);
    EXPECT_EQ(values.soil, 1);
}

TEST_F(FieldSetTest, aClickBehindAnOptionLeavesTheChoiceAndTheFocus)
{
    const QPointer option = window.findChild<QRadioButton *>("Place(0)");
    const int end = option->sizeHint().width();
    // The column stretches the option beyond its text. Without that spare width, the click behind
    // it would land outside the widget.
    ASSERT_GT(option->width(), end + 5);
    const auto click = [&](int x) {
        // Goes through the native window, so Qt finds the widget under the point as it does for a
        // real click.
        QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, option->mapTo(&window, QPoint(x, 5)));
    };
    box("Rows")->setFocus();
    click(end + 5);
    EXPECT_EQ(values.placement, 2);
    EXPECT_TRUE(box("Rows")->hasFocus());
    click(end - 5);
    EXPECT_EQ(values.placement, 0);
}

TEST_F(FieldSetTest, aDoubleClickOnAnIconButtonCountsOnce)
{
    const QScopedPointer<QToolButton> remove(iconButton("Remove", "remove"));
    QSignalSpy removed(remove.data(), &QToolButton::clicked);
    remove->show();
    QTest::mouseClick(remove.data(), Qt::LeftButton);
    QTest::mouseDClick(remove.data(), Qt::LeftButton);
    QTest::mouseRelease(remove.data(), Qt::LeftButton);
    EXPECT_EQ(removed.count(), 1);
}

TEST_F(FieldSetTest, disablesFieldsWithoutAValue)
{
    site = nullptr;
    fields.show();
    EXPECT_FALSE(box("Inlet(0)")->isEnabled());
    EXPECT_EQ(box("Inlet(0)")->text(), "");
    site = &values;
    fields.show();
    EXPECT_TRUE(box("Inlet(0)")->isEnabled());
}

TEST_F(FieldSetTest, showsWhyAnEntryFails)
{
    DialogScript dialogs;
    const auto fail = [] { throw RuntimeError(RuntimeError::DivisionByZero); };
    Site other;
    fields.bind(box("Rows"), &other.rows, rows).onEachChange(fail);
    fields.bind(requireControl(&window, "Fixed"), &other.fixed).onEachChange(fail);
    dialogs.message("Division by zero - 11", QMessageBox::Warning);
    // A single digit, because the handler fails on every key and one message is expected.
    type("Rows", "7");
    dialogs.message("Division by zero - 11", QMessageBox::Warning);
    window.findChild<QCheckBox *>("Fixed")->click();
}

TEST_F(FieldSetTest, keepsTheFirstLineOrCellOfAPastedText)
{
    QTest::mouseClick(box("Name"), Qt::LeftButton);
    box("Name")->selectAll();
    QApplication::clipboard()->setText("one\ntwo");
    box("Name")->paste();
    EXPECT_EQ(values.name, "one");
    QTest::mouseClick(box("Rows"), Qt::LeftButton);
    // Without the selection, the pasted 12 would join the 3 already in the box.
    box("Rows")->selectAll();
    QApplication::clipboard()->setText("12\t34\n");
    box("Rows")->paste();
    EXPECT_EQ(values.rows, 12);
    EXPECT_EQ(box("Rows")->text(), "12");
}
