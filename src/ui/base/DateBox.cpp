#include "DateBox.h"

#include "core/base/Clock.h"
#include "core/base/Words.h"

#include <QAbstractButton>
#include <QAction>
#include <QCalendarWidget>
#include <QKeyEvent>

DateBox::DateBox(const QString &name)
{
    setObjectName(name);
    int widest = 0;
    for (int month = 1; month <= 12; ++month)
        widest = std::max(widest, fontMetrics().horizontalAdvance(shortDate(QDate(2000, month, 28))));
    setFixedWidth(widest + 44);
    QAction *open = addAction(QIcon(":/icons/arrow-down.svg"), TrailingPosition);
    findChild<QAbstractButton *>()->setAccessibleName(withoutColon(Text::Date));
    connect(open, &QAction::triggered, this, &DateBox::showCalendar);
}

void DateBox::showCalendar()
{
    auto *calendar = new QCalendarWidget(this);
    calendar->setWindowFlag(Qt::Popup);
    calendar->setAttribute(Qt::WA_DeleteOnClose);
    if (const QDate date = enteredDate(text()); date.isValid())
        calendar->setSelectedDate(date);
    const auto choose = [this, calendar](QDate date) {
        calendar->close();
        take(date);
    };
    connect(calendar, &QCalendarWidget::clicked, this, choose);
    connect(calendar, &QCalendarWidget::activated, this, choose); // with Enter
    calendar->move(mapToGlobal(rect().bottomLeft()));
    calendar->show();
    calendar->setFocus();
}

void DateBox::take(QDate date)
{
    setText(shortDate(date));
    emit textEdited(text());
}

void DateBox::keyPressEvent(QKeyEvent *event)
{
    const QDate date = enteredDate(text());
    const int step = (event->key() == Qt::Key_Up) - (event->key() == Qt::Key_Down);
    if (step != 0 && event->modifiers() & Qt::AltModifier)
        showCalendar();
    else if (step != 0 && date.isValid())
        take(date.addDays(step));
    else
        QLineEdit::keyPressEvent(event);
}
