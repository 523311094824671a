/*
 * Appends the program's version to a line and parses it back.
 */
#include "Version.h"

#include <QRegularExpression>

QString versionLine(const QString &words)
{
    return words + KORVANE_VERSION;
}

Version versionOf(const QString &firstLine)
{
    // Without a minor number, as in "7", group 3 is empty and toInt gives 0.
    static const QRegularExpression numbers("(\\d+)(\\.(\\d+))?\\s*$");
    const QRegularExpressionMatch found = numbers.match(firstLine);
    return {found.captured(1).toInt(), found.captured(3).toInt()};
}
