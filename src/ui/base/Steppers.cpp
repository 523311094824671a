/*
 * Builds two number controls that change in steps through a pair of arrows or the Up and Down
 * keys. One only announces the direction through its signal and leaves its label as it is, so
 * whoever handles the signal must set the new number. The other is a text box that computes,
 * limits and announces the new number itself. In each control, arrow clicks and keys lead to the
 * same result.
 */
#include "Steppers.h"

#include "Form.h"

#include "core/base/Numbers.h"

#include <QGridLayout>
#include <QKeyEvent>
#include <QToolButton>
#include <cmath>

static QToolButton *stepArrow(const QString &name, int direction)
{
    auto *arrow = new QToolButton;
    arrow->setIcon(QIcon(direction > 0 ? ":/icons/arrow-up.svg" : ":/icons/arrow-down.svg"));
    arrow->setIconSize({10, 8});
    // The two arrows are stacked beside one line of text, so each gets about half of its height: a
    // font height of 17 gives 10 pixels for each.
    arrow->setFixedSize(16, (arrow->fontMetrics().height() + 3) / 2);
    arrow->setFocusPolicy(Qt::NoFocus);
    arrow->setAutoRepeat(true);
    arrow->setStyleSheet("padding: 0; border: 0");
    arrow->setObjectName(name + (direction > 0 ? "Up" : "Down"));
    return arrow;
}

Stepper::Stepper(const QString &name) : m_value(label(name + "Value"))
{
    setObjectName(name);
    setProperty("stepper", true);
    setFocusPolicy(Qt::StrongFocus);
    m_value->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    auto *grid = new QGridLayout(this);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setSpacing(0);
    grid->addWidget(m_value, 0, 0, 2, 1);
    grid->setColumnStretch(0, 1);
    for (const int direction : {1, -1}) {
        QToolButton *arrow = stepArrow(name, direction);
        grid->addWidget(arrow, direction > 0 ? 0 : 1, 1);
        connect(arrow, &QToolButton::clicked, this, [this, direction] { emit stepped(direction); });
    }
    setMinimumWidth(numberWidth(this));
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred); // becomes wider only for a longer number
}

void Stepper::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Up || event->key() == Qt::Key_Down)
        emit stepped(event->key() == Qt::Key_Up ? 1 : -1);
    else
        QFrame::keyPressEvent(event);
}

StepBox::StepBox(const QString &name, int low, int high) : NumberBox(name), m_low(low), m_high(high)
{
    setFixedWidth(numberWidth(this));
    setTextMargins(0, 0, 14, 0);
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 1, 3, 1);
    column->setSpacing(0);
    for (const int direction : {1, -1}) {
        QToolButton *arrow = stepArrow(name, direction);
        arrow->setCursor(Qt::ArrowCursor);
        column->addWidget(arrow, 0, Qt::AlignRight);
        connect(arrow, &QToolButton::clicked, this, [this, direction] { step(direction); });
    }
}

void StepBox::step(int direction)
{
    setFocus();
    // A former number of 2.6 is rounded to 3, so a step up gives 4. The limits apply after the
    // step: with limits 0 and 10, a former 50 becomes 10 in either direction. setText alone
    // doesn't emit textEdited.
    const int former = int(std::round(leadingEnteredNumberOrZero(text())));
    setText(QString::number(std::clamp(former + direction, m_low, m_high)));
    emit textEdited(text()); // stores the number as if the user had typed it
    selectAll();
}

void StepBox::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Up || event->key() == Qt::Key_Down)
        step(event->key() == Qt::Key_Up ? 1 : -1);
    else
        NumberBox::keyPressEvent(event);
}
