#pragma once

#include <QObject>

// A dialog that opens while a mouse button is down takes the button's release away from the window behind it. With one
// of these alive, a click that brought a dialog is whole nevertheless, and nothing stays pressed.
class WholeClicks : public QObject
{
    Q_OBJECT

public:
    explicit WholeClicks(QObject *parent);

private:
    bool eventFilter(QObject *object, QEvent *event) override;

    bool m_pressed = false; // a press reached a window and not yet a control in it
};
