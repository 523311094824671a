#pragma once

#include <QStringList>

// A table of texts, as the user sees it.
struct TextTable {
    QStringList heads; // the columns' headings, which may have two lines
    QList<QStringList> rows;

    bool operator==(const TextTable &) const = default;
};

// Returns the table as the text of a CSV file. Each field ends with a comma, or with a semicolon if the user's decimal
// mark is a comma. In the first columns, which have names, a text that a spreadsheet would take for a formula gets an
// apostrophe in front. `columnsGuardedFromFormulas` is the number of these columns, and each row must have them.
QString csvText(const TextTable &table, int columnsGuardedFromFormulas = 1);
