/*
 * Presses a button in a real window while a message opens in the middle of the click, first
 * because a box loses the focus and then because the button's own command shows it. Each press
 * must count as one click and leave the button up.
 */
#include "platform/WholeClicks.h"

#include "platform/Dialogs.h"
#include "support/DialogScript.h"

#include <QLineEdit>
#include <QPushButton>
#include <QTest>
#include <QVBoxLayout>
#include <gtest/gtest.h>

// Through the window, as the desktop sends them: the release comes while the message is open.
TEST(WholeClicks, AMessageNeitherSwallowsAClickNorLeavesAButtonPressed)
{
    const WholeClicks whole(nullptr);
    QWidget window;
    auto *box = new QLineEdit;
    auto *button = new QPushButton("Calculate");
    auto *column = new QVBoxLayout(&window);
    column->addWidget(box);
    column->addWidget(button);
    // A button that stayed down would click about every millisecond, so the wait after the press
    // would reveal it.
    button->setAutoRepeat(true);
    button->setAutoRepeatDelay(1);
    button->setAutoRepeatInterval(1);
    window.show();
    window.activateWindow();
    box->setFocus();
    QApplication::processEvents();

    int clicks = 0;
    bool tellsOfClicks = false;
    // The button is a direct child of the window, so its geometry is already in the window's
    // coordinates.
    const QPoint middle = button->geometry().center();
    const auto tell = [&] {
        // The answer has to be ready before the message opens, because the message holds up this
        // function until it is closed.
        DialogScript dialogs;
        dialogs.dialog("QMessageBox", [&](QDialog &dialog) {
            QTest::mouseRelease(window.windowHandle(), Qt::LeftButton, {}, middle);
            dialog.accept();
        });
        message("Trench depth modified.");
    };
    // The press takes the focus from the box, so this message opens before the button has handled
    // the press.
    QObject::connect(box, &QLineEdit::editingFinished, &window, tell);
    QObject::connect(button, &QPushButton::clicked, &window, [&] {
        ++clicks;
        if (tellsOfClicks)
            tell();
    });
    const auto press = [&] {
        QTest::mousePress(window.windowHandle(), Qt::LeftButton, {}, middle);
        QTest::qWait(50);
        EXPECT_FALSE(button->isDown());
        // Sets the count back to 0 for the next press.
        return std::exchange(clicks, 0);
    };
    QTest::keyClick(box, Qt::Key_1);
    EXPECT_EQ(press(), 1); // it left the box
    tellsOfClicks = true;
    EXPECT_EQ(press(), 1); // the first repetition told something
}
