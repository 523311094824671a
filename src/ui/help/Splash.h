#pragma once

#include <QFrame>

// The start picture in the middle of the workspace. It disappears at the first command, at a key that types a character
// and at a click. A click on one of its pictures or on the website does nothing.
class Splash : public QFrame
{
public:
    explicit Splash(QWidget *workspace);

protected:
    bool eventFilter(QObject *object, QEvent *event) override; // moves the picture when the workspace is resized
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    void centreInWorkspace();
};
