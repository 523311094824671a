#pragma once

#include <QString>
#include <algorithm>

// The functions in this file serve lists whose entries are found by their names, such as pumps. In such a list, each
// name may occur only once.

template <class List> bool isTaken(const List &list, const QString &name)
{
    return std::ranges::any_of(list, [&name](const auto &entry) { return entry.name == name; });
}

// Returns whether no other entry of the list has the name of this one.
template <class List, class Entry> bool hasUniqueName(const List &list, const Entry &entry)
{
    return std::ranges::count_if(list, [&entry](const auto &other) { return other.name == entry.name; }) == 1;
}

// Returns a name that no entry of the list has: "Pump 3" for the word "Pump" and the number 3, or "Pump 4" if "Pump 3"
// is taken, and so on.
template <class List> QString unusedName(const List &list, const QString &word, qsizetype number)
{
    QString name;
    do
        name = word + ' ' + QString::number(number++);
    while (isTaken(list, name));
    return name;
}
