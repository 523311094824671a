#pragma once

#include <QString>

struct PipingNotice {
    QString text;
    QString key; // of the element to select; may be empty
    bool operator==(const PipingNotice &) const = default;
};
