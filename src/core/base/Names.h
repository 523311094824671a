#pragma once

#include <QString>
#include <algorithm>

// Pumps and some other entries of lists are found by their names. So no two entries of a list may have the same name.

template <class List> bool isTaken(const List &list, const QString &name)
{
    return std::ranges::any_of(list, [&name](const auto &entry) { return entry.name == name; });
}

// Of an entry of the list: no other one has its name.
template <class List, class Entry> bool hasUniqueName(const List &list, const Entry &entry)
{
    return std::ranges::count_if(list, [&entry](const auto &other) { return other.name == entry.name; }) == 1;
}

// Returns a name that is still free, such as "Pump 3" for the word "Pump". Begins with `number` and counts up.
template <class List> QString unusedName(const List &list, const QString &word, qsizetype number)
{
    QString name;
    do
        name = word + ' ' + QString::number(number++);
    while (isTaken(list, name));
    return name;
}
