#pragma once

#include <QStringList>

// Lines of text as spreadsheets write them, in whatever country.

using Cells = QList<QStringView>;

// What stands between the separators. Double quotes around it fall away; separators inside them belong to the text.
Cells cellsOf(QStringView line, QChar separator = ',');

QChar separatorOf(const QStringList &lines); // of semicolon, tab and comma the one that yields the most numbers
