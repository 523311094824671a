#pragma once

#include <QStringList>
#include <functional>

// One line of a property grid: what it shows, and what an edit of it does.
struct PropertyRow {
    QString category, name, value;
    QString title, description; // explain the row while it is the current one
    QStringList choices;        // a list to choose from, in place of a text to type

    // Takes the typed text or the place of the choice, and throws to refuse it. Without it the row is read only.
    std::function<void(const QString &text, int choice)> set;
    bool isNumber = false;
    bool isName = false; // if it is emptied, its former text comes back
};
