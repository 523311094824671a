#pragma once

#include "Texts.h"

#include <QString>

// A message that a calculation wants the user to see; the window shows it.
struct Notice {
    enum Kind { Plain, Information, Warning };

    Text uiString;
    QString tail; // behind the text
    Kind kind = Plain;
    QString lead; // before the text

    QString text() const { return lead + modResource::GetResString(uiString) + tail; }
    bool operator==(const Notice &) const = default;
};
