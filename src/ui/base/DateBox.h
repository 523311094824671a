#pragma once

#include <QLineEdit>

// A box for a date. The user types the date, picks it from a calendar, or changes it by a day with the arrow keys.
class DateBox : public QLineEdit
{
    Q_OBJECT

public:
    explicit DateBox(const QString &name);

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    void showCalendar();
    void enterDate(QDate date);
};
