#include "Clock.h"

#include <QLocale>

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
