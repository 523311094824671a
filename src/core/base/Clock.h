#pragma once

#include <QDateTime>
#include <functional>

// The present time, for documents, file names and file heads. A test may hold it.
QDateTime now();
void setClock(std::function<QDateTime()> clock);

// Dates as the user's locale writes them in short, but with the whole year, or a project of 1998 reads as one of 2098.
QString shortDateFormat();
QString shortDate(QDate date);
// What was typed in that order or with the whole year first, in whatever way it is written: 3/9/2021, 03-09-21,
// 2021-03-09. Invalid if it is no date.
QDate enteredDate(const QString &typed);
