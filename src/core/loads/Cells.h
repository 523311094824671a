#pragma once

#include <QStringList>

// Lines of text as spreadsheets write them, in whatever country.

using Cells = QList<QStringView>;

// What stands between the separators. Double quotes around it fall away; separators inside them belong to the text, as
// doubled quotes do.
Cells cellsOf(QStringView line, QChar separator = ',');

// The lines, with those joined by a blank that quotes hold together: a heading may be broken.
QStringList rowsOf(const QStringList &lines, QChar separator);

QChar separatorOf(const QStringList &lines); // of semicolon, tab and comma the one that yields the most numbers
