#pragma once

#include <QDate>
#include <QStringView>
#include <optional>

enum class DateOrder { MonthFirst, DayFirst };

// Returns the time of a reading in seconds since Julian day 0. Use it only to calculate the time between two readings,
// and for dayOf(). Returns nothing if the text isn't a date with a time, such as "5/14/2024 9:05:00", "14.05.24 9:05
// PM" or "2024-05-14 09:05:00.5". A date that begins with a four-digit year is always read as year, month, day.
//
// Time zones are ignored, because a logger's clock doesn't change when summer time begins.
std::optional<qint64> secondsSinceJulianDayZero(QStringView text, DateOrder);

// Returns the day of a time that secondsSinceJulianDayZero() has returned.
QDate dayOf(qint64 seconds);
