#pragma once

#include "platform/NumberBox.h"

#include <QFrame>

class QLabel;

// A number that the user can't type, but change with two small arrows or the arrow keys. The window handles the signal
// `stepped` and sets the new number.
class Stepper : public QFrame
{
    Q_OBJECT

public:
    explicit Stepper(const QString &name);
    QLabel *value() const { return m_value; } // the label with the number; its object name ends in "Value"

signals:
    void stepped(int direction); // +1 for up, -1 for down

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    QLabel *m_value;
};

// A number box with two small arrows. The user can type the number or change it by 1.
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
