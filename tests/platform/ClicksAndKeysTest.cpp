/*
 * Sends mouse and key events to small windows while a `ClicksAndKeys` object exists, and checks
 * what the widgets make of them. Each test creates this object first and doesn't use it again: it
 * works by being alive. Many cases open a message in the middle of an event, so that a press goes
 * to the window and its release arrives while the message is open. `DialogScript` has to know the
 * answer to a message before the event that opens it, since `message` returns only when the
 * message is closed.
 */
#include "platform/ClicksAndKeys.h"

#include "platform/Dialogs.h"
#include "platform/NumberBox.h"
#include "support/DialogScript.h"

#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QTest>
#include <QVBoxLayout>
#include <gtest/gtest.h>

// The test sends mouse events to the window, as the desktop does. The button is released while the message is open.
TEST(ClicksAndKeys, AMessageNeitherSwallowsAClickNorLeavesAButtonPressed)
{
    const ClicksAndKeys filter(nullptr);
    QWidget window;
    auto *box = new QLineEdit;
    auto *button = new QPushButton("Calculate");
    auto *column = new QVBoxLayout(&window);
    column->addWidget(box);
    column->addWidget(button);
    // A button that stays pressed by mistake now clicks about every millisecond, which the count
    // of clicks reveals.
    button->setAutoRepeat(true);
    button->setAutoRepeatDelay(1);
    button->setAutoRepeatInterval(1);
    window.show();

    int clicks = 0;
    bool tellsOfClicks = false, closedByMouse = false;
    // The button lies directly in the window, so its geometry is already in the window's
    // coordinates.
    const QPoint middle = button->geometry().center();
    const auto tell = [&] {
        DialogScript dialogs;
        dialogs.dialog("QMessageBox", [&](QDialog &dialog) {
            // The user lets go of the button while the message is open, so the window gets the
            // release at a time when it is blocked.
            QTest::mouseRelease(window.windowHandle(), Qt::LeftButton, {}, middle);
            if (!closedByMouse)
                return dialog.accept();
            const auto *ok = dialog.findChild<QPushButton *>();
            for (const QPoint place : {QPoint(2, 2), ok->mapTo(&dialog, ok->rect().center())}) // beside OK, then on it
                QTest::mouseClick(dialog.windowHandle(), Qt::LeftButton, {}, place);
        });
        message("Trench depth modified.");
    };
    QObject::connect(box, &QLineEdit::editingFinished, &window, tell);
    QObject::connect(button, &QPushButton::clicked, &window, [&] {
        // The click is counted before the message opens, so it counts even while the message is
        // still waiting.
        ++clicks;
        if (tellsOfClicks)
            tell();
    });
    // Presses without releasing, as the release comes from the message. The wait of 50 ms leaves
    // time for many repeated clicks if the button is stuck. The count is returned and set back to
    // 0 for the next press.
    const auto press = [&] {
        QTest::mousePress(window.windowHandle(), Qt::LeftButton, {}, middle);
        QTest::qWait(50);
        EXPECT_FALSE(button->isDown());
        return std::exchange(clicks, 0);
    };
    for (const bool byMouse : {false, true}) {
        closedByMouse = byMouse;
        tellsOfClicks = false;
        window.activateWindow();
        QApplication::processEvents();
        // The box needs the focus and a typed key, so that the press on the button ends its
        // editing and brings the message.
        box->setFocus();
        QTest::keyClick(box, Qt::Key_1);
        EXPECT_EQ(press(), 1) << byMouse; // leaving the box opened the message
        tellsOfClicks = true;
        EXPECT_EQ(press(), 1) << byMouse; // the pressed button repeated its click, which opened the message
    }
}

TEST(ClicksAndKeys, ASlipOfTheMouseChoosesNoSecondRow)
{
    const ClicksAndKeys filter(nullptr);
    QListWidget list;
    list.setSelectionMode(QAbstractItemView::ExtendedSelection);
    list.addItems({"Zone 1", "Zone 2", "Zone 3", "Zone 4", "Zone 5"});
    list.show();
    QWidget *rows = list.viewport();
    // This is the last pixel line but one of "Zone 2", so a slip of 3 pixels already reaches the
    // next row.
    const QPoint lowEnd = list.visualItemRect(list.item(1)).bottomLeft() + QPoint(5, -1);
    const int twoRows = 2 * list.visualItemRect(list.item(1)).height();
    const struct {
        QList<int> way; // the places of the mouse below `lowEnd`
        // Small steps such as 1 and 3 keep the single row. Once the mouse has gone two rows down
        // it is a real drag, and short distances count as well: back at 3 pixels, "Zone 2" and
        // "Zone 3" are chosen, and back at 0 only "Zone 2".
        int chosenRows;
    } cases[]{{{1, 3}, 1}, {{3, 1, -1}, 1}, {{3, twoRows}, 3}, {{twoRows, 3}, 2}, {{twoRows, 0}, 1}};
    for (const auto &[way, chosenRows] : cases) {
        QTest::mousePress(rows, Qt::LeftButton, {}, lowEnd);
        for (const int y : way)
            QTest::mouseMove(rows, lowEnd + QPoint(0, y));
        QTest::mouseRelease(rows, Qt::LeftButton, {}, lowEnd + QPoint(0, way.last()));
        EXPECT_EQ(list.selectedItems().size(), chosenRows) << way.first() << ' ' << way.last();
        // However the mouse moves, the row where it was pressed stays chosen.
        EXPECT_TRUE(list.item(1)->isSelected());
    }
}

// The message has taken the second half of a double click.
TEST(ClicksAndKeys, AClickThatBringsAMessageSelectsTheWholeNumber)
{
    const ClicksAndKeys filter(nullptr);
    QWidget window;
    NumberBox depth("Depth"), trenches("Trenches");
    auto *column = new QVBoxLayout(&window);
    column->addWidget(&depth);
    column->addWidget(&trenches);
    trenches.setText("12");
    window.show();
    window.activateWindow();
    QApplication::processEvents();
    depth.setFocus();
    // The typed digit makes it an edit that ends when the press below takes the focus away.
    QTest::keyClick(&depth, Qt::Key_1);

    const QPoint middle = trenches.geometry().center();
    QObject::connect(&depth, &QLineEdit::editingFinished, &window, [&] {
        DialogScript dialogs;
        dialogs.dialog("QMessageBox", [&](QDialog &dialog) {
            QTest::mouseRelease(window.windowHandle(), Qt::LeftButton, {}, middle);
            dialog.accept();
        });
        message("Trench depth modified.");
    });
    QTest::mousePress(window.windowHandle(), Qt::LeftButton, {}, middle);
    // Lets events that are still waiting after the message run before the selection is read.
    QApplication::processEvents();
    EXPECT_EQ(trenches.selectedText(), "12");
}

TEST(ClicksAndKeys, AMessageAboutABoxGetsNoEnterMeantForTheNextNumber)
{
    const ClicksAndKeys filter(nullptr);
    DialogScript dialogs;
    QLineEdit box;
    box.show();
    QMessageBox::StandardButtons buttons = QMessageBox::Ok;
    // `buttons` is captured by reference, so the same connection first opens a plain message and
    // later a question.
    QObject::connect(&box, &QLineEdit::returnPressed, [&] { message("Trench depth modified.", {}, buttons); });
    const auto press = [](QDialog &dialog, Qt::Key key) { QTest::keyClick(dialog.findChild<QPushButton *>(), key); };

    dialogs.dialog("QMessageBox", [press](QDialog &dialog) {
        // These are the keys of somebody who goes on typing "30" and Enter without having seen the
        // message. None of them may close it.
        for (const Qt::Key key : {Qt::Key_3, Qt::Key_0, Qt::Key_Return, Qt::Key_Space})
            press(dialog, key);
        EXPECT_TRUE(dialog.isVisible());
        // After a little more than a second, the same key is taken as an answer.
        QTest::qWait(1100);
        press(dialog, Qt::Key_Return);
        EXPECT_FALSE(dialog.isVisible());
    });
    QTest::keyClick(&box, Qt::Key_Return);

    buttons = QMessageBox::Yes | QMessageBox::No; // a question
    dialogs.dialog("QMessageBox", [press](QDialog &dialog) {
        // A question takes Enter at once, without the wait of a plain message.
        press(dialog, Qt::Key_Return);
        EXPECT_FALSE(dialog.isVisible());
    });
    QTest::keyClick(&box, Qt::Key_Return);
}

TEST(ClicksAndKeys, AltTypesNothingAndAltGrDoes)
{
    const ClicksAndKeys filter(nullptr);
    QLineEdit box("40.0");
    box.show();
    box.selectAll();
    // The whole text is selected, so an "f" that got through would replace it.
    QTest::sendKeyEvent(QTest::Click, &box, Qt::Key_F, "f", Qt::AltModifier);
    EXPECT_EQ(box.text(), "40.0");
    // AltGr arrives as Alt with Ctrl or as a modifier of its own. The first @ replaces the
    // selected text and the second is added to it.
    QTest::sendKeyEvent(QTest::Click, &box, Qt::Key_At, "@", Qt::AltModifier | Qt::ControlModifier); // as on Windows
    QTest::sendKeyEvent(QTest::Click, &box, Qt::Key_At, "@", Qt::GroupSwitchModifier);
    EXPECT_EQ(box.text(), "@@");
}
