#pragma once

#include <QDeadlineTimer>
#include <QList>
#include <QObject>

class QKeyEvent;
class QMouseEvent;
class QWidget;

bool isEnter(const QKeyEvent &key);
bool isChoice(const QWidget &control); // an option, a tick, or a list that takes no typing

// While one of these is alive, clicks and keys do what a user expects of them, on every desktop:
//  - A dialog that opens while a mouse button is down takes the button's release away from the window behind it. The
//    click that brought it is whole nevertheless, and nothing stays pressed. If the click was on a number box, the
//    whole number is selected.
//  - Alt with a character types nothing, also where no menu or button has it. AltGr does.
//  - The wheel scrolls: it turns no closed list and no slider.
//  - A message about a box that was left gets no Enter or Space meant for the next number, until typing pauses.
//  - Enter on an option, a tick or a list is for the window. In a dialog it presses the default button, and on a button
//    that one. Qt leaves this to the desktop.
class ClicksAndKeys : public QObject
{
    Q_OBJECT

public:
    explicit ClicksAndKeys(QObject *parent);

private:
    bool eventFilter(QObject *object, QEvent *event) override;
    void completeClick(QObject *control, const QMouseEvent &press);
    bool isTypedOn(const QWidget &control, const QKeyEvent &key);

    QList<quint64> m_pressed; // when presses reached a window that haven't reached a control in it yet
    QDeadlineTimer m_typing;  // into a box; runs until it has paused
};
