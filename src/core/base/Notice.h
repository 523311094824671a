#pragma once

#include "Texts.h"
#include "Units.h"

#include <QString>
#include <vector>

// A message that a calculation wants the user to see; the window shows it.
struct Notice {
    enum Kind { Plain, Information, Warning };

    Text uiString;
    QString tail; // behind the text
    Kind kind = Plain;
    QString lead; // before the text
    std::vector<double> values; // in place of %1, %2 and so on
    const Quantity *measuredAs = &quantity::temperature;

    QString text(Units units = Units::English) const
    {
        QString words = modResource::GetResString(uiString);
        for (const double value : values)
            words = words.arg(measuredAs->text(value, units) + ' ' + measuredAs->unit(units));
        return lead + words + tail;
    }
    bool operator==(const Notice &) const = default;
};
