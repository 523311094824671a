#pragma once

#include <QFrame>

// The start picture in the middle of the workspace. It disappears at a click, a key or the first command.
class Splash : public QFrame
{
public:
    explicit Splash(QWidget *workspace);

protected:
    bool eventFilter(QObject *object, QEvent *event) override; // keeps the picture centred in the workspace
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    void centreInWorkspace();
};
