#pragma once

#include <QString>
#include <algorithm>

// Names by which pumps and the like are found again, so that no two in a list may be the same.

template <class List> bool isTaken(const List &list, const QString &name)
{
    return std::ranges::any_of(list, [&name](const auto &entry) { return entry.name == name; });
}

// Of an entry of the list: no other one has its name.
template <class List, class Entry> bool hasOwnName(const List &list, const Entry &entry)
{
    return std::ranges::count_if(list, [&entry](const auto &other) { return other.name == entry.name; }) == 1;
}

// "Pump 3", or the next number that is free.
template <class List> QString numberedName(const List &list, const QString &word, qsizetype number)
{
    QString name;
    do
        name = word + ' ' + QString::number(number++);
    while (isTaken(list, name));
    return name;
}
