#pragma once

#include <QStringList>
#include <functional>

// One row of a property grid: what it shows, and what happens when the user changes the value.
struct PropertyRow {
    QString category, name, value;
    QString title, description; // an explanation, shown while the row is selected
    QStringList choices;        // the values to choose from; if empty, the user types the value

    // Called when the user enters a value, with the typed text or the index in `choices`. Throws to reject the value. A
    // row without this function is read-only.
    std::function<void(const QString &text, int choice)> set;
    bool isNumber = false;
    bool isName = false; // if it is emptied, its former text comes back
};
