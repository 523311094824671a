#pragma once

#include <QLineEdit>

// A date that is typed as text, picked from a calendar, or moved on by a day with the arrow keys.
class DateBox : public QLineEdit
{
    Q_OBJECT

public:
    explicit DateBox(const QString &name);

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    void showCalendar();
    void take(QDate date);
};
