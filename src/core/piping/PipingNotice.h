#pragma once

#include <QString>

struct PipingNotice {
    QString text;
    QString key; // of the element to select with the message; may be empty
    bool operator==(const PipingNotice &) const = default;
};
