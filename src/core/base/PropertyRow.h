#pragma once

#include <QStringList>
#include <functional>

// One row of a property grid: what it shows, and what happens when the user changes the value.
struct PropertyRow {
    QString category, name, value;
    QString title, description; // an explanation that is shown while the row is selected
    QStringList choices;        // the values from which the user chooses; if empty, the user types the value

    // Called when the user has entered a value. `text` is the value, and `choice` its index in `choices`, or -1 if the
    // user typed the value. The function throws to refuse the value. A row without this function is read-only.
    std::function<void(const QString &text, int choice)> set;
    bool isNumber = false;

    // A name can't be empty: if the user deletes it, the former name comes back.
    bool isName = false;
};
