#pragma once

#include <QLineEdit>

// A box for a number. When the box gets the focus, it selects the whole number, so that typing replaces the number.
// This also happens when the user returns from a menu or another program. The selection stays as it is if the user has
// clicked into the number or has begun to change it. A double or triple click selects the whole number, even if the
// mouse moves a little.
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
    bool m_keepsSelection = false; // while the mouse moves after a double or triple click
};

// Returns whether a box loses the focus only for a while: to a message, an open menu or another program. The user goes
// on with the box afterwards. The menu bar itself doesn't give the focus back when the user clicks elsewhere, so it
// isn't among them.
bool comesBack(const QFocusEvent &focusOut);
