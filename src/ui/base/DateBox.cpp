/*
 * An entry box for a date, with a button inside it that opens a calendar. The text is the only
 * record of the date: the calendar and the arrow keys read it through enteredDate() and write it
 * back through enterDate(), which emits the same signal as typing.
 */
#include "DateBox.h"

#include "Form.h"

#include "core/base/Clock.h"
#include "core/base/Words.h"

#include <QCalendarWidget>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QScreen>
#include <QToolButton>

DateBox::DateBox(const QString &name)
{
    setObjectName(name);
    // The width is fixed, so it must fit the widest month. Day 28 exists in each month and has two
    // digits.
    int widest = 0;
    for (int month = 1; month <= 12; ++month)
        widest = std::max(widest, fontMetrics().horizontalAdvance(shortDate(QDate(2000, month, 28))));
    constexpr int calendarButton = 20, margins = 24;
    setFixedWidth(widest + calendarButton + margins);
    // The button lies on top of the box, so this margin keeps the text from running beneath it.
    setTextMargins(0, 0, calendarButton, 0);
    QToolButton *open = iconButton(name + "Calendar", "arrow-down");
    open->setIconSize({10, 8});
    open->setAccessibleName(withoutColon(Text::Date));
    open->setFocusPolicy(Qt::NoFocus);
    open->setCursor(Qt::ArrowCursor);
    open->setStyleSheet("padding: 0 4px; border: 0");
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(0, 1, 1, 1);
    row->addWidget(open, 0, Qt::AlignRight);
    connect(open, &QToolButton::clicked, this, &DateBox::showCalendar);
}

void DateBox::showCalendar()
{
    auto *calendar = new QCalendarWidget(this);
    calendar->setWindowFlag(Qt::Popup);
    // Each opening creates a new calendar. Without this attribute, closed ones would pile up as
    // children of the box.
    calendar->setAttribute(Qt::WA_DeleteOnClose);
    if (const QDate date = enteredDate(text()); date.isValid())
        calendar->setSelectedDate(date);
    const auto choose = [this, calendar](QDate date) {
        calendar->close();
        enterDate(date);
    };
    connect(calendar, &QCalendarWidget::clicked, this, choose);
    connect(calendar, &QCalendarWidget::activated, this, choose); // emitted when the user presses Enter
    calendar->resize(calendar->sizeHint() + QSize(0, fontMetrics().height())); // Qt's size hint is one line too low
    // The calendar opens below the box. If its lower edge would leave the usable screen, as with
    // 1000 + 200 > 1079, it opens above instead.
    QPoint place = mapToGlobal(rect().bottomLeft());
    if (place.y() + calendar->height() > screen()->availableGeometry().bottom())
        place = mapToGlobal(QPoint(0, -calendar->height()));
    calendar->move(place);
    calendar->show();
    calendar->setFocus();
}

void DateBox::enterDate(QDate date)
{
    // setText() alone doesn't emit textEdited.
    setText(shortDate(date));
    emit textEdited(text()); // stores the date as if the user had typed it
}

// An arrow key changes the date by a day. With Alt it opens the calendar.
void DateBox::keyPressEvent(QKeyEvent *event)
{
    const QDate date = enteredDate(text());
    // Up goes to the next day, so 31 January becomes 1 February. If the text isn't a valid date,
    // QLineEdit handles the key.
    const bool isUp = event->key() == Qt::Key_Up, isDown = event->key() == Qt::Key_Down;
    if ((isUp || isDown) && event->modifiers() & Qt::AltModifier)
        showCalendar();
    else if ((isUp || isDown) && date.isValid())
        enterDate(date.addDays(isUp ? 1 : -1));
    else
        QLineEdit::keyPressEvent(event);
}
