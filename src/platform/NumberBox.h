#pragma once

#include <QLineEdit>

// A box for a number, which is selected as a whole: when its window becomes active again or a menu closes, typing
// replaces it. A text that is being typed stays as it is, and so does the place of a click. A double or triple
// click selects the whole number, even if the mouse moves a little.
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
    bool m_cursorPlaced = false;   // by the user, since the box got the focus
    bool m_keepsSelection = false; // while the mouse moves after a double or triple click
};

// Returns whether the box that loses the focus gets it back by itself: after a message, an open menu or another
// program. The menu bar doesn't give the focus back when the user clicks elsewhere, so a box is left for the menu bar.
bool comesBack(const QFocusEvent &focusOut);
