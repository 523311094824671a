#pragma once

#include <QDateTime>
#include <functional>

// The present time, for documents, file names and file heads. A test may hold it.
QDateTime now();
void setClock(std::function<QDateTime()> clock);

// Dates as the user's locale writes them in short, but with the whole year, or a project of 1998 reads as one of 2098.
QString shortDateFormat();
QString shortDate(QDate date);
