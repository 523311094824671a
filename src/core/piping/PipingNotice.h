#pragma once

#include <QString>

struct PipingNotice {
    QString text; // some of the texts begin with "*", which the user sees, too; "\r" begins a new line
    QString key; // the key of the element that the window selects with the message; empty if there is none
    bool operator==(const PipingNotice &) const = default;
};
