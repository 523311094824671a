#include "Clock.h"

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
