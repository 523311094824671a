#pragma once

#include <QLineEdit>

// A box for a number. When the box gets the focus, it selects the whole number, so that typing replaces the number.
// This also happens when the user returns from a menu or another program. The selection stays as it is if the user has
// clicked into the number or has begun to change it.
//
// A double or triple click selects the whole number, even if the mouse moves a little.
class NumberBox : public QLineEdit
{
    Q_OBJECT

public:
    explicit NumberBox(const QString &name);

protected:
    void focusInEvent(QFocusEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void contextMenuEvent(QContextMenuEvent *event) override;

private:
    bool m_cursorPlaced = false;   // whether the user has clicked into the box since it got the focus
    bool m_keepsSelection = false; // whether moving the mouse leaves the selection as it is
};

// Returns whether a box loses the focus only for a while, because a menu, a message or another program is in front. The
// box has the focus again afterwards. For the menu bar the result is false, because the focus doesn't come back if the
// user clicks elsewhere.
bool isFocusLostOnlyForNow(const QFocusEvent &focusOut);
