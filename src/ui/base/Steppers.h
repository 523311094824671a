#pragma once

#include "platform/NumberBox.h"

#include <QFrame>

class QLabel;

// A number with two small arrows, one tab stop; the arrow keys step too. The window decides what a step does.
class Stepper : public QFrame
{
    Q_OBJECT

public:
    explicit Stepper(const QString &name);
    QLabel *value() const { return m_value; } // named like the stepper with "Value" behind it

signals:
    void stepped(int direction); // +1 up, -1 down

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;

private:
    QLabel *m_value;
};

// A number box with the same arrows, for values that are typed as well as stepped by one.
class StepBox : public NumberBox
{
    Q_OBJECT

public:
    StepBox(const QString &name, int low, int high);

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    void step(int direction);
    int m_low, m_high;
};
