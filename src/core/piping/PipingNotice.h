#pragma once

#include <QString>

struct PipingNotice {
    QString text;
    QString key; // the key of the element that the window selects with the message; empty if there is none
    bool operator==(const PipingNotice &) const = default;
};
