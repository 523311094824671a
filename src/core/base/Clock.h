#pragma once

#include <QDateTime>
#include <functional>

// Returns the present time for documents and file names. Tests can replace the clock with setClock.
QDateTime now();
void setClock(std::function<QDateTime()> clock);

// Returns the short date format of the user's locale, but always with a year of four digits. With two digits, 1998 and
// 2098 would look alike.
QString shortDateFormat();
QString shortDate(QDate date);
// Reads a date that the user typed in the order of the locale or with the year first. Any separators are accepted:
// 3/9/2021, 03-09-21 or 2021-03-09. Returns an invalid date if the text isn't one.
QDate enteredDate(const QString &typed);
