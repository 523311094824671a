#pragma once

#include <QStringView>
#include <optional>

enum class DateOrder { MonthFirst, DayFirst };

// The seconds that a logger's date and time stand for, such as "5/14/2024 9:05:00", "14.05.24 9:05 PM" or
// "2024-05-14 09:05:00.5"; a year of four digits may lead in either order. None for any other text.
// They are counted without a time zone: a logger's clock runs on when summer time begins.
std::optional<qint64> timeStampSeconds(QStringView text, DateOrder);
