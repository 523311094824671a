#include "Damage.h"

#include <QByteArrayList>
#include <cctype>

static const QByteArrayList oddValues{
    "0",     "0",      "-1",    "-0.5",       "-99999",      "1",    "2",     "3",      "12",     "0.0001", "100",
    "32767", "32768",  "1e9",   "2147483647", "-2147483649", "1e30", "1e154", "1e308",  "-1e308", "1e-308", "1e999",
    "NaN",   "1.#INF", "words", "",           "1,5",         "\"",   "True",  "Infinity"};

static void replaceNumber(QByteArray &text, qsizetype from, const QByteArray &value)
{
    const auto inNumber = [&](qsizetype at) { return std::isdigit(uchar(text[at])) || text[at] == '.'; };
    while (from < text.size() && !inNumber(from))
        ++from;
    qsizetype to = from;
    while (from > 0 && inNumber(from - 1))
        --from;
    while (to < text.size() && inNumber(to))
        ++to;
    text.replace(from, to - from, value);
}

// Returns the beginning and the length of the line at a place. In XML files, each tag is treated as a line.
static std::pair<qsizetype, qsizetype> lineAt(const QByteArray &text, qsizetype place)
{
    const char end = text.startsWith('<') ? '>' : '\n';
    const qsizetype from = place > 0 ? text.lastIndexOf(end, place - 1) + 1 : 0, last = text.indexOf(end, place);
    return {from, (last < 0 ? text.size() : last + 1) - from};
}

static void injure(QByteArray &text, QRandomGenerator &dice)
{
    // Most faults are changed numbers, because the program usually reads a file with such a fault to the end.
    enum Injury { Cut, Swap, Drop, Double, Bytes, Number, Count = Number + 7 };
    constexpr qsizetype head = 300; // the first bytes of a file, with headings and counts
    const qsizetype place = dice.bounded(dice.bounded(8) ? text.size() : std::min(text.size(), head));
    const auto [from, length] = lineAt(text, place);
    const QByteArray line = text.mid(from, length);
    switch (dice.bounded(int(Count))) {
    case Cut: text.truncate(place); break;
    case Swap: {
        const auto [otherFrom, otherLength] = lineAt(text, place + dice.bounded(text.size() - place));
        const QByteArray other = text.mid(otherFrom, otherLength);
        text.replace(otherFrom, otherLength, line).replace(from, length, other);
        break;
    }
    case Drop: text.remove(from, length); break;
    case Double: text.insert(from, line); break;
    case Bytes:
        for (qsizetype at = place, end = std::min(place + 1 + dice.bounded(8), text.size()); at < end; ++at)
            text[at] = char(dice.bounded(256));
        break;
    default: replaceNumber(text, place, oddValues[dice.bounded(oddValues.size())]);
    }
}

QByteArray damaged(QByteArray text, QRandomGenerator &dice)
{
    for (int injuries = 1 + dice.bounded(3); injuries > 0 && !text.isEmpty(); --injuries)
        injure(text, dice);
    return text;
}
