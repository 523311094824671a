/*
 * Turns the text of a logger's time stamp into a count of seconds, and such a count back into its
 * day. One Scanner passes through the date and then the time, and each step takes its characters
 * off the front. A failure is only remembered, so the steps run on without checks and the result
 * is judged once at the end.
 */
#include "TimeStamp.h"

#include <utility>

static constexpr qint64 secondsPerDay = 24 * 3600;

namespace {

// Reads the parts of a date or time from left to right. It replaces QDateTime, which would take longer than all other
// steps of an import.
class Scanner
{
public:
    struct Number {
        int value = 0, digits = 0;
    };

    explicit Scanner(QStringView text) : m_rest(text) {}

    Number number()
    {
        Number read;
        // Nine digits always fit into an int. A tenth one stays in the text, where the next
        // separator or the final check fails on it.
        while (read.digits < 9 && !m_rest.isEmpty() && m_rest[0] >= '0' && m_rest[0] <= '9') {
            read = {read.value * 10 + m_rest[0].unicode() - '0', read.digits + 1};
            m_rest = m_rest.sliced(1);
        }
        m_failed = m_failed || read.digits == 0;
        return read;
    }

    bool skip(QStringView oneOf)
    {
        const bool found = !m_rest.isEmpty() && oneOf.contains(m_rest[0]);
        if (found)
            m_rest = m_rest.sliced(1);
        return found;
    }

    void skipAll(QStringView anyOf)
    {
        while (skip(anyOf)) {
        }
    }

    // The skip comes first, because after an earlier failure the || would otherwise leave it out.
    void require(QStringView oneOf) { m_failed = !skip(oneOf) || m_failed; }
    bool readWhole() const { return !m_failed && m_rest.isEmpty(); }

private:
    QStringView m_rest;
    bool m_failed = false;
};

}

static QDate readDate(Scanner &text, DateOrder order)
{
    constexpr QStringView separators = u"/.-";
    auto first = text.number();
    text.require(separators);
    auto second = text.number();
    text.require(separators);
    const auto third = text.number();
    if (first.digits == 4)
        return {first.value, second.value, third.value};
    if (order == DateOrder::DayFirst)
        std::swap(first, second);
    // Years of one or two digits count from 2000. With the day first, 14.05.24 has been swapped to
    // month 5 and day 14, which gives 2024-05-14.
    return {third.digits <= 2 ? 2000 + third.value : third.value, first.value, second.value};
}

static QTime readTime(Scanner &text)
{
    int hour = text.number().value;
    text.require(u":");
    const int minute = text.number().value;
    const int second = text.skip(u":") ? text.number().value : 0;
    if (text.skip(u"."))
        text.skipAll(u"0123456789");
    text.skipAll(u" \u202F");
    if (const bool morning = text.skip(u"Aa"); morning || text.skip(u"Pp")) {
        text.require(u"Mm");
        // 12 AM becomes 0, 12 PM stays 12 and 9 PM becomes 21. An hour above 12 is kept, so 14:05
        // PM is still 14:05.
        if (hour <= 12)
            hour = hour % 12 + (morning ? 0 : 12);
    }
    return {hour, minute, second};
}

std::optional<qint64> secondsSinceJulianDayZero(QStringView stamp, DateOrder order)
{
    constexpr QStringView padding = u" \t\"";
    Scanner text(stamp);
    text.skipAll(padding);
    const QDate date = readDate(text, order);
    text.skipAll(u" T");
    const QTime time = readTime(text);
    text.skipAll(padding);
    if (!text.readWhole() || !date.isValid() || !time.isValid())
        return {};
    return date.toJulianDay() * secondsPerDay + time.msecsSinceStartOfDay() / 1000;
}

QDate dayOf(qint64 seconds)
{
    return QDate::fromJulianDay(seconds / secondsPerDay);
}
