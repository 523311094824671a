#pragma once

#include <QDeadlineTimer>
#include <QList>
#include <QObject>
#include <QPointF>

class QKeyEvent;
class QMouseEvent;
class QWidget;

bool isEnter(const QKeyEvent &key);
// Returns whether the key moves through rows: an arrow key, Home, End, Page Up or Page Down.
bool isNavigationKey(const QKeyEvent &key);

// Returns whether the user can only choose in this control, not type: a radio button, a check box, a group box, or a
// list without a text box.
bool isChoice(const QWidget &control);

// While an object of this class exists, clicks and keys work as users expect, on every desktop:
//  - A click works even if a dialog opens before the mouse button is released. Qt would send the release only to the
//    dialog, and a button behind it would stay pressed. If the click was on a number box, the whole number is selected.
//  - A click in a list chooses one row, even if the mouse slips a little. Qt would also choose the neighbouring row.
//  - Alt with a character types nothing, even if no menu or button has this shortcut. AltGr types its characters.
//  - The mouse wheel scrolls the page. It never changes a closed list or a slider.
//  - If a message opens while the user is typing numbers, it ignores Enter and Space until typing pauses. These keys
//    were meant for the next box.
//  - Enter on a radio button, a check box or a list is passed to the window. A dialog then presses its default button.
//    Enter on a button of a dialog presses that button. Without this class, Enter depends on the desktop.
class ClicksAndKeys : public QObject
{
    Q_OBJECT

public:
    explicit ClicksAndKeys(QObject *parent);

private:
    bool eventFilter(QObject *object, QEvent *event) override;
    void postReleaseIfDialogGotIt(QObject *control, const QMouseEvent &press);
    bool ignoreSlipOfMouse(QWidget &control, const QMouseEvent &event);
    bool isTyping(const QWidget &control) const;
    bool handleKeyFirst(QWidget &control, QKeyEvent &key);

    // Mouse presses that a window has received, but that haven't reached one of its controls yet. They are identified
    // by their times.
    QList<quint64> m_undeliveredPresses;

    QPointF m_pressedAt; // the place of the last mouse press on the screen
    // Whether the mouse has been far enough from there since the press, so that the user is dragging it on purpose.
    bool m_isDragging = false;

    // Expires a second after the user has last typed something into a box.
    QDeadlineTimer m_typing;
};
