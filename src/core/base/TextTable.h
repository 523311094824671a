#pragma once

#include <QStringList>

// A table as the user reads it.
struct TextTable {
    QStringList heads; // may run over two lines
    QList<QStringList> rows;

    bool operator==(const TextTable &) const = default;
};

// A comma behind every field, or a semicolon where the decimal mark is a comma; CR LF between the lines. A field that
// would split is quoted, and a name that a spreadsheet would take for a formula gets an apostrophe in front.
QString csvText(const TextTable &table, int nameColumns = 1);
