#include "Clock.h"

#include <QLocale>
#include <QRegularExpression>

static std::function<QDateTime()> &clockInUse()
{
    static std::function<QDateTime()> clock = [] { return QDateTime::currentDateTime(); };
    return clock;
}

QDateTime now()
{
    return clockInUse()();
}

void setClock(std::function<QDateTime()> clock)
{
    clockInUse() = std::move(clock);
}

QString shortDateFormat()
{
    QString format = QLocale().dateFormat(QLocale::ShortFormat);
    return format.contains("yyyy") ? format : format.replace("yy", "yyyy");
}

QString shortDate(QDate date)
{
    return QLocale().toString(date, shortDateFormat());
}

// Completes a year of two digits: the result lies between 79 years ago and 20 years ahead. A year of four digits stays
// as it is. For any other number, returns 0, which makes a date invalid.
static int fourDigitYearOrZero(int year)
{
    constexpr int century = 100;
    if (year >= century)
        return year < 1000 || year > 9999 ? 0 : year;
    const int latest = now().date().year() + 20;
    const int inLatestCentury = latest - latest % century + year;
    return inLatestCentury <= latest ? inLatestCentury : inLatestCentury - century;
}

QDate enteredDate(const QString &typed)
{
    const QString format = shortDateFormat();
    // The date is first read in the locale's own format, which may contain the name of a month. Only if that fails, the
    // text is split into three numbers.
    if (const QDate date = QLocale().toDate(typed.trimmed(), format); date.isValid())
        return date;
    static const QRegularExpression separators("\\D+");
    const QStringList numbers = typed.split(separators, Qt::SkipEmptyParts);
    if (numbers.size() != 3)
        return {};
    QString order = format;
    // Reduces a format such as "dd.MM.yyyy" to the order of its parts, "dMy".
    order.remove(QRegularExpression("[^dMy]")).replace(QRegularExpression("(.)\\1+"), "\\1");
    if (numbers[0].size() == 4) // such as 2021-03-09
        order = "yMd";
    const auto part = [&](QChar letter) { return numbers.value(order.indexOf(letter)).toInt(); };
    return {fourDigitYearOrZero(part('y')), part('M'), part('d')};
}
