#pragma once

#include <QFrame>

// Greets the user in the middle of the workspace. A click or a key takes it away, and so does the first command.
class Splash : public QFrame
{
public:
    explicit Splash(QWidget *workspace);

protected:
    bool eventFilter(QObject *object, QEvent *event) override; // stays in place while the workspace changes its size
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    void place();
};
